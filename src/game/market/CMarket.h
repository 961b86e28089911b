#pragma once

#include "game/C.h"
#include "game/CMain.h"
#include "game/CPolling.h"
#include "game/building/CBuilding.h"
#include "game/team/CTeam.h"
#include "runtime/Tween.h"

#include <algorithm>
#include <map>

namespace game {

// Offers for which clubs bid. From startPollingWith() to stopPolling(), they are loaded regularly.
template <class T> class CMarket : public CPolling {
public:
    using Offers = std::vector<Ref<T>>;

    explicit CMarket(CMain& root)
        : CPolling(root)
    {
        milliseconds = Millis(C::AUCTIONS_POLLING_DELAY());
        onlyForPages = true;
    }

    // Calls the function with each new list, the first of which comes after the polling delay, and after each bid of
    // the manager, even once polling has stopped.
    void startPollingWith(Fn<void(const Offers&)> callback)
    {
        _callback = std::move(callback);
        startPolling();
    }
    // Loads the same list as before. Failures are not shown, since the next attempt comes soon.
    Promise<> loadPolling() override { _callback(co_await loadAgain()); }

    // Bids up to `most`. If the club then leads, it pays that at once, and gets it back if another club takes the lead.
    // The offer's signalBid tells whether the club leads. Rejects if the club can't pay.
    Promise<Ref<T>> bid(Ref<T> offer, double most)
    {
        co_await cmain.cteam->canPay(price(most - offer->held()), Millis(offer->relativeTime()));
        const Value json = co_await sendBid(*offer, toInt(most));
        if (const double taken = json["valueMax"].toNumber(); isSet(taken))
            cmain.team->pay(price(taken - offer->held()));
        cmain.team->updateBalances(json); // another club may have taken the lead since the offer was loaded
        merge(json, offer);
        offer->signalBid.dispatch(offer->valueMax > 0);
        _onBid = delayedCall(life(), 0ms, [this, &offers = sorted()] { _callback(offers); });
        co_return offer;
    }

protected:
    // What clubs pay with.
    virtual Price price(double amount) const { return { .recruiterPoints = toInt(amount) }; }
    virtual Promise<Value> sendBid(const T& offer, int most) = 0;
    virtual void merge(const Value& json, Ref<T> offer) = 0;
    virtual const Offers& sorted() = 0; // sorts the list anew and returns it

    // Returns the record of an offer. There is only one for each id while anybody uses it.
    Ref<T> recordOf(int id)
    {
        auto& known = _records[id];
        if (const auto record = known.lock())
            return record;
        const auto record = make<T>();
        known = record;
        return record;
    }
    // Replaces the list. Offers that are no longer listed keep their last state and are marked as gone.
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

    // Shows the club's building of the type as active while the club takes part in an offer. At the end, the club may
    // have won, so its data then counts as outdated.
    void watch(T& offer, int id, std::string_view building)
    {
        const double left = offer.relativeTime();
        if (isSet(offer.valueMax)) {
            offer.followed = true;
            _onEnd[id] = delayedCall(
                life(), Millis(std::max(left, 0.0)), [this] { cmain.cteam->resetUpdateTimeTeam(cmain.team); });
        }
        if (offer.followed && !offer.own && !offer.finished())
            cmain.cbuilding->activateBuildings(building, left);
    }

    // Loads the list with the same filter as before.
    virtual Promise<Offers> loadAgain() = 0;

private:
    std::map<int, WeakRef<T>> _records;
    Fn<void(const Offers&)> _callback;
    std::map<int, Handle> _onEnd; // by the id of an offer that the club may win
    Handle _onBid;
};

}
