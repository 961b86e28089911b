#pragma once

#include "core/LocalData.h"

namespace core {

// A store with a second copy in a file of its own. Both copies count their writes, which tells the newer one.
class LocalDataDisk : public LocalData {
public:
    LocalDataDisk(std::string name, std::string appId);

    const std::string& appId() const { return _appId; }

    // Takes the newer copy. Comes once, before the data is used.
    Promise<> load() override;
    void clear() override;

protected:
    // One good copy is enough.
    Promise<> write() override;
    void writeNow() override;

private:
    Value numbered();

    std::string _appId;
    File _file;
    File _oldFile; // in JSON, only read
    std::uint32_t _writes = 0;
};

}
