/*
 * Checks when local notifications appear as banners or desktop messages, and how the player's
 * permission is asked for and kept. Time moves only by hand: start() builds new services on the
 * same system, so whatever outlives a start() was kept outside the hub. The tests send, cancel or
 * answer, move program.loop and look at the stage. A silent registration runs before each test,
 * which therefore begins with a player who has not been asked.
 */
#include "Tap.h"
#include "TestProgram.h"
#include "services/ExternalAPI.h"
#include "services/device/DeviceAPI.h"
#include "services/push/Banners.h"
#include "services/push/PushAPIAndroid.h"

#include <gtest/gtest.h>

using namespace services;

namespace {

struct PushTest : testing::Test {
    void SetUp() override
    {
        start();
        push().register_().silent();
        program.loop.advance(1h);
        EXPECT_TRUE(system->stage().children().empty()) << "asked a new player";
    }
    void TearDown() override { hub->dispose(); }
    // Starts the services, or starts them again as after a reboot.
    void start()
    {
        // The old hub goes first, or two sets of services would work on one system. In the reboot
        // test it is already disposed, so dispose() has to bear a second call.
        if (hub)
            hub->dispose();
        hub = make<ExternalAPI>(system);
        hub->push = make<PushAPIAndroid>(
            make<Banners>(hub->device, [] { return Banners::Question { "May we?", "Notifications", "Yes", "No" }; }));
    }
    PushAPI& push() { return *hub->push; }
    std::string outcome(const Promise<>& registration)
    {
        program.loop.runUntilIdle();
        return !registration.completed() ? "open" : registration.resolved() ? "allowed" : registration.failure().code();
    }
    void answer(const std::string& option)
    {
        // The first second lets the question appear, as tap() needs it on the stage; the other
        // lets the tap take effect.
        program.loop.advance(1s);
        tap(system->stage(), option);
        program.loop.advance(1s);
    }
    bool shows(const std::string& text) { return find(system->stage(), text) != nullptr; }

    TestProgram program { 1.8e12 };
    Ref<System> system = make<System>();
    Ref<ExternalAPI> hub;
};

}

TEST_F(PushTest, ShowsTheLatestOfEachWhenItsTimeComesAlsoAfterAReboot)
{
    start();
    const auto registration = push().register_();
    answer("Yes");
    EXPECT_EQ(outcome(registration), "allowed");
    push().sendLocalNotification(1, "Match", "Against the Foxes", 10s);
    push().sendLocalNotification(1, "Match", "Against the Owls", 20s);
    push().sendLocalNotification(2, "League", "It ends", 20s);
    push().sendLocalNotification(3, "Building", "It stands", 5s);
    push().sendLocalNotification(4, "Training", "It is over", 20s);
    push().cancelLocalNotification(2);
    program.loop.advance(1s);
    // One second has passed since sending. "Building" falls due at 5 s, while no services run.
    // They are back at 11 s, and the stage is checked at 19 s, just before the others are due at
    // 20 s.
    hub->dispose();
    program.loop.advance(10s);

    start();
    program.loop.advance(8s);
    EXPECT_TRUE(system->stage().children().empty());
    program.loop.advance(2s);
    // At 21 s the later text for id 1 has replaced the earlier one. "Training" was due at the same
    // moment but waits for its turn, and shows at 28 s.
    EXPECT_TRUE(shows("Match\nAgainst the Owls"));
    EXPECT_FALSE(shows("League\nIt ends") || shows("Training\nIt is over"));
    program.loop.advance(7s);
    EXPECT_TRUE(shows("Training\nIt is over"));
    program.loop.advance(8s);
    EXPECT_TRUE(system->stage().children().empty());
}

TEST_F(PushTest, DropsWhatIsNoLongerTrueWhenTheComputerWakesUp)
{
    // Besides cancelling, this call allows notifications, so no question has to be answered first.
    push().cancelAllLocalNotifications();
    for (const auto& [slept, isShown] : { std::pair<Millis, bool> { 1min, true }, { 8h, false } }) {
        push().sendLocalNotification(1, "Match", "Kickoff soon", 10s);
        // Moves the clock without running the loop, as sleep does. After 1 min the notice is about
        // 50 s late and still shows; after 8 h it is dropped.
        program.clock.moveTo(program.clock.elapsed() + slept);
        program.loop.advance(1s);
        EXPECT_EQ(shows("Match\nKickoff soon"), isShown) << slept.count();
        program.loop.advance(10s);
    }
}

TEST_F(PushTest, UsesDesktopNotificationsWhileThePlayerLooksElsewhere)
{
    struct Desktop : System {
        bool isInFront() const override { return isSeen; }
        bool notify(const std::string& title, const std::string& text) override
        {
            told += title + ": " + text + "\n";
            return takes;
        }
        bool isSeen = true;
        bool takes = true;
        std::string told;
    };
    const auto desktop = make<Desktop>();
    system = desktop;
    start();
    push().cancelAllLocalNotifications();
    const auto isInGame = [&] {
        push().sendLocalNotification(1, "Match", "Against the Foxes", 1s);
        program.loop.advance(2s);
        // Taking the text out empties told, so each call reports only its own notification.
        return std::exchange(desktop->told, "") + (shows("Match\nAgainst the Foxes") ? "in the game" : "");
    };
    desktop->isSeen = false;
    EXPECT_EQ(isInGame(), "Match: Against the Foxes\n");
    desktop->isSeen = true;
    EXPECT_EQ(isInGame(), "in the game");
    // The banner before has the same text and must be gone by now, or it would pass for the new
    // one. Next, notify() refuses, and a banner has to step in.
    program.loop.advance(8s);
    desktop->isSeen = desktop->takes = false;
    EXPECT_EQ(isInGame(), "Match: Against the Foxes\nin the game");
}

TEST_F(PushTest, AsksOnceAndKeepsARefusalUntilThePlayerUsesTheSwitch)
{
    start();
    // Both registrations share one question, so a single tap settles them.
    const auto first = push().register_(), second = push().register_();
    answer("No");
    EXPECT_EQ(outcome(first), "push.registration.rejected");
    EXPECT_EQ(outcome(second), "push.registration.rejected");
    start();
    EXPECT_EQ(outcome(push().register_()), "push.registration.rejected");
    push().sendLocalNotification(1, "Match", "Against the Foxes", 1s);
    program.loop.advance(2s);
    EXPECT_FALSE(shows("Match\nAgainst the Foxes"));

    push().cancelAllLocalNotifications();
    push().sendLocalNotification(1, "Match", "Against the Foxes", 1s);
    program.loop.advance(2s);
    EXPECT_TRUE(shows("Match\nAgainst the Foxes"));
}

TEST_F(PushTest, TheSwitchAlsoAnswersForANewPlayer)
{
    const auto registration = push().register_();
    EXPECT_EQ(outcome(registration), "open");
    push().cancelAllLocalNotifications();
    EXPECT_EQ(outcome(registration), "allowed");
}

TEST_F(PushTest, TellsThatTheDeviceCouldNotAsk)
{
    struct Broken : NotificationsExtension {
        Authorisation authorisation() const override { return Authorisation::Undecided; }
        Promise<> requestAuthorisation() override { return rejectedWith("device.failed"); }
    };
    EXPECT_EQ(outcome(make<PushAPIAndroid>(make<Broken>())->register_()), "push.registration.error");
}
