/*
 * Serves files from a local directory and passes names that it lacks to the next folder. Loading,
 * saving and deleting all find their file through getUrl(), so a name leads to the same file each
 * time. Saving goes through a new loader from writer(), deleting through the file service of the
 * program.
 */
#include "core/loading/FileLoaderFolder.h"

#include "core/Err.h"
#include "core/Program.h"
#include "core/loading/LoaderBaseURLLoader.h"
#include "runtime/DataError.h"

#include <algorithm>

namespace core {

FileLoaderFolder::FileLoaderFolder(Folder folder, std::string prefix, Ref<AssetFolder> next)
    : LoaderFolder(std::move(prefix), std::move(next))
    , _directory(std::move(folder))
{
}

StorageFolder::StorageFolder(std::string prefix, Ref<AssetFolder> next)
    : FileLoaderFolder(Program::current().files.storage(), std::move(prefix), std::move(next))
{
}

ApplicationFolder::ApplicationFolder(std::string prefix, Ref<AssetFolder> next)
    : FileLoaderFolder(Program::current().files.install(), std::move(prefix), std::move(next))
{
}

// For example, "a.png?v=1&x=2" becomes "a.png_v_1_x=2". A change of these rules also changes the
// names under which files are looked for, so files stored before would no longer be found.
std::string FileLoaderFolder::getSafeFileName(std::string address)
{
    // Only the first occurrence of each is replaced.
    constexpr std::pair<std::string_view, std::string_view> REPLACED[] {
        { "http://", "" },
        { "https://", "" },
        { "%", "" },
        { "?", "_" },
        { "&", "_" },
        { "=", "_" },
    };
    for (const auto& [from, to] : REPLACED) {
        if (const auto at = address.find(from); at != address.npos)
            address.replace(at, from.size(), to);
    }
    return address;
}

std::string FileLoaderFolder::getUrl(const std::string& uri)
{
    // Full paths skip the formats and replacements below. The leading slash goes, since the
    // directory already stands for it: "/a/b.png" becomes "a/b.png".
    if (_directory.path() == "/")
        return std::filesystem::path(uri).relative_path();
    auto name = getSafeFileName(LoaderFolder::getUrl(uri));
    std::ranges::replace(name, '\\', '/');
    return name;
}

void FileLoaderFolder::setVersions(const Value& versions, const std::string& keyPrefix)
{
    // Calls AssetFolder by name, to pass over any handling in LoaderFolder.
    AssetFolder::setVersions(versions, keyPrefix);
}

Promise<Ref<Object>> FileLoaderFolder::load(std::string uri, std::string ext)
{
    // A name that the directory refuses becomes a rejected promise instead of an exception, and
    // the next folder isn't asked.
    try {
        if (LoaderFile::exists(_directory.file(getUrl(uri))))
            return LoaderFolder::load(std::move(uri), std::move(ext));
    } catch (const DataError&) {
        return rejectedWith(Err(Err::LOAD_FILE_FAILED, uri));
    }
    // The next folder gets the name as it was given, not the local path, and forms its own address
    // from it.
    if (fallback)
        return fallback->load(std::move(uri), std::move(ext));
    return rejectedWith(Err(Err::LOAD_FILE_MISSING, uri));
}

Ref<LoaderBase> FileLoaderFolder::createLoader(const std::string& url, const std::string& ext)
{
    // ContentKind::of() would choose BINARY for this extension; this loader rejects instead.
    if (ext == "swf")
        return make<LoaderSWF>(url);
    return make<LoaderFile>(url, _directory, ContentKind::of(ext));
}

Ref<LoaderFile> FileLoaderFolder::writer(const std::string& uri, const std::string& ext)
{
    const auto url = getUrl(uri);
    // Without an extension, that of the final path counts, so one that a format has added is seen.
    // Each call makes a new loader, because a loader is used once.
    const auto loader = make<LoaderFile>(url, _directory, ContentKind::of(ext.empty() ? getExtension(url) : ext));
    loader->timelimit = _timeLimit;
    return loader;
}

Promise<> FileLoaderFolder::save(const Ref<Object>& content, const std::string& uri, const std::string& ext)
{
    return writer(uri, ext)->save(content);
}

Promise<> FileLoaderFolder::saveNow(const Ref<Object>& content, const std::string& uri, const std::string& ext)
{
    return writer(uri, ext)->saveNow(content);
}

Promise<> FileLoaderFolder::del(const std::string& uri)
{
    // The callbacks hold copies, which settle the promise after this method has returned.
    const Deferred<> deleted;
    try {
        const auto file = _directory.file(getUrl(uri));
        if (!file.exists())
            return resolvedWith();
        Program::current().files.remove(
            file, [=] { deleted.resolve(); },
            [=](const std::exception_ptr& error) { deleted.reject(Failure::of(error)); });
    } catch (...) {
        // Also covers what file() and exists() throw, so that callers see failures only through
        // the promise.
        deleted.reject(Failure::caught());
    }
    return deleted.promise();
}

}
