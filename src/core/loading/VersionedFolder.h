#pragma once

#include "core/loading/OnlineFolder.h"

namespace core {

// The head of the chain. It downloads a file when the host has a newer one than the storage and the install folder.
class VersionedFolder : public LoaderFolder {
public:
    // The remote folder keeps what it downloads where the storage folder looks. The file of versions stands under the
    // same path in the storage and the install folder.
    VersionedFolder(std::string prefix, Ref<AssetFolder> storage, Ref<OnlineFolder> remote, std::string versionFile);

    // Those of the host; the others are read from their files.
    void setVersions(const Value& versions, const std::string& prefix = {}) override;
    Promise<Ref<Object>> load(std::string uri, std::string ext = {}) override;

protected:
    void construct() override;
    void onDispose() override;

private:
    Promise<Ref<Object>> loadKept(std::string uri, std::string ext);
    Promise<> forget(std::string uri);
    Value readVersions(const Folder& folder) const;
    // Does nothing while the file tells what is stored.
    void saveVersions();

    Ref<OnlineFolder> _remote;
    std::string _versionFile;
    Ref<StorageFolder> _files;
    URLVersionManager _installed;
    URLVersionManager _stored;
    bool _changed = false;
    Handle _saving;
};

}
