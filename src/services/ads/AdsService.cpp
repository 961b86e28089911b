/*
 * Keeps the promises for one ad search and one showing, which derived networks return from getAd()
 * and showAd() and end from their callbacks. Each search or showing starts with a new Deferred,
 * and the preloaded flag changes along with them.
 */
#include "services/ads/AdsService.h"

#include "core/JSONUtils.h"
#include "services/ads/AdNetworksAPI.h"

namespace services {

void AdsService::extend(const Value& entry)
{
    const auto read = [&entry](const char* name, auto& field) {
        // A field that the entry lacks keeps its value: { "rate": 2 } leaves `count`, `forPayer`
        // and `placementPrefix` as they were.
        if (entry.has(name))
            JSONUtils::setTypedValue(field, entry[name], {});
    };
    read("rate", rate);
    read("count", count);
    read("forPayer", forPayer);
    read("placementPrefix", placementPrefix);
}

std::string AdsService::getPlacement(const std::string& placement) const
{
    return withPrefix(placementPrefix, placement);
}

Promise<bool> AdsService::searchStart()
{
    _isPreloaded = false;
    return _search.emplace().promise();
}

Promise<bool> AdsService::searchComplete(bool available)
{
    _isPreloaded = available;
    // Empties `_search` before resolving, so that code which runs on the result finds no search
    // under way. Without a search, a new Deferred gives the caller a promise that is resolved at
    // once.
    const auto search = std::exchange(_search, std::nullopt).value_or(Deferred<bool>());
    search.resolve(available);
    return search.promise();
}

Promise<bool> AdsService::showStart()
{
    _isPreloaded = false;
    _show = {};
    return _show.promise();
}

}
