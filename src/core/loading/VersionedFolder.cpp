/*
 * Decides for each load between a copy on this device and a download, by the versions of the host,
 * the install folder and the storage. setVersions() supplies all three; before it is called they
 * are 0, and loads stay on this device. A download that could be stored raises the stored version.
 * The raised versions are written to a file after a delay, or earlier if the program ends or the
 * folder is disposed.
 */
#include "core/loading/VersionedFolder.h"

#include "core/Await.h"
#include "core/Program.h"
#include "runtime/Json.h"

namespace core {

// The versions are saved this long after the last of several downloads.
constexpr Millis SAVE_DELAY = 1000ms;

VersionedFolder::VersionedFolder(
    std::string prefix, Ref<AssetFolder> storage, Ref<OnlineFolder> remote, std::string versionFile)
    : LoaderFolder(std::move(prefix), std::move(storage))
    , _remote(std::move(remote))
    , _versionFile(std::move(versionFile))
    , _files(make<StorageFolder>())
{
}

void VersionedFolder::construct()
{
    Program::current().signalEnding.listen(life(), [this] { saveVersions(); });
}

void VersionedFolder::onDispose()
{
    // The timer is bound to life(), so versions that it has not saved yet are written here.
    saveVersions();
    LoaderFolder::onDispose();
}

void VersionedFolder::setVersions(const Value& versions, const std::string& keyPrefix)
{
    LoaderFolder::setVersions(versions, keyPrefix);
    auto& files = Program::current().files;
    // A save of the version file may still be running and must end before the file is read.
    files.finish();
    _installed.setVersions(readVersions(files.install()), keyPrefix);
    _stored.setVersions(readVersions(files.storage()), keyPrefix);
}

Value VersionedFolder::readVersions(const Folder& folder) const
{
    try {
        const auto file = folder.file(_versionFile);
        return file.exists() ? readJson(file.readText()) : Value();
    } catch (const std::exception& error) {
        log<VersionedFolder>().error("loadVersions: could not load from", folder.path().string(), error.what());
        return {};
    }
}

Promise<Ref<Object>> VersionedFolder::load(std::string uri, std::string ext)
{
    const auto remote = _versions ? _versions->getVersion(uri) : 0;
    const auto installed = _installed.getVersion(uri);
    auto stored = _stored.getVersion(uri);
    // The stored copy may be gone: a damaged one is removed, and its download may have failed.
    if (stored > installed && !LoaderFile::exists(keptFile(uri)))
        stored = installed;
    if (installed > stored) {
        log<VersionedFolder>().debug("load: application newer", uri);
        co_await removeStored(uri);
        _stored.updateVersion(uri, installed);
    }
    // With remote 8, installed 5 and stored 7, the file is downloaded and 8 is noted as stored. At
    // the next load 8 <= 8 holds, and the copy on this device is used.
    if (remote <= stored)
        co_return co_await loadKept(uri, ext);

    log<VersionedFolder>().debug("load: remote newer", uri);
    const auto content = co_await _remote->load(uri, ext);
    // The stored version must not rise without a stored copy, or the next load would take the file
    // for up to date.
    if (!_remote->isStored(uri))
        co_return content;
    _stored.updateVersion(uri, remote);
    _changed = true;
    _saving = Loop::current().after(life(), SAVE_DELAY, [this] { saveVersions(); });
    co_return content;
}

File VersionedFolder::keptFile(const std::string& uri) const
{
    return Program::current().files.storage().file(_files->getUrl(path + uri));
}

// Loads a stored or installed file. A stored copy that is damaged would fail at every start, so it is replaced.
Promise<Ref<Object>> VersionedFolder::loadKept(std::string uri, std::string ext)
{
    const auto kept = keptFile(uri);
    // Asked before the load. If no copy was there, the failure has another cause, and there is
    // nothing to replace.
    const bool isKept = kept.exists();
    // A coroutine can't wait inside a catch block, so the failure is kept for the steps after it.
    std::optional<Failure> damage;
    try {
        co_return co_await fallback->load(uri, ext);
    } catch (const Failure& failure) {
        if (failure.isCancelled() || !isKept)
            throw;
        damage = failure;
    }
    log<VersionedFolder>().warn("load: the kept copy is damaged", uri, *damage);
    co_await removeStored(uri);
    // A copy that could not be removed would be found again and again.
    if (kept.exists())
        throw Failure(*damage);
    // Makes load() choose afresh. If the host has version 7, then 7 > 0 and the file is
    // downloaded. If there are no versions at all, loadKept() runs once more, finds no copy and
    // throws its failure, so the two functions do not call each other forever.
    _stored.updateVersion(uri, 0);
    co_return co_await load(uri, ext);
}

Promise<> VersionedFolder::removeStored(std::string uri)
{
    // A failed removal does not stop the load, which is why loadKept() checks for itself that the
    // copy is gone.
    return _files->del(path + uri).otherwise([](const Failure& failure) {
        log<VersionedFolder>().info("remove: failed", failure);
    });
}

void VersionedFolder::saveVersions()
{
    // Takes the flag back before the save, so that the timer, the end of the program and the
    // disposal do not write the same versions twice.
    if (!std::exchange(_changed, false))
        return;
    _files->save(boxed(_stored.versions()), _versionFile, "json")
        .then([] { log<VersionedFolder>().debug("saveVersions: updated versions_light.json"); },
            [](const Failure& failure) { log<VersionedFolder>().warn("saveVersions: failed", failure); });
}

}
