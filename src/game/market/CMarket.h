#pragma once

#include "game/C.h"
#include "game/CPolling.h"

#include <algorithm>
#include <map>

namespace game {

// Offers for which clubs bid. While their page shows, it asks for them again and again.
template <class T> class CMarket : public CPolling {
public:
    using Offers = std::vector<Ref<T>>;

    explicit CMarket(CMain& root)
        : CPolling(root)
    {
        milliseconds = Millis(C::AUCTIONS_POLLING_DELAY());
    }

    // The function gets each fresh list.
    void startPollingWith(Fn<void(const Offers&)> callback)
    {
        _callback = std::move(callback);
        startPolling();
    }

protected:
    // The one record of an offer, as long as anybody has it.
    Ref<T> recordOf(int id)
    {
        auto& known = _records[id];
        if (const auto record = known.lock())
            return record;
        const auto record = make<T>();
        known = record;
        return record;
    }
    // What is offered from now on. All others keep their last state, and say that they are gone.
    void replace(Offers& offers, Offers fresh)
    {
        const Offers former = std::exchange(offers, std::move(fresh));
        for (const auto& offer : offers)
            offer->gone = false;
        for (const auto& offer : former)
            if (!std::ranges::count(offers, offer)) {
                offer->gone = true;
                offer->signalUpdated.dispatch();
            }
        std::erase_if(_records, [](const auto& known) { return !known.second.lock(); });
    }

    // Without a word when that fails: the next one comes soon.
    virtual Promise<Offers> loadAgain() = 0;
    Promise<> loadPolling() override { tell(co_await loadAgain()); }
    void tell(const Offers& offers)
    {
        if (_callback)
            _callback(offers);
    }

private:
    std::map<int, WeakRef<T>> _records;
    Fn<void(const Offers&)> _callback;
};

}
