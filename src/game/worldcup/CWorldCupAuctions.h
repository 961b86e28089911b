#pragma once

#include "game/market/CMarket.h"
#include "game/worldcup/WorldCupAuction.h"

namespace game {

// National teams before a world cup: clubs bid for them, and each may lead one. While their page shows it asks for them
// again and again, until the cup begins.
class CWorldCupAuctions : public CMarket<WorldCupAuction> {
public:
    using Auctions = Offers;

    using CMarket::CMarket;

    Auctions auctions; // the best team first; each keeps its object
    double endTime = NAN; // of them all
    double lastTime = NAN; // until then new bids are taken
    Value rewards; // of the cup, by rank from 0
    Ref<WorldCupAuction> currentAuction; // that the manager's club leads

    Promise<Auctions> loadAuctions();
    // Up to that much. He leads or not; signalBid tells.
    Promise<Ref<WorldCupAuction>> bid(Ref<WorldCupAuction> auction, int value);
    static Auctions& sortAuctions(Auctions& list);

protected:
    Promise<Auctions> loadAgain() override;

private:
    const Auctions& handleAuctions(const Value& json);
    Ref<WorldCupAuction> handleAuction(const Value& json, Ref<WorldCupAuction> auction = nullptr);

    Handle _onBid;
};

}
