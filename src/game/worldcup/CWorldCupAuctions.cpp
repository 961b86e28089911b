/*
 * Turns the server's answers into the list of auctions and tracks the one in which the club leads.
 * Loading and polling replace the whole list, but look up each auction by its id so that an object
 * already held is filled again. merge() updates a single auction through the same handleAuction().
 */
#include "game/worldcup/CWorldCupAuctions.h"

#include "core/Log.h"
#include "game/CMain.h"
#include "game/CServer.h"
#include "game/CUI.h"
#include "game/team/CTeam.h"
#include "runtime/Sort.h"

namespace game {

CWorldCupAuctions::Auctions& CWorldCupAuctions::sortAuctions(Auctions& list)
{
    // The sort is stable, so teams of equal quality keep their order.
    sortStable(list, [](const auto& one, const auto& other) { return one->quality > other->quality; });
    return list;
}

Promise<CWorldCupAuctions::Auctions> CWorldCupAuctions::loadAuctions()
{
    log<CWorldCupAuctions>().info("loadAuctions");
    co_return handleAuctions(co_await server().loadWorldCup());
}

const CWorldCupAuctions::Auctions& CWorldCupAuctions::handleAuctions(const Value& json)
{
    // Cleared first, since handleAuction() sets it again only for an auction that has a valueMax.
    currentAuction = nullptr;
    // Must be read before the loop, because handleAuction() copies it into each auction.
    endTime = json["endTime"].toNumber();
    lastTime = json["lastTime"].toNumber();
    rewards = json["rewards"];
    Auctions listed;
    for (const Value& item : json["auctions"].items())
        listed.push_back(handleAuction(item, recordOf(idIn(item, "auctionId"))));
    replace(auctions, std::move(sortAuctions(listed)));
    if (cmain.team)
        cmain.team->updateBalances(json);
    // A cup in the answer means that the bidding is over, so there is nothing left to poll.
    if (json["worldcup"]) {
        stopPolling();
        cmain.cui->leaveWorldCupAuctions();
    }
    return auctions;
}

Ref<WorldCupAuction> CWorldCupAuctions::handleAuction(const Value& json, Ref<WorldCupAuction> auction)
{
    if (!auction)
        auction = make<WorldCupAuction>();
    auction->won = false;
    auction->endTime = endTime;
    JSONUtils::fromJSON(auction, json, cmain.cteam->provider());
    if (isSet(auction->valueMax)) {
        currentAuction = auction;
        auction->followed = true;
    } else if (currentAuction == auction) {
        currentAuction = nullptr;
    }
    auction->signalUpdated.dispatch();
    return auction;
}

Promise<Value> CWorldCupAuctions::sendBid(const WorldCupAuction& auction, int most)
{
    log<CWorldCupAuctions>().info("bid", auction.country, most);
    return server().bidWorldCup(auction.auctionId, most);
}

Promise<CWorldCupAuctions::Auctions> CWorldCupAuctions::loadAgain()
{
    co_return handleAuctions(co_await server().loadWorldCup(true));
}

}
