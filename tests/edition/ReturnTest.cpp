/*
 * Lets a manager leave the game in several ways and checks that his club is the same when he comes
 * back. The fixture starts a played world and names the club; comeBack() shuts the roots down,
 * starts them again and passes on the arguments of the call. A reboot, a sleeping window and a
 * changed device clock are tried as well. The server keeps its data throughout, so whatever the
 * game hasn't sent before it ends would be missing afterwards.
 */
#include "StartTest.h"
#include "Worlds.h"
#include "framework/MiniGameBoot.h"
#include "framework/MiniGameDisplay.h"
#include "game/CServer.h"
#include "game/CUI.h"
#include "game/building/CBuilding.h"
#include "game/match/CMatch.h"
#include "game/match/VMatchSummary.h"
#include "game/player/Player.h"
#include "game/player/PlayerCarac.h"
#include "game/strategy/CStrategy.h"
#include "game/team/CTeam.h"
#include "services/device/DeviceAPI.h"

namespace {

// A manager who leaves his club and comes back to it.
struct ReturnTest : ShownStartTest {
    ReturnTest()
    {
        host.world = played("village");
        start();
        program.loop.advance(2s);
        name("Bears");
    }
    CBuilding& grounds() { return *main().cbuilding; }
    void name(const std::string& chosen)
    {
        main().cserver->saveTeam(chosen, "us", 0);
        // The name is saved on the server first, and loading the team brings it into the game. The
        // dialogs are then closed, and a second is left for that to finish.
        main().cteam->loadTeam();
        program.loop.advance(1s);
        main().cui->hideAllDialogs();
        program.loop.advance(1s);
    }
    void comeBack(const std::vector<std::string>& arguments = {})
    {
        Roots::current().shutdown();
        program.loop.advance(1s);
        Roots::current().start();
        // The arguments arrive after the start, while the game is still loading, and have to be
        // kept until it is ready.
        windows.system->signalInvoked.dispatch(arguments);
        program.loop.advance(5s);
    }
    // Returns all that the manager would miss, as a text.
    std::string belongings()
    {
        const auto& team = *main().team;
        std::string all = team.toString() + " " + team.country + " " + toText(team.money()) + "$ "
            + toText(team.premium()) + " gems, " + toText(double(team.players.size())) + " players";
        for (const auto& building : grounds().buildings)
            all += "\n" + building->toString();
        return all;
    }
};

}

TEST_F(ReturnTest, FindsTheClubAsItWas)
{
    const auto left = belongings();
    comeBack();
    EXPECT_EQ(belongings(), left);
}

// The coins are there once, whether the server hears of their collection before the reboot or never.
TEST_F(ReturnTest, ARebootNeitherLosesNorDoublesACollection)
{
    for (const Millis before : { 0ms, 2010ms }) {
        const auto snack = grounds().getBuildingsPerType("snack").front();
        // Waits until the building can be collected by itself. If that time has passed already,
        // the difference is negative and becomes 0.
        program.loop.advance(Millis(std::max(snack->autoPickupTime() - program.clock.now(), 0.0)));
        const double money = main().team->money(), stock = std::floor(snack->stock());
        // With an empty stock, the test would pass without having collected anything.
        ASSERT_GE(stock, 1);
        grounds().delayedPickupBuilding(snack);
        // The game adds the coins at once, before the loop runs again.
        EXPECT_EQ(main().team->money(), money + stock);
        program.loop.advance(before);
        main().booter->reboot();
        program.loop.advance(5s);
        ASSERT_TRUE(main().loadCompleted);
        // The building is fetched anew, as the reboot has replaced it. With 500 coins and a stock
        // of 30, either 530 + 0 or 500 + 30 is right, so only the sum is compared. The 20 coins of
        // tolerance cover what is produced meanwhile.
        const double left = grounds().getBuildingsPerType("snack").front()->stock();
        EXPECT_NEAR(main().team->money() + left, money + stock, 20) << before.count();
    }
}

