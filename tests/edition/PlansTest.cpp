/*
 * Checks that the club's plans stay consistent between the game and its server when replies are
 * late, lost, refused or overtaken by newer changes. The tests take the first plan of a started
 * game, change plays or settings through USCStrategy, advance simulated time and compare the
 * objects in memory with what a load brings. host.cause sets the troubles for later calls, so it
 * has to come before the call it should hit. The last three tests cover the choice of plans for a
 * situation and the way of a play to the field, back again and into the next play.
 */
#include "StartTest.h"
#include "edition/USCStrategy.h"
#include "game/C.h"
#include "game/CReload.h"
#include "game/CServer.h"
#include "game/field/Field.h"
#include "game/field/FieldBall.h"
#include "game/field/FieldPlayer.h"
#include "game/field/FieldTeam.h"
#include "game/team/CTeam.h"
#include "game/team/Team.h"
#include "runtime/Json.h"
#include "server/store/Store.h"

namespace {

// The club's game plans, in the game and on its server.
struct PlansTest : StartTest {
    void SetUp() override
    {
        // This can run again within a test after the roots are shut down; both Refs are then bound
        // to the new game.
        start();
        plans = static_cast<USCStrategy*>(static_cast<CMain&>(game()).cstrategy.get());
        plan = settled(plans->getStrategies()).front();
    }
    // Fits only promises that settle within one simulated second, since value() is read right
    // after it.
    template <class T> T settled(const Promise<T>& promise)
    {
        program.loop.advance(1s);
        return promise.value();
    }
    Ref<Strategy> play(const std::string& type) const
    {
        // The plan must hold a play of this type, as the search result is dereferenced directly;
        // if there are several, the first is returned.
        return *std::ranges::find(plan->strategies, type, [](const auto& each) { return each->type; });
    }

    Ref<USCStrategy> plans;
    Ref<StrategyGroup> plan;
};

}

TEST_F(PlansTest, FormationsAndStandardPlaysComeFromTheTables)
{
    std::string types;
    for (const auto& formation : plans->positions)
        types += formation->type;
    EXPECT_EQ(types, "A1A2A3D1S1");
    EXPECT_EQ(plans->postsPerBaseStrategy["A3"].size(), 12);
    EXPECT_EQ(plans->postsPerBaseStrategy["A3"].back(), "TE");
    EXPECT_EQ(plans->postsPerBaseStrategy["S1"], C::AUCTIONS_POSTS);
    EXPECT_EQ(USCStrategy::getOpponentStrategy("A3"), "D3");
    EXPECT_EQ(USCStrategy::getOpponentStrategy("S1"), "A1");

    const auto drawn = plans->createUSStrategy(plan, "D2");
    EXPECT_FALSE(drawn->offensive);
    EXPECT_EQ(drawn->name, "Pass defense Base");
    EXPECT_EQ(drawn->opponent.at(5)->x0, 42.6);
    EXPECT_EQ(std::ranges::count(plan->strategies, drawn), 0);

    const auto field = make<Field>();
    field->init();
    USCStrategy::setupField(*field, *drawn);
    EXPECT_EQ(field->teams[0]->players[8]->post, "CB"); // as in D1, as there is no formation D2
    EXPECT_EQ(field->teams[1]->players[8]->post, "WR");
    USCStrategy::setupField(*field, *plans->positions.front());
    EXPECT_EQ(field->teams[1]->players[8]->post, "CB"); // the formation A1 meets D1
}

