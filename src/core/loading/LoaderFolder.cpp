/*
 * Turns the address of a file into one running load and repeats it once after a failure. load()
 * keeps an entry in _loads until the outcome is known. fetch() makes a new loader for each attempt
 * and notes it in the entry, so that purge() can cancel the attempt that is running. The entry is
 * removed before its promise completes, so a caller that loads the same file again from its
 * handler starts a new transfer.
 */
#include "core/loading/LoaderFolder.h"

#include "core/Err.h"
#include "core/loading/LoaderBaseURLLoader.h"

namespace core {

static bool isFinal(const Failure& failure)
{
    return failure.code() == Err::CANCELLED || failure.code() == Err::LOAD_FILE_MISSING;
}

std::string LoaderFolder::getUrl(const std::string& uri)
{
    return AssetFolder::getUrl(_versions ? _versions->formatURL(uri) : uri);
}

void LoaderFolder::setVersions(const Value& versions, const std::string& keyPrefix)
{
    _versions.emplace().setVersions(versions, keyPrefix);
    AssetFolder::setVersions(versions, keyPrefix);
}

Ref<LoaderBase> LoaderFolder::createLoader(const std::string& url, const std::string& ext)
{
    if (ext == "swf")
        return make<LoaderSWF>(url);
    return make<LoaderBaseURLLoader>(url, ContentKind::of(ext));
}

Promise<Ref<Object>> LoaderFolder::load(std::string uri, std::string ext)
{
    if (disposed())
        return rejectedWith(Err::CANCELLED);
    const auto url = getUrl(uri);
    // Only the address is compared. A call that joins a running load gets the content in the kind
    // of the first call, whatever its own `ext`.
    if (const auto found = _loads.find(url); found != _loads.end())
        return found->second->deferred.promise();
    if (ext.empty())
        ext = getExtension(url);

    const auto load = _loads[url] = make<Load>();
    // The handlers hold this reference, which keeps the folder alive while the load is running.
    const Ref<LoaderFolder> self(this);
    fetch(*load, url, ext)
        .otherwise(life(),
            [=](const Failure& failure) -> Promise<Ref<Object>> {
                // Passes the failure on to the handlers below without a second attempt.
                if (isFinal(failure))
                    throw failure;
                log<LoaderFolder>().warn("load: error on first load, retrying", url);
                return self->fetch(*load, url, ext);
            })
        .then(
            life(),
            [=](const Ref<Object>& content) {
                self->removeLoad(load, url);
                load->deferred.resolve(content);
            },
            [=](const Failure& failure) {
                self->removeLoad(load, url);
                log<LoaderFolder>().error("load: failed", url, failure);
                load->deferred.reject(failure);
            });
    return load->deferred.promise();
}

Promise<Ref<Object>> LoaderFolder::fetch(Load& load, const std::string& url, const std::string& ext)
{
    const auto loader = createLoader(url, ext);
    load.loader = loader;
    loader->timelimit = _timeLimit;
    return loader->queue();
}

// After a purge, the entry may belong to a later load of the same address.
void LoaderFolder::removeLoad(const Ref<Load>& load, const std::string& url)
{
    if (const auto found = _loads.find(url); found != _loads.end() && found->second == load)
        _loads.erase(found);
}

void LoaderFolder::purge()
{
    // The map is emptied before the first rejection. A rejected caller may load again at once,
    // which would otherwise change the map during this loop or join a cancelled load.
    for (const auto& [url, load] : std::exchange(_loads, {})) {
        load->deferred.reject(Err::CANCELLED);
        if (const auto loader = load->loader.lock())
            loader->cancel();
    }
    AssetFolder::purge();
}

}
