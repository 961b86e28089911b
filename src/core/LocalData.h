#pragma once

#include "core/Deferred.h"
#include "runtime/File.h"

namespace core {

// A named store of plain data on this device, kept from one run to the next. Two of one name are copies of their own:
// the last write wins.
class LocalData : public Object {
public:
    explicit LocalData(std::string name);

    const std::string& name() const { return _name; }
    // What save() writes. clear() and load() put another record in its place.
    Value& data() { return _data; }

    virtual Promise<> load() { return resolvedWith(); }
    // Saves that are asked for within 10 ms are one write, of the data as it is then.
    Promise<> save();
    Promise<> saveNow();
    virtual void clear();

protected:
    void onDispose() override;

    virtual Promise<> write() { return writeStore(_data); }
    // Throws when it fails.
    virtual void writeNow() { writeStoreNow(_data); }

    Promise<> writeStore(const Value& content);
    void writeStoreNow(const Value& content);
    static Promise<> writeFile(const File& file, const Value& content);

private:
    std::string _name;
    File _file;
    Value _data = Value::record();
    // A store that is there but could not be read is not written over.
    std::optional<Failure> _unread;
    std::optional<Deferred<>> _pending;
    Handle _timer;
    Handle _ending;
};

}