TEST_F(PlansTest, PlaysStayTheSameObjectsWhenTheServerStoresThem)
{
    const auto first = play("A1"), second = play("A2");
    // A play that the server hasn't stored yet has a negative id.
    EXPECT_EQ(first->strategyId, -1);
    // The second call waits for the first, whose reply brings new ids.
    plans->enableStrategy(first, false);
    const auto switched = plans->enableStrategy(second, false);
    // Both are off before any time has passed: the switch shows at once and doesn't wait for the
    // server.
    EXPECT_FALSE(first->enabled || second->enabled);
    program.loop.advance(2s);
    EXPECT_TRUE(switched.resolved());
    EXPECT_GT(first->strategyId, 0);
    EXPECT_GT(second->strategyId, 0);
    // What is loaded goes into the existing plays, so Refs taken before the call are still members
    // of the plan.
    EXPECT_EQ(play("A1"), first);
    EXPECT_EQ(play("A2"), second);
    EXPECT_FALSE(first->enabled || second->enabled);
    EXPECT_EQ(plan->strategies.size(), 6);

    host.cause({ .path = "/strategy/enable", .times = 1, .code = "strategy.notFound" });
    plans->enableStrategy(first, true).silent();
    EXPECT_TRUE(first->enabled);
    program.loop.advance(1s);
    EXPECT_FALSE(first->enabled);
}

TEST_F(PlansTest, AllPlaysCanBeSwitchedOffAndOnAgainAtOnceOnASlowLine)
{
    const auto plays = plan->strategies;
    const auto areEnabled
        = [&] { return std::ranges::count(plays, true, [](const auto& each) { return each->enabled; }); };
    for (const auto* path : { "/strategy", "/strategy/enable" })
        host.cause({ .path = path, .late = 300ms });
    for (const bool enabled : { false, true }) {
        for (const auto& each : plays)
            plans->enableStrategy(each, enabled);
        // Ten steps of 50 ms cover 500 ms, longer than the 300 ms delay, so the state is sampled
        // before and after the first replies. A reply with older states must not show through.
        for (int i = 0; i < 10; ++i) {
            program.loop.advance(50ms);
            EXPECT_EQ(areEnabled(), enabled ? plays.size() : 0);
        }
    }
    program.loop.advance(10s);
    settled(plans->loadStrategies());
    EXPECT_EQ(areEnabled(), plays.size());
    EXPECT_FALSE(logged("showError:"));
}

// On a slow line, the manager closes the window soon after he has switched the plays.
TEST_F(PlansTest, TheProgramEndsOnlyWhenTheServerHasAllPlays)
{
    host.cause({ .late = 300ms });
    for (const auto& each : plan->strategies)
        plans->enableStrategy(each, false);
    // After 500 ms the first reply is in, but other calls are still waiting; finish() must not
    // complete before these are done too.
    program.loop.advance(500ms);
    const auto finished = game().server->finish();
    while (!finished.completed())
        program.loop.advance(10ms);
    host.endTroubles();
    // The game is started anew, so that the plays checked below come from the server and not from
    // memory.
    Roots::current().shutdown();
    SetUp();
    EXPECT_EQ(plan->strategies.size(), 6);
    EXPECT_TRUE(std::ranges::none_of(plan->strategies, [](const auto& each) { return each->enabled; }));
}

TEST_F(PlansTest, APlayIsStoredEvenIfThePlansCannotBeReloaded)
{
    const auto first = play("A1"), second = play("A2");
    host.cause({ .path = "/strategy", .times = 1 }); // the first answer is as usual
    // Troubles for one path are used up in turn: the first lets one call pass, and later calls
    // have their replies cut.
    host.cause({ .path = "/strategy", .reply = server::Trouble::Cut });
    const auto saved = plans->saveStrategy(first->clone());
    program.loop.advance(5s);
    const auto switched = plans->enableStrategy(second, false);
    program.loop.advance(5s);
    EXPECT_TRUE(saved.resolved() && switched.resolved());
    host.endTroubles();
    EXPECT_GT(first->strategyId, 0);
    EXPECT_GT(second->strategyId, 0);
    EXPECT_EQ(plan->strategies.size(), 6);
    EXPECT_TRUE(settled(plans->saveStrategy(first->clone())));
    EXPECT_FALSE(logged("showError:"));
}

TEST_F(PlansTest, ChangedSettingsOutliveWhatIsLoadedMeanwhile)
{
    const auto speed = [this] { return plan->data["passSpeed"].number(); };
    plan->data.set("passSpeed", 0.8);
    settled(plans->enableStrategy(play("A1"), false)); // the first change loads all plans
    EXPECT_EQ(speed(), 0.8);
    // This save carries 0.8. Its answer arrives after the change to 0.9 and must not set the value
    // back.
    const auto saved = plans->saveGroup(plan);
    plan->data.set("passSpeed", 0.9);
    settled(saved);
    EXPECT_EQ(speed(), 0.9);
    settled(plans->saveGroup(plan));
    settled(plans->loadStrategies());
    EXPECT_EQ(speed(), 0.9);
}

