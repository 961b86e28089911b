#include "game/market/CGears.h"

#include "core/Log.h"
#include "core/TimeUtils.h"
#include "game/C.h"
#include "game/CMain.h"
#include "game/CServer.h"
#include "game/building/CBuilding.h"
#include "game/market/sortOffers.h"
#include "game/team/CTeam.h"
#include "runtime/Tween.h"

#include <algorithm>

namespace game {

static const auto& log() { return Log::using_<CGears>(); }

constexpr auto BUILDING = "gear";

void CGears::init()
{
    log().info("init");
    gearTypes.clear();
    for (const Value& type : C::GEAR_TYPES().items())
        gearTypes.insert_or_assign(std::string(type["type"].text()), type);
    cmain.cteam->mergeBy<Gear>(
        [this](const Value& json, const Ref<Gear>& known) { return handleGear(json, known, false); });
}

Promise<CGears::Gears> CGears::loadGears(
    std::optional<std::vector<std::string>> types, int level, int offset, int limit)
{
    log().info("loadGears");
    _types = types;
    _level = level;
    _offset = offset;
    _limit = limit;
    co_return handleGears(co_await server().loadGearsAuctions(types, level, offset, limit));
}

const CGears::Gears& CGears::handleGears(const Value& json)
{
    cmain.cbuilding->desactivateBuidings(BUILDING);
    Gears listed;
    for (const Value& item : json["list"].items())
        if (const int gearId = toInt(item["gearId"].toNumber()))
            listed.push_back(handleGear(item, recordOf(gearId)));
    sortOffers(listed);
    replace(gears, std::move(listed));

    if (const auto& team = cmain.team) {
        if (json.has("gears"))
            JSONUtils::fromJSONArray(team->gears, CTeam::parseGears(json["gears"]), cmain.cteam->provider());
        if (json.has("money"))
            team->setMoney(cmain.cbuilding->withCollected(json["money"].toNumber()));
        if (json.has("premium"))
            team->setPremium(toInt(json["premium"].toNumber()));
    }
    if (json.has("shop")) {
        shop.clear();
        for (const Value& offer : json["shop"].items())
            shop.push_back(handleGear(offer));
        shopTime = json["shopTime"].toNumber();
    }
    return gears;
}

Ref<Gear> CGears::handleGear(const Value& json, Ref<Gear> gear, bool dispatchSignal)
{
    if (!gear)
        gear = make<Gear>();
    JSONUtils::fromJSON(gear, json, cmain.cteam->provider());
    const auto type = gearTypes.find(gear->type);
    gear->typeData = type == gearTypes.end() ? Value() : type->second;

    if (isSet(gear->valueMax)) {
        gear->followed = true;
        _onEnd[gear->gearId] = delayedCall(life(), Millis(std::max(gear->relativeTime(), 0.0)),
            [this] { cmain.cteam->resetUpdateTimeTeam(cmain.team); });
        if (gear->finished() && !std::exchange(gear->won, true))
            cmain.cteam->getMyTeam().silent();
    }
    if (gear->followed && !gear->finished())
        cmain.cbuilding->activateBuildings(BUILDING, gear->relativeTime());
    if (dispatchSignal)
        gear->signalUpdated.dispatch();
    return gear;
}

// What he offers is taken from him as long as he leads.
Promise<Ref<Gear>> CGears::bid(Ref<Gear> gear, double value)
{
    log().info("bid", gear->toString(), value);
    const auto held = [gear] { return isSet(gear->valueMax) ? gear->valueMax : 0; };
    co_await cmain.cteam->hasMoney(toInt(value - held()));
    const Value json = co_await server().bidGear(gear->gearId, toInt(value));
    if (const double most = json["valueMax"].toNumber(); isSet(most))
        cmain.team->setMoney(cmain.team->money() - (most - held()));
    handleGear(json, gear);
    gear->signalBid.dispatch(gear->valueMax > 0);
    sortOffers(gears);
    tell(gears);
    co_return gear;
}

Promise<CGears::Gears> CGears::buyGear(Ref<Gear> gear)
{
    log().info("buy", gear->toString(), gear->price, gear->priceType);
    const int price = toInt(gear->price);
    if (gear->priceType == "money")
        co_await cmain.cteam->hasMoney(price);
    else if (gear->priceType == "premium")
        co_await cmain.cteam->hasPremium(price);
    else
        co_await cmain.cteam->hasRecruiterPoints(price);
    co_return handleGears(co_await server().buyGear(gear->gearId));
}

Promise<CGears::Gears> CGears::refresh()
{
    const bool force = shopTime > TimeUtils::now();
    log().info("refresh", force);
    if (force)
        co_await cmain.cteam->hasPremium(REFRESH_PRICE());
    co_return handleGears(co_await server().refreshGears(force));
}

}
