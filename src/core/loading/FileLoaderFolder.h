#pragma once

#include "core/loading/LoaderFile.h"
#include "core/loading/LoaderFolder.h"

namespace core {

// Loads and saves the files of a local folder. Without one, the names are full paths.
class FileLoaderFolder : public LoaderFolder {
public:
    FileLoaderFolder(Folder folder = Folder("/"), std::string prefix = {}, Ref<AssetFolder> next = nullptr);

    // Returns the name under which the file of an address is stored.
    static std::string getSafeFileName(std::string address);

    Promise<Ref<Object>> load(std::string uri, std::string ext = {}) override;
    std::string getUrl(const std::string& uri) override; // returns the path within the folder
    // Only passes the versions on to the next folder: the names of local files contain no version.
    void setVersions(const Value& versions, const std::string& keyPrefix = {}) override;

    // Resolves when the file is written.
    Promise<> save(const Ref<Object>& content, const std::string& uri, const std::string& ext = {});
    // Writes the file before it returns.
    Promise<> saveNow(const Ref<Object>& content, const std::string& uri, const std::string& ext = {});
    // Resolves when the file is removed, or if there is none.
    Promise<> del(const std::string& uri);

protected:
    Ref<LoaderBase> createLoader(const std::string& url, const std::string& ext) override;

private:
    Ref<LoaderFile> writer(const std::string& uri, const std::string& ext);

    Folder _directory;
};

// Files that the program stores for later runs.
class StorageFolder : public FileLoaderFolder {
public:
    explicit StorageFolder(std::string prefix = {}, Ref<AssetFolder> next = nullptr);
};

// Files that were installed with the program.
class ApplicationFolder : public FileLoaderFolder {
public:
    explicit ApplicationFolder(std::string prefix = {}, Ref<AssetFolder> next = nullptr);
};

}
