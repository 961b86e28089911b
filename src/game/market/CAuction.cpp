#include "game/market/CAuction.h"

#include "core/Log.h"
#include "game/C.h"
#include "game/CMain.h"
#include "game/CServer.h"
#include "game/building/CBuilding.h"
#include "game/market/sortOffers.h"
#include "game/team/CTeam.h"
#include "runtime/Tween.h"

#include <algorithm>

namespace game {

static const auto& log() { return Log::using_<CAuction>(); }

constexpr auto BUILDING = "auctions";
// Of the club, before it is known.
constexpr double USUAL_MORAL = 50;

Promise<CAuction::Auctions> CAuction::loadAuctions(
    std::optional<std::vector<std::string>> posts, double quality, unsigned offset, unsigned limit)
{
    _posts = posts;
    _quality = quality;
    _offset = offset;
    _limit = limit;
    co_return handleAuctions(co_await server().loadAuctions(posts, toInt(quality), int(offset), int(limit)));
}

const CAuction::Auctions& CAuction::handleAuctions(const Value& json)
{
    cmain.cbuilding->desactivateBuidings(BUILDING);
    Auctions listed;
    for (const Value& item : json["list"].items()) {
        const int playerId = toInt(item["player"]["playerId"].toNumber());
        if (!playerId)
            continue;
        const auto auction = recordOf(playerId);
        const bool isAgain = std::ranges::count(listed, auction);
        // Of two for one player the later counts.
        if (isAgain && !(item["endTime"].toNumber() > auction->endTime))
            continue;
        handleAuction(item, auction);
        if (!isAgain)
            listed.push_back(auction);
    }
    sortOffers(listed);
    replace(auctions, std::move(listed));
    if (cmain.team && json.has("recruiterPoints"))
        cmain.team->setRecruiterPoints(toInt(json["recruiterPoints"].toNumber()));
    return auctions;
}

Ref<Auction> CAuction::handleAuction(const Value& json, Ref<Auction> auction)
{
    if (!auction)
        auction = make<Auction>();
    auction->won = false;
    JSONUtils::fromJSON(auction, json, cmain.cteam->provider());
    const auto player = auction->player;
    if (player)
        player->salary = player->neededSalary(cmain.team ? cmain.team->moral() : USUAL_MORAL);

    if (isSet(auction->valueMax)) {
        auction->followed = true;
        if (player)
            _onEnd[player->playerId] = delayedCall(life(), Millis(std::max(auction->relativeTime(), 0.0)),
                [this] { cmain.cteam->resetUpdateTimeTeam(cmain.team); });
        if (auction->finished()) {
            log().info("winAuction", auction->toString());
            auction->won = true;
        }
    }
    if (auction->followed && !auction->own && !auction->finished())
        cmain.cbuilding->activateBuildings(BUILDING, auction->relativeTime());
    if (player)
        player->signalUpdated.dispatch();
    auction->signalUpdated.dispatch();
    return auction;
}

// What he offers is taken from him as long as he leads.
Promise<Ref<Auction>> CAuction::bid(Ref<Auction> auction, int value)
{
    const auto held = [auction] { return isSet(auction->valueMax) ? toInt(auction->valueMax) : 0; };
    co_await cmain.cteam->hasRecruiterPoints(value - held());
    const Value json = co_await server().bidAuction(auction->player->playerId, value);
    if (const double most = json["valueMax"].toNumber(); isSet(most))
        cmain.team->setRecruiterPoints(cmain.team->recruiterPoints() - (toInt(most) - held()));
    handleAuction(json, auction);
    auction->signalBid.dispatch(auction->valueMax > 0);
    sortOffers(auctions);
    _onBid = delayedCall(life(), 0ms, [this] { tell(auctions); });
    co_return auction;
}

Promise<Ref<Auction>> CAuction::createAuction(Ref<Player> player, int value)
{
    co_await cmain.cteam->hasRecruiterPoints(toInt(C::AUCTIONS_PRICE()));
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
