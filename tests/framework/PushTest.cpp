/*
 * Schedules local notifications on a fake device and checks which ones are pending after sending,
 * cancelling, refusal and a reset of the member. The device answers the request for permission
 * when a test settles its registration, so a test can act while the question is still open. Texts
 * come from the game's language table, and a notification's id is the position of its type in the
 * list of types. The last test checks which remote tokens are passed on to the server.
 */
#include "TestGame.h"
#include "framework/Member.h"
#include "framework/MiniGameMember.h"
#include "framework/MiniGamePush.h"
#include "services/push/PushAPI.h"

namespace {

// Keeps the notifications in a map by id, so a later one with the same id replaces the earlier
// one, and each is written as a text with its delay in milliseconds.
struct Device : PushAPI {
    Promise<> register_() override { return registration.promise(); }
    void sendLocalNotification(int id, const std::string& title, const std::string& text, Millis delay) override
    {
        pending[id] = title + ": " + text + " in " + std::to_string(int(delay.count()));
    }
    void cancelLocalNotification(int id) override { pending.erase(id); }
    void cancelAllLocalNotifications() override { pending.clear(); }
    std::string token() const override { return known; }
    Promise<std::string> registerRemote() override { return resolvedWith(given); }

    // Stays open until a test resolves or rejects it, like a player who has not answered yet.
    Deferred<> registration;
    std::map<int, std::string> pending;
    std::string known; // the last token so far
    std::string given;
};

struct PushTest : GameTest {
    PushTest()
    {
        start();
        game().external().push = device;
        // "match" has a title and a description of its own. "other" has neither, so it gets the
        // general title and no text, as in "Club:  in 0".
        game().lang.change("en",
            { { "push.title", "Club" }, { "push.match.title", "Kick-off" },
                { "push.match.description", "Against {team}" } });
        push().types = { "other", "match" };
    }
    MiniGamePush& push() { return *game().push; }
    // Runs the loop until nothing is left to do, so that the result can be checked in the same
    // expression. A promise that still waits for the device comes back incomplete.
    template <class T> T finish(T promise)
    {
        program.loop.runUntilIdle();
        return promise;
    }

    Ref<Device> device = make<Device>();
};

}

TEST_F(PushTest, ShowsTheLatestOfEachTypeOnceTheDeviceAllowsIt)
{
    const auto first = finish(push().send("match", 500ms, Value::record({ { "team", "Foxes" } })));
    EXPECT_FALSE(first.completed());
    device->registration.resolve();
    finish(push().send("match", 700ms, Value::record({ { "team", "Owls" } })));
    finish(push().send("other"));
    finish(push().send("unknown"));
    // "other" is first in the list of types and gets id 0, "match" gets id 1. The later match
    // replaced the earlier one, and the unknown type added nothing.
    const std::map<int, std::string> pending { { 0, "Club:  in 0" }, { 1, "Kick-off: Against Owls in 700" } };
    EXPECT_EQ(device->pending, pending);
    push().cancel("other");
    EXPECT_EQ(device->pending.size(), 1);
}

TEST_F(PushTest, ANotificationCancelledWhileThePlayerIsAskedNeverShows)
{
    // Withdraws the notification in two ways, by its type and by switching all off. The loop does
    // not run between sending and withdrawing, so nothing has been scheduled yet.
    for (const bool isOne : { true, false }) {
        push().send("match");
        if (isOne)
            push().cancel("match");
        else
            push().setEnabled(false);
        device->registration.resolve();
        // The promise is already resolved and merely serves to run the loop.
        finish(resolvedWith());
        EXPECT_TRUE(device->pending.empty());
    }
}

TEST_F(PushTest, ANewManagerHearsNothingOfTheFormerOnesClub)
{
    device->registration.resolve();
    finish(push().send("match", 500ms));
    ASSERT_FALSE(device->pending.empty());
    game().member->reset();
    // There is no loop time in between, so the reset itself must have cancelled them.
    EXPECT_TRUE(device->pending.empty());
}

TEST_F(PushTest, ThePlayerSwitchesThemOff)
{
    device->registration.resolve();
    finish(push().send("match"));
    push().setEnabled(false);
    EXPECT_TRUE(device->pending.empty());
    EXPECT_EQ(finish(push().send("match")).failure().code(), "push.disabled");
    // The choice is kept in the member's data.
    EXPECT_EQ(game().member->me->data["pushDisabled"], Value(true));
    push().setEnabled(true);
    EXPECT_TRUE(finish(push().send("match")).resolved());
}

TEST_F(PushTest, ASendAfterARefusalAsksTheDeviceAgain)
{
    device->registration.reject("push.registration.rejected");
    // The device's own code comes through unchanged, and the refusal does not hold for the next
    // send.
    EXPECT_EQ(finish(push().send("match")).failure().code(), "push.registration.rejected");
    EXPECT_TRUE(finish(push().send("match")).resolved());
}

TEST_F(PushTest, RemindsOfTheGameByTheTimeInATypesName)
{
    device->registration.resolve();
    game().lang.change("en",
        { { "push.back_r3d.description", "Three days" }, { "push.r2h.description", "Two hours" },
            { "push.r0m.description", "Never" } });
    // The end of a name gives the time: r3d is 3 * 24 * 3600 * 1000 = 259200000 ms, and r2h is
    // 7200000 ms. A time of zero schedules nothing, nor does r5m, which has no description.
    push().types = { "back_r3d", "r2h", "r0m", "r5m" };
    // The comma runs start() first and then hands finish() a resolved promise to wait for.
    finish((push().start(), resolvedWith()));
    const std::map<int, std::string> pending { { 0, ": Three days in 259200000" }, { 1, ": Two hours in 7200000" } };
    EXPECT_EQ(device->pending, pending);
}

TEST_F(PushTest, SendsANewTokenToTheServer)
{
    // What the device knew before, what it gets now, and what the server should have been told. An
    // unchanged token, as from "old" to "old", is not sent again.
    struct Case {
        const char* known;
        const char* given;
        const char* told;
    };
    for (const Case& each :
        { Case { "", "", "" }, { "old", "old", "" }, { "", "TESTING_TOKEN", "" }, { "old", "new", "new" } }) {
        Roots::current().reboot();
        program.loop.advance(1s);
        std::string told;
        const server::Call calls[] { { "POST", "/pushToken", [&told](server::Session&, const Value& fields) {
                                          told = fields["pushToken"].text();
                                          EXPECT_FALSE(fields["deviceId"].text().empty());
                                          return Value(nullptr);
                                      } } };
        host.add(calls);
        // A new device for each case, as the former one's registration has already been settled.
        device = make<Device>();
        device->known = each.known;
        device->given = each.given;
        game().external().push = device;
        push().types = { "match" };
        device->registration.resolve();
        finish(push().send("match"));
        program.loop.advance(1s);
        EXPECT_EQ(told, each.told);
    }
}
