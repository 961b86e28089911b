#pragma once

#include "core/loading/FileLoaderFolder.h"

#include <set>

namespace core {

// Downloads each file that is loaded, even if it was downloaded before, and stores it on this device.
class OnlineFolder : public LoaderFolder {
public:
    // Files are downloaded from addresses that begin with `prefix`, and stored under the local path. Their versions are
    // requested from the REST address before the first load; if that is empty, they come from setVersions() alone.
    OnlineFolder(std::string restUrl, std::string prefix = {}, std::string localPath = "assets/");

    Promise<Ref<Object>> load(std::string uri, std::string ext = {}) override;
    // False if the last download of this file could not be stored, such as on a full disk.
    bool isStored(const std::string& uri) const { return !_unstored.contains(uri); }

private:
    Promise<> loadVersions();

    std::string _restUrl;
    std::string _localPath;
    Ref<StorageFolder> _storage;
    std::set<std::string> _unstored;
    bool _loaded = false; // true when no versions need to be requested any more
    std::optional<Promise<>> _loading; // the request for the versions; kept once it has succeeded
};

}
