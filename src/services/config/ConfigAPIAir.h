#pragma once

#include "core/LocalData.h"
#include "core/loading/FileLoaderFolder.h"
#include "services/config/ConfigAPI.h"

namespace services {

// Fetches each file that the host has in a newer version, and keeps it. Without the host it reads what it kept, and
// else what came with the program.
class ConfigAPIAir : public ConfigAPI {
public:
    // The address ends in "/". A new build forgets what the former one kept.
    ConfigAPIAir(double build, const std::string& remoteConfigUrl, std::string configFolder = "config",
        std::string versionFile = "versions_light.json");

    Promise<Value> load() override;
    void clear() override;

protected:
    void construct() override;
    Promise<Value> loadFile(std::string path, double version) override;

private:
    Promise<Value> loadVersioning();
    Promise<Value> download(std::string path, double version);
    Value packagedVersions() const;
    void seedVersions();
    bool isConnected() const;
    // The versions of the files that this device has, by path.
    Value& keptVersions() { return _shared->data().at("versions").at(_configFolder); }

    double _build;
    std::string _configFolder;
    std::string _versionFile;
    Ref<LocalData> _shared;
    Ref<LoaderFolder> _tables;
    Ref<LoaderFolder> _files;
    Ref<FileLoaderFolder> _kept;
    Ref<FileLoaderFolder> _packaged;
};

}
