/*
 * Keeps objects by name, loads them on demand and disposes of them when their last claim ends or
 * their name is removed. _entries leads from a name to its entry, and _names from the object back
 * to the name, so that claims can be counted by object. complete() and uncache() change both maps
 * and must keep them in step. Callers that ask for the same name share one promise, so a load in
 * progress isn't started twice.
 */
#include "framework/AssetsCache.h"

#include "core/Err.h"
#include "core/Promises.h"

namespace framework {

constexpr Millis PURGE_DELAY = 30ms;

void AssetsCache::addClaim(const Ref<Object>& value)
{
    if (const auto name = _names.find(value.get()); name != _names.end())
        ++_entries.at(name->second)->claims;
}

// Removes the value only in the next turn, since another view may have asked for it in this one.
void AssetsCache::unclaim(const Ref<Object>& value)
{
    const auto name = _names.find(value.get());
    if (name == _names.end())
        return;
    auto& claims = _entries.at(name->second)->claims;
    // A count that is already 0 stays there, and such a surplus call schedules no removal.
    if (!claims || --claims)
        return;
    Loop::current().after(life(), 0ms, [this, value] {
        // Looks the object up again, as it may have been claimed or removed since. The name is
        // copied for uncache(), which erases the _names entry that holds it.
        const auto left = _names.find(value.get());
        if (left != _names.end() && !_entries.at(left->second)->claims)
            uncache(std::string(left->second));
    });
}

Ref<Object> AssetsCache::find(const std::string& name) const
{
    const auto entry = _entries.find(name);
    // An entry that is still loading has no value yet and counts as not found.
    if (entry != _entries.end() && entry->second->value)
        return entry->second->value;
    log<AssetsCache>().debug("getCache: not found", name);
    return nullptr;
}

Promise<Ref<Object>> AssetsCache::getCacheOrLoad(const std::string& name, const Load& load)
{
    if (const auto found = _entries.find(name); found != _entries.end())
        return found->second->loaded.promise();
    // The entry is stored before load() runs, so that requests in the meantime find its promise.
    const auto entry = _entries[name] = make<Entry>();
    // A load that ends after its entry was removed is ignored.
    const auto isRemoved = [entry] { return entry->loaded.promise().completed(); };
    load().then(
        life(),
        [=, this](const Ref<Object>& value) {
            // uncache() rejects the promise of the entry it removes, so a promise that is already
            // completed means removal.
            if (!isRemoved())
                complete(name, *entry, value);
        },
        [=, this](const Failure& failure) {
            if (isRemoved())
                return;
            log<AssetsCache>().error("getCacheOrLoad: error", name, failure);
            // Rejects the shared promise and removes the entry, so that the next request loads
            // again.
            uncache(name, failure);
        });
    return entry->loaded.promise();
}

void AssetsCache::complete(const std::string& name, Entry& entry, const Ref<Object>& value)
{
    entry.value = value;
    if (value)
        _names[value.get()] = name;
    // Comes last, so that whoever waits for the promise finds the value already stored. A null
    // value resolves too, but can't be claimed.
    entry.loaded.resolve(value);
}

void AssetsCache::cache(const std::string& name, const Ref<Object>& value)
{
    // Without this return, uncache() would dispose of the very object that is to be cached.
    if (value && find(name) == value)
        return;
    uncache(name);
    complete(name, *(_entries[name] = make<Entry>()), value);
}

void AssetsCache::linkCache(const std::string& name, const std::string& linked)
{
    // The linked name is removed together with this one, or at once if this one isn't cached.
    if (const auto found = _entries.find(name); found != _entries.end())
        found->second->links.push_back(linked);
    else
        uncache(linked);
}

void AssetsCache::uncache(const std::string& name, const Failure& reason)
{
    const auto found = _entries.find(name);
    if (found == _entries.end())
        return;
    log<AssetsCache>().debug("uncache:", name);
    const auto entry = found->second;
    // The entry leaves the map before its links are followed, so names that link to each other
    // don't recurse forever. The local Ref keeps the entry usable until the end.
    _entries.erase(found);
    entry->loaded.reject(reason);
    if (entry->value) {
        _names.erase(entry->value.get());
        entry->value->dispose();
    }
    for (const auto& linked : entry->links)
        uncache(linked, reason);
}

Promise<> AssetsCache::purge()
{
    log<AssetsCache>().info("purge");
    // Starts from the first entry each time, since uncache() may remove linked entries as well,
    // which would invalidate a running iterator.
    while (!_entries.empty())
        uncache(std::string(_entries.begin()->first), Failure(Failure::Kind::Cancelled, Err::REBOOTING));
    return delay(PURGE_DELAY);
}

}