TEST_F(PlansTest, SettingsWhoseSavingFailsAreSavedWithTheNextOnes)
{
    host.cause({ .path = "/strategy/group", .times = 1, .code = "strategy.notFound" });
    // The first save is refused, so the second has to carry rythme as well as passSpeed.
    for (const auto* const setting : { "rythme", "passSpeed" }) {
        plan->data.set(setting, 0.8);
        plans->saveGroup(plan).silent();
    }
    program.loop.advance(5s);
    EXPECT_FALSE(plan->isChanged());
    settled(plans->loadStrategies());
    EXPECT_EQ(plan->data["rythme"], Value(0.8));
    EXPECT_EQ(plan->data["passSpeed"], Value(0.8));
}

// The game tells the manager afterwards that all he sees is up to date.
TEST_F(PlansTest, SettingsWhoseAnswersWereLostAreSentAgain)
{
    host.cause({ .path = "/strategy/group", .times = 2, .reply = server::Trouble::None });
    plan->data.set("rythme", 0.8);
    plans->saveGroup(plan).silent();
    program.loop.advance(2min);
    settled(plans->loadStrategies());
    program.loop.advance(1s);
    EXPECT_EQ(plan->data["rythme"], Value(0.8));
    EXPECT_FALSE(plan->isChanged());
}

TEST_F(PlansTest, SettingsThatTheServerNeverTakesAreSentAgainOnlyOnce)
{
    host.cause({ .path = "/strategy/group", .status = 500 });
    plan->data.set("rythme", 0.8);
    // A refused save may lead to a load, and a load to another save. Fewer than five loads in a
    // minute show that this doesn't go round in a circle.
    int loads = 0;
    auto& reload = *static_cast<CMain&>(game()).creload;
    reload.signalLoaded.listen(reload.life(), [&] { ++loads; });
    plans->saveGroup(plan).silent();
    program.loop.advance(1min);
    EXPECT_LT(loads, 5);
}

// The game refuses changes while it can't load what another lost answer has changed.
TEST_F(PlansTest, SettingsChangedWithoutAConnectionAreSentLater)
{
    host.cause({ .reply = server::Trouble::None });
    // This unrelated change loses its answer too, which puts the game into the state in which it
    // refuses changes.
    static_cast<CMain&>(game()).cteam->setMatchBonus(0.5).silent();
    program.loop.advance(1min);
    plan->data.set("rythme", 0.8);
    plans->saveGroup(plan).silent();
    program.loop.advance(1s);
    EXPECT_TRUE(plan->isChanged());
    // No second saveGroup follows: the pending setting has to be sent without one once the
    // connection is back.
    host.endTroubles();
    program.loop.advance(1min);
    EXPECT_FALSE(plan->isChanged());
    EXPECT_EQ(plan->data["rythme"], Value(0.8));
}

TEST_F(PlansTest, APlanWhoseSettingsWereRefusedCanBeDeleted)
{
    const auto second = plans->createStrategyGroup();
    second->name = "Blitz";
    plans->registerStrategyGroup(second);
    program.loop.advance(2s);
    host.cause({ .path = "/strategy/group", .times = 1, .code = "strategy.notFound" });
    // The refusal leaves settings to be sent again. If that happened after the deletion, the
    // server would miss the group, and the error checked below would be logged.
    for (const auto* const setting : { "rythme", "passSpeed" }) {
        second->data.set(setting, 0.8);
        plans->saveGroup(second).silent();
    }
    plans->deleteGroup(second);
    program.loop.advance(5s);
    EXPECT_EQ(plans->groups, std::vector { plan });
    EXPECT_FALSE(logged(game().lang.t("error.strategy.groupNotFound")));
}

