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
    static Auctions& sortAuctions(Auctions& list);

protected:
    Promise<Auctions> loadAgain() override;
    Promise<Value> sendBid(const WorldCupAuction& auction, int most) override;
    void merge(const Value& json, Ref<WorldCupAuction> auction) override { handleAuction(json, std::move(auction)); }
    const Auctions& sorted() override { return sortAuctions(auctions); }

private:
    const Auctions& handleAuctions(const Value& json);
    Ref<WorldCupAuction> handleAuction(const Value& json, Ref<WorldCupAuction> auction = nullptr);
};

}
