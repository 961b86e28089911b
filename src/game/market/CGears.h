#pragma once

#include "core/Deferred.h"
#include "game/market/CMarket.h"
#include "game/market/Gear.h"
#include "game/market/sortOffers.h"

namespace game {

// Gear that clubs bid for, and the shop that has other offers each day. While its page shows it asks for the list again
// and again.
class CGears : public CMarket<Gear> {
public:
    using Gears = Offers;

    using CMarket::CMarket;

    // At auction: those that the manager takes part in come first, then the next to end. Each keeps its object.
    Gears gears;
    std::map<std::string, Value, std::less<>> gearTypes; // as configured
    Gears shop;
    double shopTime = NAN; // when the next offers come

    // Before any gear is read.
    void init();

    // Polling repeats the last of these.
    Promise<Gears> loadGears(
        std::optional<std::vector<std::string>> types = {}, int level = 0, int offset = 0, int limit = 20);
    Promise<Gears> buyGear(Ref<Gear> gear);
    // Brings the next offers of the shop, for premium currency when it isn't time yet.
    Promise<Gears> refresh();

    const Gears& handleGears(const Value& json);
    Ref<Gear> handleGear(const Value& json, Ref<Gear> gear = nullptr, bool dispatchSignal = true);

protected:
    Price price(double amount) const override { return { .money = amount }; }
    Promise<Value> sendBid(const Gear& gear, int most) override;
    void merge(const Value& json, Ref<Gear> gear) override { handleGear(json, std::move(gear)); }
    const Gears& sorted() override { return sortOffers(gears); }
    Promise<Gears> loadAgain() override { return loadGears(_types, _level, _offset, _limit); }

private:
    std::optional<std::vector<std::string>> _types;
    int _level = 0;
    int _offset = 0;
    int _limit = 20;
};

}