TEST_F(PlansTest, OnlyUnsavedSettingsOutliveWhatAnotherDeviceHasChanged)
{
    const auto load = [this](double pace, double speed, double risk) {
        const Value data { { "rythme", pace }, { "passSpeed", speed }, { "passRisk", risk } };
        plan->fromJSON(Value::record({ { "data", data } }), {});
    };
    load(0, 0, 0);
    plan->data.set("rythme", 1);
    plan->data.set("passSpeed", 1);
    // The reply still has 0 for rythme and brings 0.5 for the others. The two local changes to 1
    // win, while passRisk, which was not touched here, takes 0.5.
    load(0, 0.5, 0.5);
    EXPECT_EQ(plan->data, Value({ { "rythme", 1 }, { "passSpeed", 1 }, { "passRisk", 0.5 } }));
    EXPECT_TRUE(plan->isChanged());
}

TEST_F(PlansTest, ACopyIsSavedBesideThePlay)
{
    const auto copy = settled(plans->saveStrategy(plans->createCopy(play("A3"))));
    EXPECT_GT(copy->strategyId, 0);
    EXPECT_EQ(copy->name, "Running 2");
    EXPECT_EQ(plans->createCopy(copy)->name, "Running 3");
    settled(plans->loadStrategies());
    EXPECT_EQ(plans->groups, std::vector { plan });
    // After loading, the copy is still the same object and is in the plan once: six plays and this
    // one make seven.
    EXPECT_EQ(std::ranges::count(plan->strategies, copy), 1);
    EXPECT_EQ(plan->strategies.size(), 7);
}

TEST_F(PlansTest, APlayOfTheSameNameTakesNobodysPlace)
{
    const auto offered = play("A3"), drawn = plans->createCopy(offered);
    // With equal names, the ids have to tell the plays apart. If the name decided, the stored play
    // would take the place of the offered one, and six plays would remain instead of seven.
    drawn->name = offered->name;
    settled(plans->saveStrategy(drawn));
    settled(plans->loadStrategies());
    EXPECT_LT(offered->strategyId, 0);
    EXPECT_EQ(plan->strategies.size(), 7);
}

TEST_F(PlansTest, OneGamePlanStaysAndOneIsEnabled)
{
    // The only plan can't be deleted; the promise is rejected before any time has passed.
    EXPECT_TRUE(plans->deleteGroup(plan).rejected());
    const auto second = plans->createStrategyGroup();
    second->name = "Blitz";
    const auto registered = plans->registerStrategyGroup(second);
    // A plan that is only half saved looks like a leftover when the plans are loaded.
    program.loop.advance(100ms);
    plans->loadStrategies();
    program.loop.advance(2s);
    ASSERT_TRUE(registered.resolved());
    EXPECT_EQ(settled(plans->getStrategies()), (std::vector { plan, second }));
    EXPECT_EQ(second->strategies.size(), 6);
    EXPECT_EQ(plans->getEnabledFormation(), plan);

    // Deleting the enabled plan enables the one that remains.
    plans->deleteGroup(plan);
    program.loop.advance(1s);
    EXPECT_EQ(settled(plans->getStrategies()), std::vector { second });
    EXPECT_TRUE(second->enabled);
}

TEST_F(PlansTest, DeletingAPlanKeepsThePlanThatAnotherDeviceHasEnabled)
{
    std::vector<Ref<StrategyGroup>> made;
    for (const auto* const name : { "Blitz", "Lead" }) {
        made.push_back(plans->createStrategyGroup());
        made.back()->name = name;
        plans->registerStrategyGroup(made.back());
        program.loop.advance(2s);
    }
    // The call goes to the server past the game, which therefore still takes its first plan for
    // the enabled one. When that is deleted, the game must not enable Blitz, the next in its list,
    // over Lead, which is made[1].
    host.callAs(static_cast<CMain&>(game()).memberId(), "POST /strategy/group/enable",
        { { "groupId", made[1]->groupId }, { "enabled", true } });
    plans->deleteGroup(plan);
    program.loop.advance(2s);
    settled(plans->loadStrategies());
    EXPECT_EQ(plans->getEnabledFormation(), made[1]);
}

