#pragma once

#include "core/Deferred.h"
#include "runtime/File.h"

namespace core {

// A named store of plain data on this device, which lasts between runs. The constructor reads the stored data. Two
// objects with the same name have separate data, and the last write wins.
class LocalData : public Object {
public:
    explicit LocalData(std::string name);

    const std::string& name() const { return _name; }
    // The data that save() writes. clear() and load() replace it.
    Value& data() { return _data; }

    // Looks for newer data in a second copy, which only some subclasses have.
    virtual Promise<> load() { return resolvedWith(); }
    // Writes the data after 10 ms, and resolves when it is written. Calls in the meantime share that write.
    Promise<> save();
    // Writes the data before it returns. The promise is settled by then, and rejected if writing failed.
    Promise<> saveNow();
    // Empties the data and removes the stored file.
    virtual void clear();

protected:
    void onDispose() override;

    virtual Promise<> write() { return writeStore(_data); }
    // Writes before it returns, and throws on failure.
    virtual void writeNow() { writeStoreNow(_data); }

    // Why the store can't be read, if so. Nothing is then written over it until clear().
    const std::optional<Failure>& unread() const { return _unread; }

    Promise<> writeStore(const Value& content);
    void writeStoreNow(const Value& content);
    static Promise<> writeFile(const File& file, const Value& content);

private:
    std::string _name;
    File _file;
    Value _data = Value::record();
    std::optional<Failure> _unread;
    std::optional<Deferred<>> _pending; // the promise of a write that save() has put off
    Handle _timer;
    Handle _ending; // writes the data if the program ends before the timer
};

}
