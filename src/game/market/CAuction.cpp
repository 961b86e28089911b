#include "game/market/CAuction.h"

#include "core/Err.h"
#include "core/Log.h"
#include "framework/MiniGameErrors.h"
#include "game/C.h"
#include "game/CMain.h"
#include "game/CServer.h"
#include "game/CUI.h"
#include "game/team/CTeam.h"

#include <algorithm>

namespace game {

constexpr auto AUCTION_HOUSE = "auctions";
// The club's morale before the club is loaded.
constexpr double USUAL_MORAL = 50;

Promise<CAuction::Auctions> CAuction::loadAuctions(
    std::optional<std::vector<std::string>> posts, double quality, unsigned offset, unsigned limit)
{
    _posts = posts;
    _quality = quality;
    _offset = offset;
    _limit = limit;
    const Value json = co_await server().loadAuctions(posts, toInt(quality), int(offset), int(limit));
    // Equal calls share a reply, so that of a former filter may come last.
    if (posts == _posts && quality == _quality)
        handleAuctions(json);
    co_return auctions;
}

const CAuction::Auctions& CAuction::handleAuctions(const Value& json)
{
    cmain.cbuilding->desactivateBuidings(AUCTION_HOUSE);
    Auctions listed;
    for (const Value& item : json["list"].items()) {
        const int playerId = toInt(item["player"]["playerId"].toNumber());
        if (!playerId)
            continue;
        const auto auction = recordOf(playerId);
        const bool isAgain = std::ranges::count(listed, auction);
        // If a player is listed twice, the later auction counts.
        if (isAgain && !(item["endTime"].toNumber() > auction->endTime))
            continue;
        handleAuction(item, auction);
        if (!isAgain)
            listed.push_back(auction);
    }
    replace(auctions, std::move(sortOffers(listed)));
    if (cmain.team)
        cmain.team->updateBalances(json);
    return auctions;
}

Ref<Auction> CAuction::handleAuction(const Value& json, Ref<Auction> auction)
{
    if (!auction)
        auction = make<Auction>();
    auction->won = false;
    JSONUtils::fromJSON(auction, json, cmain.cteam->provider());
    const auto player = auction->player;
    // The server tells what a player of the club earns, and what the one has agreed to for whom the club leads.
    if (player && !isSet(auction->valueMax) && !auction->own)
        player->salary = player->neededSalary(cmain.team ? cmain.team->moral() : USUAL_MORAL);

    watch(*auction, player ? player->playerId : 0, AUCTION_HOUSE);
    if (isSet(auction->valueMax) && auction->finished()) {
        log<CAuction>().info("winAuction", auction->toString());
        auction->won = true;
    }
    if (player)
        player->signalUpdated.dispatch();
    auction->signalUpdated.dispatch();
    return auction;
}

Promise<Value> CAuction::sendBid(const Auction& auction, int most)
{
    return server().bidAuction(auction.player->playerId, most);
}

// The manager must not buy points for a sale that the server then refuses.
Promise<> CAuction::checkSale(int playerId)
{
    try {
        co_await server().checkSale(playerId);
    } catch (const Failure& failure) {
        if (failure.code() == Err::REQUEST_FAILED) // older servers don't know this call
            co_return;
        cmain.errors->handleError(failure);
        throw;
    }
}

Promise<Ref<Auction>> CAuction::createAuction(Ref<Player> player, int value)
{
    const int fee = toInt(C::AUCTIONS_PRICE());
    if (cmain.team->recruiterPoints() < fee)
        co_await cmain.ui->withLoadingModal(checkSale(player->playerId), 0ms);
    co_await cmain.cteam->hasRecruiterPoints(fee);
    cmain.cteam->sendAllocations();
    const Value json = co_await server().createAuction(player->playerId, value);
    if (const auto team = player->team()) {
        std::erase(team->players, player);
        team->signalUpdated.dispatch();
        cmain.cteam->loadTeam(team->teamId).silent();
        player->setTeam(nullptr);
    }
    co_return handleAuction(json);
}

}