// Another device saves a plan first, and then its plays.
TEST_F(PlansTest, APlanThatAnotherDeviceIsSavingStays)
{
    const auto made = plans->createStrategyGroup();
    made->name = "Blitz";
    // This device couldn't save it, so the manager makes it on the other one.
    host.cause({ .path = "/strategy/group", .times = 2, .reply = server::Trouble::None });
    plans->registerStrategyGroup(made);
    program.loop.advance(9s);
    const auto save = [&](const char* call, const char* field, const Model& model) {
        return host.callAs(game().memberId(), call, { { field, writeJson(model.toJSON()) } });
    };
    const Value kept = save("POST /strategy/group", "group", *made);
    program.loop.advance(5s); // the plans are loaded again after the lost answer
    const auto first = made->strategies.front();
    first->groupId = toInt(kept["groupId"].number());
    save("POST /strategy", "strategy", *first);
    // The plan has no stored play when the game loads it after the lost answer, and one of six
    // now; it has to stay in both cases.
    EXPECT_EQ(settled(plans->loadStrategies()).size(), 2);
}

// The manager doesn't wait for the answer, leaves the page, and makes the plan again.
TEST_F(PlansTest, APlanStaysThoughTheAnswerForAnotherIsLost)
{
    host.cause({ .path = "/strategy/group", .times = 2, .reply = server::Trouble::None });
    plans->registerStrategyGroup(plans->createStrategyGroup());
    program.loop.advance(3s);
    const auto second = plans->createStrategyGroup();
    plans->registerStrategyGroup(second);
    program.loop.advance(20s);
    EXPECT_EQ(settled(plans->loadStrategies()), (std::vector { plan, second }));
}

// On a slow line, the manager leaves the page, and finds the plan there before its plays are stored.
TEST_F(PlansTest, PlaysCanBeSwitchedAndDeletedWhileTheirPlanIsBeingSaved)
{
    for (const auto* path : { "/strategy", "/strategy/group" })
        host.cause({ .path = path, .late = 2s });
    const auto made = plans->createStrategyGroup();
    plans->registerStrategyGroup(made);
    // After 3 s the plan's own reply is in, as it takes 2 s, while its plays are still on their
    // way.
    program.loop.advance(3s);
    ASSERT_EQ(plans->groups.size(), 2);
    const auto off = made->strategies[0], gone = made->strategies[1];
    plans->enableStrategy(off, false);
    plans->deleteStrategy(gone);
    // Replies for the plays come in during these 30 s and may carry states from before the switch,
    // so each second is checked, not just the end.
    for (int second = 0; second < 30; ++second) {
        program.loop.advance(1s);
        EXPECT_FALSE(off->enabled);
    }
    settled(plans->loadStrategies());
    EXPECT_FALSE(off->enabled);
    EXPECT_EQ(made->strategies.size(), 5);
    EXPECT_FALSE(logged("showError:"));
}

// Its new id came after the deletion, and the play came back.
TEST_F(PlansTest, AStandardPlayStaysDeletedThoughItWasJustSwitched)
{
    host.cause({ .path = "/strategy/enable", .late = 2s });
    const auto first = play("A1");
    plans->enableStrategy(first, false);
    program.loop.advance(1s);
    plans->deleteStrategy(first);
    program.loop.advance(5s);
    settled(plans->loadStrategies());
    EXPECT_EQ(plan->strategies.size(), 5);
}

// The game loads its plans now and then while the manager works on them.
TEST_F(PlansTest, APlayStaysAsItIsSwitchedWhilePlansLoad)
{
    const auto first = play("A1");
    settled(plans->enableStrategy(first, false));
    const auto loading = plans->loadStrategies();
    // The load is under way and its answer may still say that the play is off, so the newer switch
    // has to win.
    plans->enableStrategy(first, true);
    settled(loading);
    EXPECT_TRUE(first->enabled);
}

TEST_F(PlansTest, AReplyWithoutPlaysCostsNoPlan)
{
    const auto second = plans->createStrategyGroup();
    settled(plans->registerStrategyGroup(second));
    const std::string id = std::to_string(static_cast<CMain&>(game()).team->teamId);
    Value club = host.store().load("club", id);
    club.at("plans").set("strategies", Value::list());
    host.store().save("club", id, club);
    // Two loads are needed: if the first took the plans for leftovers and deleted them, the second
    // would show it.
    settled(plans->loadStrategies());
    EXPECT_EQ(settled(plans->loadStrategies()).size(), 2);
}

