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
    // The same list as before. Without a word when that fails: the next one comes soon.
    Promise<> loadPolling() override { _callback(co_await loadAgain()); }

    // Up to that much, which is taken from the club as long as it leads. Whether it does, signalBid tells.
    Promise<Ref<T>> bid(Ref<T> offer, double most)
    {
        co_await cmain.cteam->canPay(price(most - offer->held()));
        const Value json = co_await sendBid(*offer, toInt(most));
        if (const double taken = json["valueMax"].toNumber(); isSet(taken))
            cmain.team->pay(price(taken - offer->held()));
        merge(json, offer);
        offer->signalBid.dispatch(offer->valueMax > 0);
        _onBid = delayedCall(life(), 0ms, [this, &offers = sorted()] { _callback(offers); });
        co_return offer;
    }

protected:
    // What clubs pay with, how a bid is sent, and what becomes of the answer.
    virtual Price price(double amount) const { return { .recruiterPoints = toInt(amount) }; }
    virtual Promise<Value> sendBid(const T& offer, int most) = 0;
    virtual void merge(const Value& json, Ref<T> offer) = 0;
    virtual const Offers& sorted() = 0;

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

    // A building shows what the club takes part in. What it leads it may have won at the end.
    void follow(T& offer, int id, std::string_view building)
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

    virtual Promise<Offers> loadAgain() = 0;

private:
    std::map<int, WeakRef<T>> _records;
    Fn<void(const Offers&)> _callback;
    std::map<int, Handle> _onEnd; // by what the club may have won
    Handle _onBid;
};

}
