#pragma once

#include "core/loading/OnlineFolder.h"

namespace core {

// The first folder of the chain. Downloads a file if the host has a newer version than the storage and the install
// folder.
class VersionedFolder : public LoaderFolder {
public:
    // The prefix is put before the path of each file. The remote folder must save its downloads where the storage
    // folder looks for files. The file of versions has the same path in the storage and in the install folder.
    VersionedFolder(std::string prefix, Ref<AssetFolder> storage, Ref<OnlineFolder> remote, std::string versionFile);

    // Sets the versions of the host. Those of the storage and the install folder are read from their files.
    void setVersions(const Value& versions, const std::string& keyPrefix = {}) override;
    Promise<Ref<Object>> load(std::string uri, std::string ext = {}) override;

protected:
    void construct() override;
    void onDispose() override;

private:
    // Loads a file of this device, or downloads it if the stored copy is damaged.
    Promise<Ref<Object>> loadKept(std::string uri, std::string ext);
    File keptFile(const std::string& uri) const; // where a download of this file is stored
    Promise<> removeStored(std::string uri);
    Value readVersions(const Folder& folder) const;
    // Does nothing if no version has changed.
    void saveVersions();

    Ref<OnlineFolder> _remote;
    std::string _versionFile;
    Ref<StorageFolder> _files; // for the file of versions, and to remove outdated files
    URLVersionManager _installed;
    URLVersionManager _stored; // counts an installed file that is newer than its stored copy as stored
    bool _changed = false; // whether _stored has versions that are not saved yet
    Handle _saving; // calls saveVersions() once, a second after the last download
};

}
