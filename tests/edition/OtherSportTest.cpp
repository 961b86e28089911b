/*
 * Drives the strategy editor and the plan page by taps and keys against a small server kept in
 * memory, with C::SPORT cleared. The fixture answers /strategy from its own list of plays, so a
 * test can read there what the editor has stored. Replies arrive as simulated time advances, so
 * the tests advance the loop before they check a result.
 */
#include "StartTest.h"
#include "Worlds.h"
#include "game/C.h"
#include "game/CUI.h"
#include "game/field/Field.h"
#include "game/field/FieldPlayer.h"
#include "game/field/FieldTeam.h"
#include "game/field/VField.h"
#include "game/strategy/CStrategy.h"
#include "game/strategy/VPlayerStrategyItem.h"
#include "game/strategy/VStrategy.h"
#include "game/strategy/VStrategyEditor.h"
#include "game/team/Team.h"

namespace {

// A game of another sport, whose plays are drawn from the formation of their plan.
struct OtherMain : USCMain {
    using USCMain::USCMain;
    Ref<MiniGameUI> createUI() override { return cui = make<CUI>(*this); }
    Ref<CStrategy> createStrategy() override { return make<CStrategy>(*this); }
};

struct OtherSportTest : ShownStartTest {
    OtherSportTest()
    {
        // Eleven players start at x 20 and run to x 30, spread over y from 0 to 40 in steps of 4.
        Value ways = Value::list();
        for (int place = 0; place < 11; ++place)
            ways.push({ { "x0", 20 }, { "y0", 4 * place }, { "xf", 30 }, { "yf", 4 * place } });
        // The ids are 1 and 2: a play with id n sits at index n - 1, which the POST handler relies
        // on.
        for (const auto* type : { Strategy::TYPE_BASE, "" })
            plays.push({ { "strategyId", int(plays.size()) + 1 }, { "groupId", 1 }, { "type", type }, { "name", "Run" },
                { "offensive", true }, { "me", ways } });
        const server::Call calls[] {
            { "GET", "/strategy",
                [this](server::Session&, const Value&) {
                    return Value { { "groups", Value::list({ { { "groupId", 1 }, { "editable", true } } }) },
                        { "strategies", plays } };
                } },
            { "POST", "/strategy",
                [this](server::Session&, const Value& fields) {
                    Value play = fields["strategy"];
                    // A play without an id is new: with two plays stored it gets id 3, and the
                    // empty entry pushed here gives the assignment below a place at index 2. A
                    // play with an id overwrites its own entry.
                    if (!play["strategyId"]) {
                        play.set("strategyId", int(plays.size()) + 1);
                        plays.push({});
                    }
                    return plays.at(std::size_t(play["strategyId"].number()) - 1) = play;
                } },
        };
        host.add(calls);
        host.world = played("village");
    }
    // C::SPORT is static and outlives the fixture, so it is emptied for the test that follows.
    ~OtherSportTest() override { C::SPORT = {}; }
    Ref<MiniGame> create(const Ref<ExternalAPI>& hub) override
    {
        US::init();
        C::SPORT = {};
        return make<OtherMain>(hub);
    }
    void press(const char* text)
    {
        tap(window.stage(), main().lang.t(text));
        program.loop.advance(2s);
    }
    const Field& drawing() { return *main().cui->pageInFront<VStrategyEditor>()->field(); }

    Value plays = Value::list();
};

}

TEST_F(OtherSportTest, PlaysAreDrawnOneAfterTheOther)
{
    start();
    program.loop.advance(3s);
    const auto plans = main().cstrategy->getStrategies();
    program.loop.advance(1s);
    main().cui->showStrategyEditor(plans.value().front()->strategies.back());
    program.loop.advance(1s);
    press("strategy.type.defensive");
    auto& types = *first<SelectOf<std::string>>(window.stage());
    types.show({ "", "kick" });
    types.setSelectedIndex(0);
    types.right()->press();
    // The one failing save must leave the stored play offensive and the drawing at its start.
    host.cause({ .path = "/strategy", .times = 1, .code = "unknownError" });
    press("strategy.action.next");
    EXPECT_EQ(plays[1]["offensive"], Value(true));
    EXPECT_EQ(drawing().teams[0]->players[0]->x, 20);
    program.loop.enter([&] { window.pressKey({ .code = Key::ESCAPE }); }); // closes the message
    program.loop.advance(1s);

    // The first pass overwrites play 2, and the editor goes on at x 30, where that play ended. The
    // second stores the follow-up as play 3, without a type, and goes on at x 40.
    for (int next = 2; next < 4; ++next) {
        press("strategy.action.next");
        EXPECT_EQ(plays.size(), next);
        EXPECT_EQ(plays[std::size_t(next) - 1]["offensive"], Value(false));
        EXPECT_EQ(plays[std::size_t(next) - 1]["type"], next == 2 ? Value("kick") : Value(nullptr));
        EXPECT_EQ(drawing().teams[0]->players[0]->x, 10 * next + 10);
    }
    EXPECT_EQ(plays[2]["name"], Value("Run 2"));
}

TEST_F(OtherSportTest, TheSquadIsShownWhileNoPlanIsEnabled)
{
    start();
    program.loop.advance(3s);
    main().cui->showStrategies();
    program.loop.advance(2s);
    const auto& page = *main().cui->pageInFront<VStrategy>();
    const auto* const card = first<VPlayerStrategyItem>(*page.vfield());
    ASSERT_TRUE(card);
    // One card covers another if both have their origin at the same point of the stage; the card
    // itself is left out.
    const auto covers
        = [&](const VPlayerStrategyItem& other) { return &other != card && other.toStage({}) == card->toStage({}); };
    EXPECT_FALSE(first<VPlayerStrategyItem>(*page.vfield(), covers)) << "two players stand on one place";
    EXPECT_EQ(page.substitutes()->count(), main().team->players.size() - 11);
}
