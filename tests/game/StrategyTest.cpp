/*
 * Checks plays, the plans that group them and the settings kept in a plan. Each test builds its
 * objects by hand and compares the JSON, the signals or the stored data with exact values. What
 * plays may do hangs on the global C::SPORT, so every test here runs inside a fixture that sets it
 * first and resets it at the end.
 */
#include "game/C.h"
#include "game/ClubTest.h"
#include "game/field/Field.h"
#include "game/field/FieldBall.h"
#include "game/strategy/StrategyCarac.h"

namespace {

// C::SPORT outlives a test, so without the reset in the destructor hasPlays would leak into
// whatever runs next in the same process.
struct StrategyTest : ClubTest {
    StrategyTest() { C::SPORT = { .hasPlays = true }; }
    ~StrategyTest() override { C::SPORT = {}; }
};

}

TEST_F(StrategyTest, APlayIsSentWithoutWhatTheServerKnows)
{
    const auto play = make<Strategy>();
    // A player's third and fourth numbers are a move relative to his start: 10 + 5 gives xf 15 and
    // 20 + 0 gives yf 20 below. The ball's last two are an end point and come back unchanged.
    play->me = { make<StrategyPlayer>(10, 20, 5, 0), make<StrategyPlayer>(1, 2, 0, 0, make<StrategyBall>(1, 2, 3, 4)) };
    play->opponent = { make<StrategyPlayer>(1, 1) };
    EXPECT_FALSE(play->toShortJSON().has("strategyId"));
    EXPECT_FALSE(play->toShortJSON().has("opponent"));
    // As long as neither strategyId nor offensive is set, a player's move is left out, here the 5,
    // while the ball keeps its end point.
    EXPECT_EQ(writeJson(play->toShortJSON()["me"]),
        R"([{"x0":10,"y0":20},{"x0":1,"y0":2,"ball":{"type":null,"x0":1,"y0":2,"xf":3,"yf":4}}])");
    play->strategyId = -3;
    play->offensive = true;
    EXPECT_EQ(play->toShortJSON()["strategyId"], Value(-3));
    EXPECT_EQ(writeJson(play->toShortJSON()["me"][0]), R"({"x0":10,"y0":20,"xf":15,"yf":20,"xf2":null,"yf2":null})");
}

TEST_F(StrategyTest, ABallBeyondTheEndLineIsKicked)
{
    Field field;
    const auto ball = make<FieldBall>(field);
    ball->x = C::FIELD_WIDTH();
    EXPECT_EQ(make<StrategyBall>(*ball)->type, "");
    // Standing exactly at the field's width is not enough for a kick; one unit of dx is.
    ball->dx = 1;
    EXPECT_EQ(make<StrategyBall>(*ball)->type, "kick");
}

TEST_F(StrategyTest, APlanHoldsAPlayOnce)
{
    const auto plan = make<StrategyGroup>();
    plan->groupId = 7;
    int changes = 0;
    plan->signalUpdated.listen(plan->life(), [&] { ++changes; });
    const auto play = make<Strategy>(), twin = make<Strategy>();
    play->strategyId = twin->strategyId = 3;
    // The twin shares id 3 with the play, so it does not enter the list and does not replace the
    // first object. It still gets the plan's groupId and group, and all three calls signal a
    // change.
    for (const auto& added : { play, play, twin })
        plan->addStrategy(added);
    EXPECT_EQ(plan->strategies, std::vector { play });
    EXPECT_EQ(changes, 3);
    EXPECT_EQ(twin->groupId, 7);
    EXPECT_EQ(twin->group.lock(), plan);
}

TEST_F(StrategyTest, ASettingKeepsToItsRange)
{
    const auto plan = make<StrategyGroup>();
    StrategyCarac distance(plan, "fieldGoalDistance");
    EXPECT_EQ(distance.value(), 35);
    // The values fit a scale of 50 rounded to whole numbers: 0.51 gives 25.5, stored as 26.
    for (const auto& [progress, value] : std::map<double, double> { { 0.5, 25 }, { 0.51, 26 }, { 1, 50 } }) {
        distance.setProgress(progress);
        EXPECT_EQ(plan->data["fieldGoalDistance"], Value(value)) << progress;
    }
    const auto caracs = plan->caracs();
    EXPECT_EQ(caracs.size(), 19u);
    // Two of the 19 entries are null, so code walking this list has to check each one.
    EXPECT_EQ(std::ranges::count(caracs, nullptr), 2);
}

TEST_F(StrategyTest, SubstitutionsHaveTheirPlaces)
{
    const auto plan = make<StrategyGroup>();
    StrategyCarac third(plan, "substitutions_2");
    EXPECT_EQ(third.subValues(), StrategyCarac::Sub());
    third.setSubValues({ "4", "13" });
    // The number in the name is an index from zero. Writing slot 2 fills slots 0 and 1 with a bare
    // colon, so that 4:13 keeps its place in the comma-separated text.
    EXPECT_TRUE(plan->data["substitutions"].text().starts_with(":,:,4:13"));
    EXPECT_EQ(third.subValues(), (StrategyCarac::Sub { "4", "13" }));
}
