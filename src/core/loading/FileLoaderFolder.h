#pragma once

#include "core/loading/LoaderFile.h"
#include "core/loading/LoaderFolder.h"

namespace core {

// The files of a local folder.
class FileLoaderFolder : public LoaderFolder {
public:
    FileLoaderFolder(Folder folder, std::string prefix = {}, Ref<AssetFolder> next = nullptr);

    // The name under which an address is kept. Stored files bear such names already.
    static std::string getSafeFileName(std::string address);

    Promise<Ref<Object>> load(std::string uri, std::string ext = {}) override;
    std::string getUrl(const std::string& uri) override;
    // For the folders further on: names here have no versions.
    void setVersions(const Value& versions, const std::string& prefix = {}) override;

    // Resolves when the file is written.
    Promise<> save(const Ref<Object>& content, const std::string& uri, const std::string& ext = {});
    Promise<> saveNow(const Ref<Object>& content, const std::string& uri, const std::string& ext = {});
    // Resolves when there is no such file any more.
    Promise<> del(const std::string& uri);

protected:
    Ref<LoaderBase> createLoader(const std::string& url, const std::string& ext) override;

private:
    Ref<LoaderFile> writer(const std::string& uri, const std::string& ext);

    Folder _directory;
};

// What the program keeps from one run to the next.
class StorageFolder : public FileLoaderFolder {
public:
    explicit StorageFolder(std::string prefix = {}, Ref<AssetFolder> next = nullptr);
};

// What came with the program.
class ApplicationFolder : public FileLoaderFolder {
public:
    explicit ApplicationFolder(std::string prefix = {}, Ref<AssetFolder> next = nullptr);
};

}
