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
    Value dataWithCount();

    std::string _appId;
    File _file;
    File _oldFile; // in JSON; read but never written
    std::uint32_t _writes = 0; // the count in the last copy that was written or loaded
};

}
