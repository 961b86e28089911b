#pragma once

#include "game/market/CMarket.h"
#include "game/worldcup/WorldCupAuction.h"

namespace game {

// The auctions of national teams before a world cup. Each club can lead one team. While their page is open, the
// auctions are polled until the cup begins.
class CWorldCupAuctions : public CMarket<WorldCupAuction> {
public:
    using Auctions = Offers;

    using CMarket::CMarket;

    Auctions auctions; // best team first; auctions keep their objects when reloaded
    double endTime = NAN; // when all auctions end, in milliseconds since 1970
    double lastTime = NAN; // until when the page says that clubs may bid, in milliseconds since 1970
    Value rewards; // rewards of the cup, as in HCup::rewards
    Ref<WorldCupAuction> currentAuction; // the auction in which the manager's club leads, or null

    Promise<Auctions> loadAuctions();
    static Auctions& sortAuctions(Auctions& list);

protected:
    Promise<Auctions> loadAgain() override;
    Promise<Value> sendBid(const WorldCupAuction& auction, int most) override;
    void merge(const Value& json, Ref<WorldCupAuction> auction) override { handleAuction(json, std::move(auction)); }
    const Auctions& sorted() override { return sortAuctions(auctions); }

private:
    const Auctions& handleAuctions(const Value& json);
    // Reads an auction into the given object, or into a new one if that is null.
    Ref<WorldCupAuction> handleAuction(const Value& json, Ref<WorldCupAuction> auction = nullptr);
};

}
