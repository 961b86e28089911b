#pragma once

#include "core/LocalData.h"
#include "core/loading/FileLoaderFolder.h"
#include "services/config/ConfigAPI.h"

namespace services {

// Downloads each file that is newer on the host and stores it. Without a connection it reads the stored file, or else
// the packaged one that came with the program.
class ConfigAPIAir : public ConfigAPI {
public:
    // `remoteConfigUrl` is the folder on the host with the table of versions and the files, and must end in "/". Only
    // files that the table lists under `configFolder` are loaded. A new build deletes the files that the former build
    // has stored.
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
    // Returns whether the content is of the same kind as the packaged file, and a record has any of its keys. Otherwise
    // it may be the answer of a network that wants a log-in first.
    Promise<bool> isUsable(std::string path, Value content);
    Value packagedVersions() const;
    // Before the first download, makes the packaged files count as stored.
    void seedVersions();
    bool isConnected() const;
    // The versions of the files stored on this device, by path.
    Value& storedVersions() { return _shared->data().at("versions").at(_configFolder); }

    double _build;
    std::string _configFolder;
    std::string _versionFile;
    Ref<LocalData> _shared;
    // Both load from the host, with different time limits: the table of versions, and the files.
    Ref<LoaderFolder> _tables;
    Ref<LoaderFolder> _files;
    Ref<FileLoaderFolder> _stored;
    Ref<FileLoaderFolder> _packaged;
};

}
