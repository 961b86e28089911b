#pragma once

#include "core/Deferred.h"
#include "game/market/CMarket.h"
#include "game/market/Gear.h"
#include "game/market/sortOffers.h"

namespace game {

// Auctions of gear, and the shop, which has new offers each day. While the manager looks at the auctions, they are
// loaded regularly.
class CGears : public CMarket<Gear> {
public:
    using Gears = Offers;

    using CMarket::CMarket;

    // Auctions in which the manager takes part come first, then the next to end. The object of an auction stays the
    // same when it is loaded anew.
    Gears gears;
    std::map<std::string, Value, std::less<>> gearTypes; // from the configuration, by type
    Gears shop;
    double shopTime = NAN; // when the shop has new offers

    // Call this before any gear is read.
    void init();

    // Without `types`, loads gear of all types. Gear below `level` is left out. Polling repeats the last call of this
    // function.
    Promise<Gears> loadGears(
        std::optional<std::vector<std::string>> types = {}, int level = 0, int offset = 0, int limit = 20);
    // Buys gear in the shop. Returns the auctions.
    Promise<Gears> buyGear(Ref<Gear> gear);
    // Renews the offers of the shop, which costs premium currency before `shopTime`. Returns the auctions.
    Promise<Gears> refresh();

    // Reads the auctions and, if the data has them, the club's gear and the offers of the shop. Returns the auctions.
    const Gears& handleGears(const Value& json);
    // Merges data into `gear`, or into new gear.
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