TEST_F(PlansTest, ThePlanMadeForTheMomentComesFirst)
{
    const auto add = [this](const char* name, const Value& data) {
        const auto group = plans->createStrategyGroup();
        group->name = name;
        for (const auto& [setting, value] : data.entries())
            group->data.set(setting, value);
        plans->groups.push_back(group);
    };
    add("Lead", { { "winning", 1 } });
    add("Third and long", { { "phase", 3 }, { "objectiveDistance", 10 } });
    const auto order = [this](const USCStrategy::Situation& situation) {
        std::string names;
        for (const auto& group : plans->getNextStrategies(situation)) {
            names += group->name + ",";
            for (const auto& each : group->strategies)
                EXPECT_TRUE(each->offensive);
        }
        return names;
    };
    // The leading 1 matches the winning setting of Lead. In the next situation it is 0, while 3
    // and 10 match the phase and objectiveDistance of the other plan, and Lead falls behind even
    // the plan without settings.
    EXPECT_EQ(order({ 1, 2, 1, 10, 40 }), "Lead,Third and long,default,");
    EXPECT_EQ(order({ 0, 2, 3, 10, 40 }), "Third and long,default,Lead,");
    // Without such settings, the plan scores 0.7 taken five times, about 0.168.
    EXPECT_NEAR(USCStrategy::nextStrategyScore(*plan, { 1, 2, 1, 0, 40 }), std::pow(0.7, 5), 1e-9);
    // A plan without an enabled play is left out of the order, so default is missing below.
    for (const auto& each : plan->strategies)
        each->enabled = false;
    EXPECT_EQ(order({ 0, 2, 3, 10, 40 }), "Third and long,Lead,");
}

TEST_F(PlansTest, ADrawnPlayGoesToTheFieldAndBack)
{
    const auto attack = play("A2");
    attack->me[5]->ball = make<StrategyBall>(42.6, 26, 48, 3);
    Field field;
    field.init();
    field.fromStrategy(attack);
    EXPECT_EQ(field.mode, Field::MODE_STRATEGY_OFFENSIVE);
    const auto& home = field.teams[0]->players;
    EXPECT_EQ(home[5]->post, "QB");
    EXPECT_EQ(field.teams[1]->players[0]->post, "DL");
    EXPECT_EQ(home[6]->xf(), 68);
    EXPECT_FALSE(home[6]->arrow2());
    ASSERT_EQ(field.balls.size(), 1);
    EXPECT_EQ(field.balls[0]->player, home[5].get());
    EXPECT_EQ(field.balls[0]->xf(), 48);

    // Only the length of the way is changed: 48 + 12 gives 60 as the new xf, where 48 + 20 gave
    // 68.
    home[6]->dx = 12;
    const auto copy = attack->clone();
    copy->fromField(field);
    EXPECT_EQ(copy->me[6]->xf, 60);
    EXPECT_EQ(copy->me[5]->ball->yf, 3);
    // With an argument, clone writes into that play, so attack stays the same object while it
    // takes over the changed way.
    copy->clone(attack);
    EXPECT_EQ(attack->me[6]->xf, 60);
    EXPECT_EQ(attack->opponent.size(), 11);
}

TEST_F(PlansTest, TheNextPlayStartsWhereThisPlayEnds)
{
    const auto drawn = play("A2");
    const auto next = plans->createNext(drawn);
    EXPECT_EQ(next->name, "Passing 2");
    EXPECT_EQ(next->me[6]->x0, 68);
    // The way of 20 is repeated from the new start: 48 to 68 becomes 68 to 88.
    EXPECT_EQ(next->me[6]->xf, 88);
    // The first player stays where he was: his next way starts and ends at his old x0.
    EXPECT_EQ(next->me[0]->x0, drawn->me[0]->x0);
    EXPECT_EQ(next->me[0]->xf, drawn->me[0]->x0);
}
