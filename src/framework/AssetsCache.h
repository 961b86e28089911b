#pragma once

#include "core/Deferred.h"
#include "framework/Forward.h"

#include <functional>
#include <map>
#include <unordered_map>

namespace framework {

// Caches loaded assets by key. Callers who ask for an asset that is being loaded share one load.
class AssetsCache : public Object {
public:
    // Claims a cached value, for views that show assets which others may stop using. When the last claim ends, the
    // value is removed and disposed; a value that was never claimed stays.
    template <class T> const Ref<T>& claim(const Ref<T>& value)
    {
        addClaim(value);
        return value;
    }
    // Ends one claim.
    void unclaim(const Ref<Object>& value);

    // Removes and disposes all assets, even claimed ones. Loads that others wait for reject with "rebooting". Resolves
    // a moment later, without waiting for those loads.
    virtual Promise<> purge();

protected:
    using Load = std::function<Promise<Ref<Object>>()>;

    // Returns null when the value isn't cached, is still being loaded, or has another class.
    template <class T> Ref<T> getCache(const std::string& name) const { return dynamic_cast<T*>(find(name).get()); }
    // Returns the cached value or the load under way, or else starts a load. A failed load is removed from the cache.
    Promise<Ref<Object>> getCacheOrLoad(const std::string& name, const Load& load);
    // Stores a value as if it had been loaded, in place of what the cache has under this name.
    void cache(const std::string& name, const Ref<Object>& value);
    // Returns whether a value is cached or being loaded.
    bool cacheContains(const std::string& name) const { return _entries.contains(name); }
    // Makes uncache(name) remove `linked`, too. If `name` isn't cached, removes `linked` at once.
    void linkCache(const std::string& name, const std::string& linked);
    // Removes a value from the cache and disposes it. A load under way rejects with the reason.
    void uncache(const std::string& name, const Failure& reason = Failure(Failure::Kind::Cancelled, "cancelled"));

private:
    struct Entry : Object {
        Deferred<Ref<Object>> loaded;
        Ref<Object> value;
        std::vector<std::string> links;
        unsigned claims = 0;
    };

    void addClaim(const Ref<Object>& value);
    Ref<Object> find(const std::string& name) const;
    void complete(const std::string& name, Entry& entry, const Ref<Object>& value);

    std::map<std::string, Ref<Entry>> _entries;
    std::unordered_map<Object*, std::string> _names;
};

}
