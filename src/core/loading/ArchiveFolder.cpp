/*
 * Loads one archive into memory and hands out its entries by name. construct() starts the loader
 * and settles _loading, on which each load() waits before it looks for its entry. Names that
 * aren't found go to the next folder.
 */
#include "core/loading/ArchiveFolder.h"

#include "core/Await.h"
#include "core/Err.h"
#include "core/Program.h"
#include "core/loading/LoaderBaseURLLoader.h"
#include "core/loading/LoaderFile.h"

namespace core {

// The prefix is empty because entries are looked up by the name as given.
ArchiveFolder::ArchiveFolder(std::string archive, Ref<AssetFolder> next)
    : AssetFolder({}, std::move(next))
    , _url(std::move(archive))
{
}

Ref<LoaderBase> ArchiveFolder::createLoader() { return make<LoaderBaseURLLoader>(_url, ContentKind::AMF); }

Ref<LoaderBase> ArchiveFileFolder::createLoader()
{
    return make<LoaderFile>(_url, Program::current().files.install(), ContentKind::AMF);
}

void ArchiveFolder::construct()
{
    log<ArchiveFolder>().time("loadCache");
    // Done here and not in the constructor, where the virtual call would not reach the override in
    // ArchiveFileFolder.
    createLoader()->load().then(
        life(),
        [this](const Ref<Object>& content) {
            log<ArchiveFolder>().timeEnd("loadCache");
            _archive = unboxed(content);
            _loading.resolve();
        },
        [this](const Failure& failure) {
            log<ArchiveFolder>().error("loadCache: failed", failure);
            _loading.reject(failure);
        });
}

Promise<Ref<Object>> ArchiveFolder::load(std::string uri, std::string ext)
{
    // A failed archive is ignored here, so that the load goes on to the next folder.
    co_await loadCache().otherwise([] { });
    const auto content = _archive[uri];
    if (content) {
        _archive.remove(uri);
        // Only sounds still need decoding. Other entries are returned as the archive holds them.
        if (content.isBytes() && (ext.empty() ? getExtension(getUrl(uri)) : ext) == "mp3")
            co_return ContentKind::MP3.read({ content.bytes().begin(), content.bytes().end() });
        co_return boxed(content);
    }
    if (!fallback)
        throw Err(Err::LOAD_FILE_MISSING, uri);
    co_return co_await fallback->load(uri, ext);
}

}
