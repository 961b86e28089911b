/*
 * Keeps the auctions of gear and the shop in step with the server. Loading, buying and refreshing
 * all end in handleGears(), which passes each item to handleGear() to be merged, given its type's
 * data and watched. init() must come first, as it fills the types that handleGear() looks up.
 */
#include "game/market/CGears.h"

#include "core/Log.h"
#include "core/TimeUtils.h"
#include "framework/MiniGameUI.h"
#include "game/C.h"
#include "game/CMain.h"
#include "game/CServer.h"
#include "game/team/CTeam.h"

namespace game {

constexpr auto GEAR_SHOP = "gear";

void CGears::init()
{
    log<CGears>().info("init");
    gearTypes.clear();
    for (const Value& type : C::GEAR_TYPES().items())
        gearTypes.insert_or_assign(std::string(type["type"].text()), type);
    // Gear merged by way of the club gets its type data and is watched, too, but sends no signal
    // of its own.
    cmain.cteam->mergeBy<Gear>(
        [this](const Value& json, const Ref<Gear>& known) { return handleGear(json, known, false); });
}

Promise<CGears::Gears> CGears::loadGears(
    std::optional<std::vector<std::string>> types, int level, int offset, int limit)
{
    log<CGears>().info("loadGears");
    // The filter is stored before the request, so that loadAgain() can repeat it.
    _types = types;
    _level = level;
    _offset = offset;
    _limit = limit;
    co_return handleGears(co_await server().loadGearsAuctions(types, level, offset, limit));
}

const CGears::Gears& CGears::handleGears(const Value& json)
{
    cmain.cbuilding->desactivateBuidings(GEAR_SHOP);
    Gears listed;
    for (const Value& item : json["list"].items())
        if (const int gearId = idIn(item, "gearId"))
            listed.push_back(handleGear(item, recordOf(gearId)));
    // recordOf() gave known auctions their former objects, so replace() can tell by identity which
    // ones are gone.
    replace(gears, std::move(sortOffers(listed)));

    if (const auto& team = cmain.team) {
        if (json.has("gears"))
            JSONUtils::fromJSONArray(team->gears, Gear::parseGears(json["gears"]), cmain.cteam->provider());
        team->updateBalances(json);
    }
    // A reply without a shop leaves its offers and time as they were.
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

    watch(*gear, gear->gearId, GEAR_SHOP);
    // Finished gear can be handled again with each poll. The exchange returns the former `won`, so
    // the club is loaded only the first time.
    if (isSet(gear->valueMax) && gear->finished() && !std::exchange(gear->won, true))
        cmain.cteam->getMyTeam().silent();
    if (dispatchSignal)
        gear->signalUpdated.dispatch();
    return gear;
}

Promise<Value> CGears::sendBid(const Gear& gear, int most)
{
    log<CGears>().info("bid", gear.toString(), most);
    return server().bidGear(gear.gearId, most);
}

Promise<CGears::Gears> CGears::buyGear(Ref<Gear> gear)
{
    log<CGears>().info("buy", gear->toString(), gear->price, gear->priceType);
    // Copied before the wait, so that the server gets the price which was checked, even if the
    // gear is changed meanwhile.
    const double price = gear->price;
    const int amount = toInt(price);
    // Any type other than money and premium is paid with scout points.
    co_await cmain.cteam->canPay(gear->priceType == "money" ? Price { .money = price }
            : gear->priceType == "premium"                  ? Price { .premium = amount }
                                                            : Price { .recruiterPoints = amount });
    co_return handleGears(co_await server().buyGear(gear->gearId, price));
}

Promise<CGears::Gears> CGears::refresh()
{
    // Decided once, so that the payment check and the request agree even if `shopTime` passes in
    // between. While it is still NAN, the comparison is false and nothing is charged.
    const bool force = shopTime > TimeUtils::now();
    log<CGears>().info("refresh", force);
    if (force)
        co_await cmain.cteam->hasPremium(C::GEAR_REFRESH_PRICE());
    co_return handleGears(co_await cmain.ui->withLoadingModal(server().refreshGears(force)));
}

}
