#pragma once

#include "core/loading/FileLoaderFolder.h"

namespace core {

// Downloads files, keeps them in the storage and serves them from there.
class OnlineFolder : public LoaderFolder {
public:
    // Without a REST address the versions come from setVersions() alone.
    OnlineFolder(std::string restUrl, std::string prefix = {}, std::string localPath = "assets/");

    Promise<Ref<Object>> load(std::string uri, std::string ext = {}) override;

private:
    Promise<> loadVersions();

    std::string _restUrl;
    std::string _localPath;
    Ref<StorageFolder> _storage;
    bool _loaded = false;
    std::optional<Promise<>> _loading;
};

}
