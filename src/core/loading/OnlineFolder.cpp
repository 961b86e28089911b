/*
 * Downloads a file as plain bytes, stores them, and then loads the stored copy as the kind that
 * the caller wants. The versions must be known before the first download, since they are part of
 * the addresses. If the bytes can't be stored, the file is downloaded again as its own kind, and
 * its uri stays in _unstored until a later download is stored.
 */
#include "core/loading/OnlineFolder.h"

#include "core/Await.h"
#include "core/transport/Http.h"

namespace core {

OnlineFolder::OnlineFolder(std::string restUrl, std::string prefix, std::string localPath)
    : LoaderFolder(std::move(prefix))
    , _restUrl(std::move(restUrl))
    , _localPath(std::move(localPath))
    , _storage(make<StorageFolder>(_localPath))
{
}

Promise<Ref<Object>> OnlineFolder::load(std::string uri, std::string ext)
{
    if (!_loaded)
        co_await loadVersions();
    const auto bytes = co_await LoaderFolder::load(uri, "binary");
    const auto saving = _storage->save(bytes, uri, "binary");
    // Waits for the end of the save without throwing, so that a failed save leads to the branch
    // below and does not end the load.
    co_await saving.silent();
    if (saving.rejected()) {
        _unstored.insert(uri);
        co_return co_await LoaderFolder::load(uri, ext);
    }
    _unstored.erase(uri);
    co_return co_await _storage->load(uri, ext);
}

Promise<> OnlineFolder::loadVersions()
{
    if (_restUrl.empty()) {
        log<OnlineFolder>().info("loadVersions: no rest url defined");
        _loaded = true;
        return resolvedWith();
    }
    // Loads that start while the versions are on their way share one request, and fail together if
    // it fails.
    if (_loading)
        return *_loading;
    _loading = Http::request("GET", _restUrl + "/action/versions")
                   .then(life(),
                       [this](const Value& reply) {
                           setVersions(Http::jsonIn(reply), _localPath);
                           _loaded = true;
                       })
                   .otherwise(life(), [this](const Failure& failure) {
                       log<OnlineFolder>().error("loadVersions: failed", failure);
                       // The next load requests the versions again.
                       _loading.reset();
                       throw failure;
                   });
    return *_loading;
}

}
