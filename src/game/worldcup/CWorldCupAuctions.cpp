#include "game/worldcup/CWorldCupAuctions.h"

#include "core/Log.h"
#include "game/C.h"
#include "game/CMain.h"
#include "game/CServer.h"
#include "game/CUI.h"
#include "game/team/CTeam.h"
#include "runtime/Sort.h"
#include "runtime/Tween.h"

namespace game {

static const auto& log() { return Log::using_<CWorldCupAuctions>(); }

CWorldCupAuctions::Auctions& CWorldCupAuctions::sortAuctions(Auctions& list)
{
    sortStable(list, [](const auto& one, const auto& other) { return one->quality > other->quality; });
    return list;
}

Promise<CWorldCupAuctions::Auctions> CWorldCupAuctions::loadAuctions()
{
    log().info("loadAuctions");
    co_return handleAuctions(co_await server().loadWorldCup());
}

const CWorldCupAuctions::Auctions& CWorldCupAuctions::handleAuctions(const Value& json)
{
    currentAuction = nullptr;
    endTime = json["endTime"].toNumber();
    lastTime = json["lastTime"].toNumber();
    rewards = json["rewards"];
    Auctions listed;
    for (const Value& item : json["auctions"].items())
        listed.push_back(handleAuction(item, recordOf(toInt(item["auctionId"].toNumber()))));
    replace(auctions, std::move(sortAuctions(listed)));
    if (cmain.team && json.has("recruiterPoints"))
        cmain.team->setRecruiterPoints(toInt(json["recruiterPoints"].toNumber()));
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

// What he offers is taken from him as long as he leads.
Promise<Ref<WorldCupAuction>> CWorldCupAuctions::bid(Ref<WorldCupAuction> auction, int value)
{
    log().info("bid", auction->country, value);
    const auto held = [auction] { return isSet(auction->valueMax) ? toInt(auction->valueMax) : 0; };
    co_await cmain.cteam->hasRecruiterPoints(value - held());
    const Value json = co_await server().bidWorldCup(auction->auctionId, value);
    if (const double most = json["valueMax"].toNumber(); isSet(most))
        cmain.team->setRecruiterPoints(cmain.team->recruiterPoints() - (toInt(most) - held()));
    handleAuction(json, auction);
    auction->signalBid.dispatch(auction->valueMax > 0);
    sortAuctions(auctions);
    _onBid = delayedCall(life(), 0ms, [this] { tell(auctions); });
    co_return auction;
}

Promise<CWorldCupAuctions::Auctions> CWorldCupAuctions::loadAgain()
{
    co_return handleAuctions(co_await server().loadWorldCup(true));
}

}
