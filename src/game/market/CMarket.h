#pragma once

#include "game/C.h"
#include "game/CPolling.h"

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
    // Without a word when that fails: the next one comes soon.
    virtual Promise<Offers> loadAgain() = 0;
    Promise<> loadPolling() override { tell(co_await loadAgain()); }
    void tell(const Offers& offers)
    {
        if (_callback)
            _callback(offers);
    }

private:
    Fn<void(const Offers&)> _callback;
};

}
