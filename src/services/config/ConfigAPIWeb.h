#pragma once

#include "core/loading/LoaderFolder.h"
#include "services/config/ConfigAPI.h"

namespace services {

// Loads every file from the host each time. The requested names contain the versions.
class ConfigAPIWeb : public ConfigAPI {
public:
    // configUrl must end in "/". versionUrl is the path below it of the table with the files' versions. configFolder is
    // the part of that table to load.
    ConfigAPIWeb(const std::string& configUrl, std::string versionUrl, std::string configFolder = "config")
        : _versionUrl(std::move(versionUrl))
        , _configFolder(std::move(configFolder))
        , _folder(make<LoaderFolder>(configUrl))
    {
    }

    Promise<Value> load() override;

protected:
    Promise<Value> loadFile(std::string path, double /*version*/) override
    {
        return _folder->load(std::move(path)).then(unboxed);
    }

private:
    const std::string _versionUrl;
    const std::string _configFolder;
    const Ref<LoaderFolder> _folder;
};

}
