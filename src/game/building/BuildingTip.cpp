/*
 * Chooses the hint above a building by a chain of checks in which the first match wins. Slots that
 * are locked, free or not yet built are settled first, then the types with a hint of their own,
 * and what remains is about collecting money. Delays count from the moment of the call, so a hint
 * computed earlier has an outdated delay.
 */
#include "game/building/BuildingTip.h"

#include "core/Lang.h"
#include "core/TimeUtils.h"
#include "game/C.h"
#include "game/G.h"
#include "game/building/Building.h"
#include "game/team/Team.h"

namespace game {

constexpr Color IN_PROGRESS = 0x85b0f8;

static BuildingTip tell(const char* key, double delay = 0)
{
    return { .type = "text", .text = G::lang().t(key), .delay = delay };
}

// Once the last training is over and somebody has the energy for the next one.
static double untilTraining(const Team& team)
{
    const double training = team.trainingRemainingTime(), resting = team.minEnergyTrainingTime();
    // Without one of the two times there is nothing to wait for, and the hint shows at once.
    return std::isnan(training) || std::isnan(resting) ? 0 : std::max(training, resting);
}

static BuildingTip collecting(const Building& building, bool isFull)
{
    const double time = building.autoPickupTime();
    if (std::isnan(time))
        return {};
    const auto type = building.typeName();
    // Only these three types warn that the club's money is at its limit; others keep the plain
    // coin.
    const bool warns = isFull && (type == "stadium" || type == "snack" || type == "shop");
    return { .type = warns ? "coinfull" : "coin", .delay = time - TimeUtils::now() };
}

BuildingTip BuildingTip::of(const Building& building, const Ref<Team>& team)
{
    if (building.isLocked())
        return {};
    if (building.isEmpty())
        return { .type = "build" };
    if (building.level < 1 || !team)
        return {};
    const auto type = building.typeName();
    const bool isFull = team->money() >= team->moneyMax();
    if (type == "training")
        return tell("building.type.training.name", untilTraining(*team));
    if (type == "guild")
        return team->guild ? tell("guild.action.askHeals", team->guildHealRemainingTime()) : BuildingTip();
    // This comes before the hints for recruiting and buying gear, so a running activity replaces
    // them.
    if ((type == "auctions" || type == "gear") && building.isActive()) {
        auto tip = tell("auction.state.inProgress");
        tip.color = IN_PROGRESS;
        return tip;
    }
    if (type == "auctions")
        return tell("auction.action.recruit");
    if (type == "gear")
        return team->gears.size() < C::GEAR_TYPES().size() ? tell("gears.action.buy") : BuildingTip();
    if (type == "bank") {
        const bool grows = building.isUpgradable() && !building.isUnderConstruction();
        return isFull && grows ? tell("building.action.upgrade") : BuildingTip();
    }
    return collecting(building, isFull);
}

}
