#pragma once

#include "game/Forward.h"
#include "runtime/Ref.h"
#include "runtime/Sort.h"

namespace game {

// Those that the manager takes part in come first, then the next to end.
template <class T> std::vector<Ref<T>>& sortOffers(std::vector<Ref<T>>& offers)
{
    runtime::sortStable(offers, [](const Ref<T>& one, const Ref<T>& other) {
        return one->followed == other->followed ? one->endTime < other->endTime : one->followed;
    });
    return offers;
}

// Those of a list that are not gone since, and the one that shows.
template <class T> std::vector<Ref<T>> stillOffered(std::vector<Ref<T>> offers, const Ref<T>& shown)
{
    std::erase_if(offers, [&](const Ref<T>& offer) { return offer->gone && offer != shown; });
    return offers;
}

}
