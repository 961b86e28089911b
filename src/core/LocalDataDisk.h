#pragma once

#include "core/LocalData.h"

namespace core {

// A store with a second copy in another file. Both copies have a count of writes, which tells the newer one.
class LocalDataDisk : public LocalData {
public:
    LocalDataDisk(std::string name, std::string appId);

    const std::string& appId() const { return _appId; }

    // Loads the newer copy. Call once, before the data is used.
    Promise<> load() override;
    void clear() override;

protected:
    // Succeeds if at least one copy is written.
    Promise<> write() override;
    void writeNow() override;

private:
    Value dataWithCount(); // counts a write, and returns the data with the count

    std::string _appId; // first part of the second copy's file name
    File _file; // the second copy
    File _oldFile; // the second copy as older versions wrote it, in JSON; read if `_file` is missing
    // Set if there may be stored data, but no copy could be read. Nothing is then written over it until clear().
    std::optional<Failure> _unknown;
    std::uint32_t _writes = 0; // the count in the last copy that was written or loaded
};

}
