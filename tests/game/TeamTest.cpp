/*
 * Checks the figures a club and its players show: energy, moral, balances, builder prices and the
 * match clock. Most tests walk a small table of inputs with the expected result beside them. Times
 * are set relative to program.clock, so the results do not depend on when the tests run.
 */
#include "game/ClubTest.h"
#include "game/market/Gear.h"
#include "game/match/Match.h"
#include "game/match/MatchPhase.h"
#include "game/player/FootPlayer.h"
#include "game/team/CTeam.h"

TEST_F(ClubTest, APlayerRestsUnlessHeIsInjured)
{
    // A NAN multiplied by C::HOUR and added to the clock stays NAN, which is how the table says
    // that a time is not set.
    const struct {
        double energy, measured, injury; // in hours from now, NaN for none
        double current;
    } cases[] {
        { 50, -3, NAN, 56 },
        { 50, -3, 1, 50 },
        { 50, -10, -1, 52 },
        { 99, -10, NAN, 100 },
        { 10, NAN, NAN, 100 },
    };
    // With energySpeed 1 a player gains 2 an hour: 50 becomes 56 after three hours. An injury that
    // is still running stops this, and one that ended an hour ago leaves only that hour, hence 52.
    // The sum is capped at 100, and without a measuring time the player counts as fully rested
    // whatever his energy says.
    for (const auto& [energy, measured, injury, current] : cases) {
        const auto player = make<FootPlayer>();
        player->energy = energy;
        player->energySpeed = 1;
        player->updateTime = program.clock.now() + measured * C::HOUR;
        player->injuryTime = program.clock.now() + injury * C::HOUR;
        EXPECT_NEAR(player->currentEnergy(), current, 1e-6) << energy << " " << measured << " " << injury;
    }
}

TEST_F(ClubTest, APlayerIsHappyWithHisSalary)
{
    const auto player = make<FootPlayer>();
    player->maxSalary = 1000;
    // Moral rises steeply at first: 505 is halfway between 10 and 1000 and already gives 93.75,
    // which fits 100 × (1 − 0.5⁴).
    for (const auto& [salary, moral] : std::map<int, double> { { 0, 0 }, { 10, 0 }, { 505, 93.75 }, { 1000, 100 } })
        EXPECT_NEAR(player->_moral(salary), moral, 0.01) << salary;
    // neededSalary goes the other way, from moral to salary; for no moral at all it still answers
    // 10, the upper end of the salaries that give 0.
    EXPECT_EQ(player->neededSalary(100), 1000);
    EXPECT_EQ(player->neededSalary(0), 10);
}

TEST_F(ClubTest, AClubCountsItsMoneyBuildersAndEnergy)
{
    const auto team = make<Team>();
    int changes = 0;
    team->signalMoneyChanged.listen(team->life(), [&] { ++changes; });
    team->updateBalances({ { "money", 10 } });
    team->updateBalances({ { "money", 10 } });
    // The signal follows the exact balance, while money() drops the fraction: 10.7 is reported as
    // a change although 10 is still shown.
    team->updateBalances({ { "money", 10.7 } });
    EXPECT_EQ(team->money(), 10);
    EXPECT_EQ(changes, 2);
    // Only the step after the first and the second builder has a price; 0 comes back both before
    // the first and after the third.
    for (const auto& [builders, price] : std::map<int, int> { { 0, 0 }, { 1, 40 }, { 2, 100 }, { 3, 0 } }) {
        team->updateBalances({ { "builders", builders } });
        EXPECT_EQ(team->nextBuilderPremiumCost(), price) << builders;
    }
    team->quality = 42;
    // The team has no players yet, so the average falls back on its own quality.
    EXPECT_EQ(team->averageQuality(), 42);
    for (int i = 0; i < 5; ++i) {
        const auto player = make<FootPlayer>();
        player->energy = 100;
        player->energySpeed = 1;
        team->players.push_back(player);
    }
    // The sum is divided by the eleven places and not by the five players, so empty places count
    // as 0.
    EXPECT_NEAR(team->firstTeamEnergy(), 500.0 / 11, 1e-6);
    // The result does not follow the order of the text: a_1 is written second and comes first.
    EXPECT_EQ(Gear::parseGears("b_2,a_1")[0]["type"].text(), "a");
}

TEST_F(ClubTest, AMatchHasItsClock)
{
    // Global state again, reset at the end of the test. A failed EXPECT does not leave the test,
    // so that reset is still reached.
    C::SPORT = { .hasQuarters = true };
    // The clock counts down within a quarter. A quarter lasts 22500, so 30000 is 7500 into the
    // second one, a third of its 15 minutes, and leaves 10.
    for (const auto& [time, text] :
        std::map<double, std::string> { { 0, "1st 15'" }, { 30000, "2nd 10'" }, { 22500, "2nd 15'" } })
        EXPECT_EQ(Match::timeString(time), text);
    // An extra point, and the kick-off after it.
    for (const auto& [period, text] : { std::pair(2, "2nd 00'"), { 3, "3rd 15'" } }) {
        // 45000 is twice 22500, the border of two quarters, where time alone cannot tell the end
        // of one from the start of the next. The period decides: 2 gives 00' and 3 gives a full
        // 15'.
        const MatchPhase phase(
            Value::record({ { "time", 45000 }, { "duration", 3000 }, { "delay", 3000 }, { "period", period } }));
        EXPECT_EQ(Match::timeString(phase.clockAfter(1000)), text);
    }
    C::SPORT = {};
}
