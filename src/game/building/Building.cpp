/*
 * Computes what a building holds, earns and costs from its type, its level and a few dates.
 * Unknown figures are NaN and pass through the arithmetic, so a free slot or a missing next level
 * yields NaN without a check in each method. The production methods build on one another:
 * production() and capacity() give the filling time, which gives the pickup time. Results that
 * involve the current time are worked out anew on each call.
 */
#include "game/building/Building.h"

#include "core/Fields.h"
#include "core/Lang.h"
#include "core/TimeUtils.h"
#include "game/C.h"
#include "game/G.h"
#include "game/ZKMember.h"

#include <algorithm>

namespace game {

Building::Building(Ref<BuildingType> what, int level_, int position_)
    : type(std::move(what))
    , level(level_)
    , position(position_)
{
}

const Fields& Building::fields() const
{
    // Only buildingTime has RESET_IF_MISSING. isUnderConstruction() tests nothing but whether that
    // date is set, so a stale one, even in the past, would keep the building under construction.
    static const Fields fields {
        { "buildingId", &Building::buildingId },
        { "type", &Building::type },
        { "level", &Building::level },
        { "position", &Building::position },
        { "buildingTime", &Building::buildingTime, RESET_IF_MISSING },
        { "productionTime", &Building::productionTime },
        { "moneyTickets", &Building::moneyTickets },
        { "locked", &Building::locked },
        { "activeTime", &Building::activeTime },
    };
    return fields;
}

const std::string& Building::typeName() const
{
    // The method returns a reference, so the empty name has to outlive the call.
    static const std::string NONE;
    return type ? type->type : NONE;
}

std::string Building::title() const
{
    if (!type)
        return {};
    return type->name() + " (" + G::lang().t("lib.general.level") + " " + std::to_string(level) + ")";
}

std::string Building::description() const { return type ? type->description() : ""; }

double Building::value() const { return type && level ? type->value(level) : NAN; }
double Building::valueNextLevel() const { return isUpgradable() ? type->value(level + 1) : NAN; }
double Building::production() const { return type && level ? type->production(level) : NAN; }
double Building::productionNextLevel() const { return isUpgradable() ? type->production(level + 1) : NAN; }
double Building::capacity() const { return isSet(production()) ? value() : NAN; }
double Building::capacityNextLevel() const { return isSet(productionNextLevel()) ? valueNextLevel() : NAN; }
double Building::upgradeCost() const { return isUpgradable() ? type->cost(level + 1) : NAN; }
double Building::upgradeDuration() const { return isUpgradable() ? type->time(level + 1) : NAN; }

double Building::productionStartTime() const { return isUnderConstruction() ? buildingTime : productionTime; }
// A capacity of 500 at 100 an hour takes 5 hours to fill.
double Building::fillingDuration() const { return capacity() / production() * C::HOUR; }
double Building::fillingTime() const { return productionStartTime() + fillingDuration(); }
double Building::fillingRemainingTime() const { return fillingTime() - TimeUtils::now(); }
double Building::minPickupDelay() const { return isSet(production()) ? C::HOUR / production() : NAN; }
double Building::minPickupTime() const { return productionStartTime() + minPickupDelay(); }
// This is 2.5% of the filling time, but no less than the first unit of money takes. With a
// capacity of 1000 at 100 an hour, filling takes 10 hours, so the delay is 15 minutes, well above
// the 36 seconds for one unit.
double Building::autoPickupDelay() const { return std::max(0.025 * fillingDuration(), minPickupDelay()); }

double Building::autoPickupTime() const
{
    if (isSet(production()))
        return productionStartTime() + autoPickupDelay();
    return isSet(moneyTickets) ? 1 : NAN;
}

double Building::stock() const
{
    if (!isSet(production()))
        return NAN;
    if (isUnderConstruction())
        return 0;
    const double made = production() * (TimeUtils::now() - productionTime) / C::HOUR;
    return made > capacity() ? capacity() : made; // NaN while productionTime is unknown
}

static double timeUntil(double date)
{
    // An unset date fails the comparison too, so NaN covers both no date and a date that has
    // passed.
    const double left = date - TimeUtils::now();
    return left > 0 ? left : NAN;
}

double Building::buildingRemainingTime() const { return timeUntil(buildingTime); }
double Building::activeRemainingTime() const { return timeUntil(activeTime); }

int Building::acceleratePrice() const
{
    const double left = buildingRemainingTime();
    return isSet(left) ? C::timeSellingPrice(left) : 0;
}

unsigned Building::skin() const
{
    // Members with lower IDs keep one picture per level up to 10 while the level is below 21:
    // level 15 shows 10, and level 0 shows 1.
    if (C::SPORT.keepsFirstSkins && level < 21 && toNumber(G::member().memberId) < 10700000)
        return unsigned(std::clamp(level, 1, 10));
    const bool hasMore = C::SPORT.hasMoreSkins;
    const int skin = std::min(C::buildingSkin(level), hasMore ? 11 : 10);
    // The bool adds 1 for a stadium above level 21, after the cap of 11, so 12 is the highest
    // number.
    return unsigned(skin + (hasMore && isStadium() && level > 21));
}

std::string Building::timeString(double milliseconds)
{
    static constexpr std::pair<double, const char*> UNITS[] { { C::DAY, "lib.time.d" }, { C::HOUR, "lib.time.h" },
        { C::MINUTE, "lib.time.m" }, { C::SECOND, "lib.time.s" } };
    std::string text;
    for (const auto& [duration, suffix] : UNITS) {
        // isSecond is read before the text grows, so it means that a larger unit is already there.
        // The loop then ends after this unit, whether it fits or not: 29 hours give "1d 5h", but a
        // day and 5 minutes give "1d". Durations below a second, and NaN, match no unit and end up
        // as 0 seconds.
        const bool fits = milliseconds >= duration, isSecond = !text.empty();
        if (fits)
            text += (isSecond ? " " : "") + toText(std::floor(milliseconds / duration)) + G::lang().t(suffix);
        if (isSecond)
            break;
        milliseconds = std::fmod(milliseconds, duration);
    }
    return text.empty() ? "0" + G::lang().t("lib.time.s") : text;
}

std::string Building::toString() const
{
    return "[Building #" + std::to_string(buildingId) + " type=" + (type ? type->type : "null")
        + " level=" + std::to_string(level) + " position=" + std::to_string(position) + "]";
}

}