// Training points and the settings of a plan are sent some time after the last change.
TEST_F(ReturnTest, KeepsChangesThatWereNotSentYet)
{
    const std::function<void()> leaves[] {
        [this] {
            main().booter->reboot();
            program.loop.advance(5s);
        },
        [this] {
            main().external().device->signalDeactivated.dispatch();
            // No time is advanced between the signal and the shutdown, so the changes can't wait
            // for a timer to send them.
            program.loop.runUntilIdle();
            comeBack();
        },
    };
    double speed = 0.1;
    for (const auto& leave : leaves) {
        main().cserver->premiumTraining(10);
        main().cteam->loadTeam();
        main().cui->showStrategyAdvanced();
        program.loop.advance(2s);
        // Both are looked up at each call, because leaving the game replaces the team and the
        // plans.
        const auto skill = [this] { return main().team->players.front()->attackCaracs().front(); };
        const auto plan = [this] { return main().cstrategy->groups.front(); };
        const double trained = skill()->value() + 1;
        main().cteam->allocateTrainingPoint(skill());
        ASSERT_EQ(skill()->value(), trained);
        // The speed differs in each round, about 0.3 and then 0.5, so a value left from the first
        // round can't pass for that of the second.
        speed += 0.2;
        plan()->data.set("passSpeed", speed);
        leave();
        // The plans are loaded again, so the speed that is compared comes from the server.
        main().cstrategy->getStrategies();
        program.loop.advance(1s);
        EXPECT_EQ(skill()->value(), trained);
        EXPECT_EQ(plan()->data["passSpeed"].number(), speed);
    }
}

// Behind a minimised window, the game ends after a while, but not if that loses a play.
TEST_F(ReturnTest, FindsAnUnsavedPlayAfterALongTime)
{
    main().cstrategy->getStrategies();
    program.loop.advance(1s);
    main().cui->showStrategyEditor(main().cstrategy->groups.front()->strategies.front());
    main().display->exitTime = 1min;
    windows.system->signalDeactivated.dispatch();
    // 150 seconds are far more than the exit time of one minute, but the open editor keeps the
    // game running. Once the views are closed, another minute is enough to end it.
    program.loop.advance(150s);
    ASSERT_TRUE(Roots::current().running());
    main().cui->closeViews();
    program.loop.advance(1min);
    EXPECT_FALSE(Roots::current().running());
}

TEST_F(ReturnTest, CountsOnWhenTheClockOfTheDeviceIsSet)
{
    const auto next = main().cmatch->getNextMatch();
    program.loop.advance(1s);
    const Match& match = *next.value();
    for (const double change : { -C::DAY, 2 * C::HOUR }) {
        // The relative time is what is left until the match. A clock set back by a day changes
        // nothing: max(-1 day, 0) is 0. Set forward by 2 hours, it makes a match that is 3 hours
        // away come in 1 hour. The tolerance covers the minute that passes here.
        const double before = match.relativeTime();
        program.setClock(program.clock.now() + change);
        program.loop.advance(1min);
        // The server can't tell a clock that was set forward from a night's sleep, so the club's time goes on, too.
        EXPECT_NEAR(match.relativeTime(), before - std::max(change, 0.0), 2 * C::MINUTE) << change;
    }
}

TEST_F(ReturnTest, OpensTheMatchOfItsAddress)
{
    const auto arranged = main().cmatch->playMatch();
    program.loop.advance(1s);
    const auto match = arranged.value();
    Scope scope;
    bool ended = false;
    match->signalEnd.listen(scope, [&] { ended = true; });
    // The match is played to its end in steps of 10 seconds, since the address shall lead to its
    // summary.
    while (!ended)
        program.loop.advance(10s);
    const auto address = "game://match?matchId=" + std::to_string(match->matchId);
    // The dialog is asked for anew each time, as every return creates other views.
    const auto summary = [this] { return main().cui->peekDialog<VMatchSummary>(); };
    comeBack({ address });
    ASSERT_TRUE(summary());
    EXPECT_TRUE(summary()->visible());
    // No match has this id. The game has to load all the same, without a summary.
    comeBack({ "game://match?matchId=123456" });
    EXPECT_FALSE(summary());
    EXPECT_TRUE(main().loadCompleted);
    EXPECT_TRUE(logged("showError:")); // the manager has asked for this match
}
