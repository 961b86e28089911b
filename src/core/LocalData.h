#pragma once

#include "core/Deferred.h"
#include "runtime/File.h"

namespace core {

// A named store of plain data on this device, which lasts between runs. Two objects with the same name have separate
// data, and the last write wins.
class LocalData : public Object {
public:
    explicit LocalData(std::string name);

    const std::string& name() const { return _name; }
    // The data that save() writes. clear() and load() replace it.
    Value& data() { return _data; }

    virtual Promise<> load() { return resolvedWith(); }
    // Writes the data after 10 ms. Calls in the meantime share that write.
    Promise<> save();
    Promise<> saveNow();
    virtual void clear();

protected:
    void onDispose() override;

    virtual Promise<> write() { return writeStore(_data); }
    // Throws on failure.
    virtual void writeNow() { writeStoreNow(_data); }

    Promise<> writeStore(const Value& content);
    void writeStoreNow(const Value& content);
    static Promise<> writeFile(const File& file, const Value& content);

private:
    std::string _name;
    File _file;
    Value _data = Value::record();
    // Set if the store exists but could not be read. Nothing is then written over it until clear().
    std::optional<Failure> _unread;
    std::optional<Deferred<>> _pending;
    Handle _timer;
    Handle _ending;
};

}
