/*
 * Tests the prices, times, stock and texts of buildings against figures worked out by hand. The
 * fixture reads the building types anew from the configuration, so a test can change a type or the
 * configuration and see the effect. Time passes only when a test advances the program's loop,
 * which lets the tests compare exact values and skip hours at once.
 */
#include "game/building/Building.h"
#include "ClubTest.h"
#include "game/C.h"
#include "game/building/CBuilding.h"

#include <cmath>

namespace {

struct BuildingTest : ClubTest {
    // The reserved positions are static and would otherwise carry over from one test to the next.
    BuildingTest() { BuildingType::reservedPositions.clear(); }

    std::vector<Ref<BuildingType>> types()
    {
        std::vector<Ref<BuildingType>> types;
        JSONUtils::fromJSONArray(types, C::BUILDING_TYPES());
        for (const auto& type : types)
            type->registerReservedPositions();
        return types;
    }
    // Makes a new set of types on each call, so changes to the returned one don't show in a later
    // call. An unknown name gives null.
    Ref<BuildingType> type(const std::string& name)
    {
        for (const auto& each : types())
            if (each->type == name)
                return each;
        return nullptr;
    }
};

// Prices are rounded down, not to the nearest: 499 minutes cost 998, which becomes 990, and 128
// cost 256, which becomes 250.
TEST_F(BuildingTest, RoundsPricesToTwoDigits)
{
    // The first level costs twice its minutes.
    const std::pair<double, int> prices[] { { 10, 20 }, { 50, 100 }, { 50.9, 100 }, { 51, 100 }, { 128, 250 },
        { 499, 990 }, { 500, 1000 }, { 123456, 240000 } };
    const auto shop = make<BuildingType>();
    for (const auto& [minutes, price] : prices) {
        main->config.set("buildingCosts", Value::list({ minutes }));
        EXPECT_EQ(shop->cost(1), price) << minutes;
    }
}

TEST_F(BuildingTest, GrowsEvenlyBeyondItsTables)
{
    main->config.set("buildingCosts", Value::list({ 1, 2, 3, 4, 5, 6, 7, 8, 9, 600 }));
    // Two levels are listed, so value(2) is the last entry, 8, while value(3) has to come from the
    // formula.
    main->config.set("banks", Value::list({ 7, 8 }));
    const auto bank = type("bank");
    bank->timeBase = 10;
    bank->timeRate = 1;
    EXPECT_EQ(bank->time(1), 8 * C::HOUR);
    EXPECT_EQ(bank->time(2), 11 * C::HOUR);
    EXPECT_EQ(bank->value(2), 8);
    EXPECT_DOUBLE_EQ(bank->value(3), std::pow(3, bank->valuePow) * bank->valueRate + bank->valueBase);
}

TEST_F(BuildingTest, AShortActivityDoesntEndALongOne)
{
    const auto building = make<Building>();
    // The shorter time comes second. It must leave the 10 seconds as they are, neither cutting
    // them to 5 nor adding up to 15.
    for (const double seconds : { 10, 5 })
        CBuilding::activateBuilding(*building, seconds * C::SECOND);
    EXPECT_EQ(building->activeRemainingTime(), 10 * C::SECOND);
    CBuilding::desactivateBuiding(*building);
    EXPECT_FALSE(building->isActive());
}

TEST_F(BuildingTest, AFreeSlotHasNoFigures)
{
    const auto slot = make<Building>();
    EXPECT_EQ(slot->title() + slot->description(), "");
    EXPECT_TRUE(slot->isLocked());
    EXPECT_FALSE(slot->isUpgradable());
    // NaN stands for a figure that doesn't exist. It isn't equal even to itself, so the check
    // needs isnan().
    for (const double figure : { slot->value(), slot->valueNextLevel(), slot->production(), slot->capacity(),
             slot->upgradeCost(), slot->upgradeDuration(), slot->stock(), slot->autoPickupTime() })
        EXPECT_TRUE(std::isnan(figure));
    EXPECT_EQ(slot->acceleratePrice(), 0);
    EXPECT_EQ(slot->toString(), "[Building #0 type=null level=0 position=0]");
}

TEST_F(BuildingTest, FillsWithTimeUntilItIsFull)
{
    const auto bar = make<Building>(type("snack"), 4);
    const double start = program.clock.now();
    bar->productionTime = start;
    EXPECT_EQ(bar->title(), "Snack bar (Level 4)");
    EXPECT_EQ(bar->autoPickupTime(), start + 0.025 * bar->fillingDuration());
    program.loop.advance(30min);
    // Half an hour yields half of production(), which is therefore an amount per hour. After 20
    // more hours the stock stops at the capacity.
    EXPECT_DOUBLE_EQ(bar->stock(), bar->production() / 2);
    program.loop.advance(20h);
    EXPECT_EQ(bar->stock(), bar->capacity());
    // Without a start of production the stock is unknown, which is NaN and not zero.
    bar->productionTime = NAN;
    EXPECT_TRUE(std::isnan(bar->stock()));

    // While the next level is being built, the bar holds nothing.
    bar->buildingTime = program.clock.now() + C::HOUR;
    EXPECT_EQ(bar->stock(), 0);
    // Production starts when the building work ends, so the old start time no longer counts.
    EXPECT_EQ(bar->productionStartTime(), bar->buildingTime);
    EXPECT_EQ(bar->acceleratePrice(), C::timeSellingPrice(C::HOUR));
    program.loop.advance(1h);
    EXPECT_EQ(bar->acceleratePrice(), 0);
    // Finished work has no remaining time, which is told by NaN, while the price to speed it up
    // falls to zero.
    EXPECT_TRUE(std::isnan(bar->buildingRemainingTime()));

    const auto stadium = make<Building>(type("stadium"), 1);
    EXPECT_TRUE(std::isnan(stadium->autoPickupTime()));
    // A stadium has a pickup time only once there is ticket money.
    stadium->moneyTickets = 50;
    EXPECT_EQ(stadium->autoPickupTime(), 1);
}

TEST_F(BuildingTest, TellsADurationInTwoUnits)
{
    // Times are in milliseconds and cut, not rounded: 59999 gives "59s". The second unit is the
    // one right below the first and is left out at zero, so an hour and 59 seconds is just "1h".
    // Negative times and NaN give "0s".
    const std::pair<double, std::string> texts[] { { -5000, "0s" }, { NAN, "0s" }, { 999, "0s" }, { 59999, "59s" },
        { C::MINUTE, "1m" }, { C::HOUR, "1h" }, { C::HOUR + 59000, "1h" }, { 90 * C::MINUTE, "1h 30m" },
        { C::DAY + C::HOUR + C::MINUTE + C::SECOND, "1d 1h" }, { 30 * C::DAY, "30d" } };
    for (const auto& [time, text] : texts)
        EXPECT_EQ(Building::timeString(time), text) << time;
}

}
