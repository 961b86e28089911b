#pragma once

#include "game/Forward.h"
#include "runtime/Ref.h"
#include "runtime/Sort.h"

namespace game {

// Sorts the list itself: first the offers in which the manager takes part, then the others, each by their end.
template <class T> std::vector<Ref<T>>& sortOffers(std::vector<Ref<T>>& offers)
{
    runtime::sortStable(offers, [](const Ref<T>& one, const Ref<T>& other) {
        return one->followed == other->followed ? one->endTime < other->endTime : one->followed;
    });
    return offers;
}

// Returns the offers in their present order, without those that are gone, but keeps `shown`, the one on screen.
template <class T> std::vector<Ref<T>> stillOffered(std::vector<Ref<T>> offers, const Ref<T>& shown)
{
    std::erase_if(offers, [&](const Ref<T>& offer) { return offer->gone && offer != shown; });
    return sortOffers(offers);
}

}
