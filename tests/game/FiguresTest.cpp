/*
 * Checks the prices, rewards and building skins that C computes, partly over whole ranges and
 * partly at chosen points. These figures read the configuration at the time of the call, so the
 * last test can replace it and see the fallbacks at once.
 */
#include "ClubTest.h"
#include "game/C.h"

#include <cmath>

struct FiguresTest : ClubTest { };

TEST_F(FiguresTest, BuysMoneyThatCostsWhatWasPaid)
{
    for (int premium = 1; premium <= 2000; ++premium) {
        // The two functions must be inverse: this is the largest amount for that price, and a
        // single unit more costs one more.
        const int money = C::moneySellingMax(premium);
        EXPECT_EQ(C::moneySellingPrice(money), premium) << money;
        EXPECT_EQ(C::moneySellingPrice(money + 1), premium + 1) << money;
    }
}

TEST_F(FiguresTest, SellsTimeCheaperByTheDay)
{
    // Longer times cost less per hour: an hour costs 2, but a day costs 22 instead of 48, and a
    // week 105 instead of 154. Five minutes are free.
    const std::pair<double, int> prices[] { { 5 * C::MINUTE, 0 }, { 30 * C::MINUTE, 1 }, { C::HOUR, 2 },
        { 4 * C::HOUR, 6 }, { C::DAY, 22 }, { C::WEEK, 105 } };
    for (const auto& [time, price] : prices)
        EXPECT_EQ(C::timeSellingPrice(time), price) << time;
}

TEST_F(FiguresTest, RewardsByLevelAndPlace)
{
    EXPECT_EQ(C::leagueRewards(1).front(), 14 * 50000);
    EXPECT_EQ(C::leagueRewards(1).back(), 50000);
    EXPECT_EQ(C::leagueReward(40, 13), 4000000);
    EXPECT_EQ(C::leagueRewards(0), std::vector<int>(14));
    // From 1 to 8, each doubling of the step lowers the reward by 20000. Steps of 16, 0 or below
    // give nothing.
    const std::pair<int, int> steps[] { { 1, 80000 }, { 2, 60000 }, { 4, 40000 }, { 8, 20000 }, { 16, 0 }, { 0, 0 },
        { -1, 0 } };
    for (const auto& [step, reward] : steps)
        EXPECT_EQ(C::tournamentReward(1, step), reward) << step;
    EXPECT_EQ(C::tournamentReward(0, 1), 0);
    // The step is the index, so the unused place 0 holds 0.
    EXPECT_EQ(C::tournamentRewards(1), (std::vector { 0, 80000, 60000, C::tournamentReward(1, 3) }));
}

TEST_F(FiguresTest, DressesBuildingsByLevel)
{
    const std::pair<int, int> skins[] { { 0, 1 }, { 1, 1 }, { 2, 2 }, { 3, 3 }, { 4, 3 }, { 5, 4 }, { 10, 6 },
        { 20, 10 }, { 30, 13 } };
    for (const auto& [level, skin] : skins)
        EXPECT_EQ(C::buildingSkin(level), skin) << level;
}

TEST_F(FiguresTest, UsesDefaultsForMissingConfiguration)
{
    EXPECT_EQ(C::LEAGUE_PROMOTED(), 9);
    EXPECT_EQ(C::TRAINABLE_CARACS().size(), 22);
    // A rating level of 0 counts as missing and gives 3. The text "false" doesn't switch the
    // ranking off, which takes the boolean set further down.
    main->config = Value::record({ { "ratingLevel", 0 }, { "ranking", "false" } });
    EXPECT_EQ(C::RATING_STADIUM_LEVEL(), 3);
    EXPECT_EQ(C::LEAGUE_PROMOTED(), 7);
    EXPECT_EQ(C::LEAGUE_DOUBLE_SKIP_DIFF(), 1000);
    EXPECT_EQ(C::AUCTIONS_PRICE(), 0);
    EXPECT_EQ(C::MAX_CHALLENGES(), 0);
    // A missing number has no common fallback: some figures have a default, others become 0, and
    // this one is not a number.
    EXPECT_TRUE(std::isnan(C::HEAL_ENERGY()));
    EXPECT_TRUE(C::RANKING_ENABLED());
    EXPECT_FALSE(C::WAR_ENABLED());
    EXPECT_TRUE(C::TRAINABLE_CARACS().empty());
    EXPECT_EQ(C::leagueReward(1, 0), 0);
    main->config.set("ranking", false);
    EXPECT_FALSE(C::RANKING_ENABLED());
}
