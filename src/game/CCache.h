#pragma once

#include "core/Program.h"
#include "game/C.h"
#include "game/CController.h"

namespace game {

// A value loaded from the server, with the time when it was loaded. A null pointer counts as no value.
template <class T> struct Cached {
    T value {};
    bool exists = false;
    double updateTime = std::numeric_limits<double>::quiet_NaN();

    static double now() { return Program::current().clock.now(); }
    // If `isNew` is false, the value keeps its former age.
    void set(T newer, bool isNew)
    {
        value = std::move(newer);
        exists = true;
        if constexpr (requires { value == nullptr; })
            exists = value != nullptr;
        if (isNew)
            updateTime = now();
    }
    // abs() covers a device clock that was set back.
    bool isUpToDate(double maxAge) const { return std::abs(now() - updateTime) < maxAge; }
    void expire() { updateTime = std::numeric_limits<double>::quiet_NaN(); }

    // Returns the value if it may be used, and else that of load(). Calls refresh() if the returned value is old.
    template <class F, class R> Promise<T> get(F load, R refresh, double maxAge, bool returnOldCache, bool forceReload)
    {
        if (forceReload || !exists || !(returnOldCache || isUpToDate(maxAge)))
            return load();
        const auto served = resolvedWith(value);
        if (!isUpToDate(maxAge))
            refresh();
        return served;
    }
};

// Caches one value of the server. Functions that load the value must also pass it to setCache(). With `returnOldCache`,
// getData() returns an old value at once and loads a newer one in the background.
template <class T> class CCache : public CController {
public:
    using CController::CController;

    bool hasCache() const { return _cache.exists; }
    bool cacheUpToDate() const { return _cache.isUpToDate(_cacheMaxAge); }
    void resetUpdateTime() { _cache.expire(); } // makes the value out of date
    void resetCache() { _cache = {}; }

protected:
    void onDispose() override { resetCache(); }

    void setCache(T data) { _cache.set(std::move(data), true); }
    const T& getCache() const { return _cache.value; }
    template <class F> Promise<T> getData(F load, bool returnOldCache = false, bool forceReload = false)
    {
        // Nobody waits for the newer value, so its failures are not shown.
        const auto refresh = [&] { inBackground([&] { load().silent(); }); };
        return _cache.get(load, refresh, _cacheMaxAge, returnOldCache, forceReload);
    }

    double _cacheMaxAge = C::CACHE_MAX_AGE(); // in milliseconds; 0 makes every value out of date

private:
    Cached<T> _cache;
};

// Caches many values of the server by their ids. Functions that load a value must also pass it to setCacheItem().
template <class T, class Id = int> class CCacheMultiple : public CController {
public:
    using CController::CController;

    bool hasCacheItem(const Id& id) const { return getCached(id).exists; }
    bool cacheItemUpToDate(const Id& id) const { return getCached(id).isUpToDate(_cacheMaxAge); }
    // Makes the value out of date.
    void resetUpdateTimeItem(const Id& id) { _cache[id].expire(); }
    void resetAllUpdateTimes()
    {
        for (auto& [id, cached] : _cache)
            cached.expire();
    }
    void resetCache() { _cache.clear(); }
    template <class F> void forEach(F look) const
    {
        for (const auto& [id, cached] : _cache)
            if (cached.exists)
                look(cached.value);
    }
    // Removes the values for which the function returns true. It may also be called with an empty value, such as null.
    template <class F> void dropIf(F isUnneeded)
    {
        std::erase_if(_cache, [&](const auto& entry) { return isUnneeded(entry.second.value); });
    }

protected:
    void onDispose() override { resetCache(); }

    // If `updateTime` is false, the value keeps its former age, and a first value is out of date.
    void setCacheItem(const Id& id, T data, bool updateTime = true) { _cache[id].set(std::move(data), updateTime); }
    const T& getCacheItem(const Id& id) const { return getCached(id).value; }
    std::vector<T> getCacheItems() const
    {
        std::vector<T> items;
        forEach([&](const T& item) { items.push_back(item); });
        return items;
    }
    template <class F> Promise<T> getItem(const Id& id, F load, bool returnOldCache = false, bool forceReload = false)
    {
        // Failures are shown: the club or guild on screen may no longer exist.
        const auto refresh = [&] { load(id).silent(); };
        return _cache[id].get([&] { return load(id); }, refresh, _cacheMaxAge, returnOldCache, forceReload);
    }

    double _cacheMaxAge = C::CACHE_MAX_AGE();

private:
    const Cached<T>& getCached(const Id& id) const
    {
        static const Cached<T> NONE;
        const auto found = _cache.find(id);
        return found == _cache.end() ? NONE : found->second;
    }

    std::map<Id, Cached<T>> _cache;
};

}
