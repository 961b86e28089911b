/*
 * Checks how a player is asked for a rating: through the store's own dialog, or through the game's
 * dialog that leads to the store, and how often. Store and Extension write down what they are
 * told, so that a test can compare one string, which also fixes the order of the calls. The tests
 * put the rating service into a hub and move the clock by hand.
 */
#include "Tap.h"
#include "TestProgram.h"
#include "core/Promises.h"
#include "services/ExternalAPI.h"
#include "services/device/DeviceAPIPlayStore.h"
#include "services/rating/RatingAPIPlayStore.h"

#include <gtest/gtest.h>

using namespace services;

namespace {

struct Store : System {
    bool openAddress(const std::string& address) override
    {
        opened += address;
        return true;
    }
    std::string opened;
};

// The store's own dialog for ratings, on a phone.
struct Extension : RatingExtension {
    bool isSupported() const override { return true; }
    void setUp(const std::string& appId, const std::string& platform) override { told += appId + " " + platform + ";"; }
    void launched() override { told += "launched;"; }
    bool canReview() const override { return reviews; }
    void requestReview() override { told += "review;"; }
    Promise<std::string> ask(const RatingAPI::Texts& texts) override
    {
        told += texts.title + ";";
        return resolvedWith(std::string(RatingAPI::CHOICE_NEVER));
    }
    std::string told;
    bool reviews = true;
};

TEST(RatingTest, AsksInTheStoresOwnWay)
{
    TestProgram program(1.8e12);
    const auto system = make<Store>();
    const auto extension = make<Extension>();
    // The first pass has a review dialog, the second has not. requestReview() returns nothing, and
    // the answer expected with it is "later"; in the second pass the answer comes from ask().
    for (const std::string answer : { "later", "never" }) {
        const auto hub = make<ExternalAPI>(system);
        hub->rating = make<RatingAPIPlayStore>(extension, system, "air.a.game");
        const auto given = hub->rating->show({ .title = "Rate" });
        program.loop.advance(1s);
        EXPECT_EQ(given.value(), answer);
        extension->reviews = false;
        system->signalInvoked.dispatch({});
        // Without this, the first hub could still hear signalInvoked in the second pass and add
        // another "launched;".
        hub->dispose();
    }
    // The app id and platform stand here once, though each pass makes its own RatingAPIPlayStore
    // on the same extension and system.
    EXPECT_EQ(extension->told, "air.a.game Android;review;launched;Rate;launched;");
}

TEST(RatingTest, LeadsToTheStoreIfItHasNoDialogOfItsOwn)
{
    TestProgram program(1.8e12);
    const auto system = make<Store>();
    const auto hub = make<ExternalAPI>(system);
    hub->device = make<DeviceAPIPlayStore>(system, "air.a.game");
    hub->rating = make<RatingAPIPlayStore>(make<RatingExtension>(), system, "air.a.game");
    hub->rating->show({ .rate = "Yes", .later = "Later", .never = "No" });
    program.loop.advance(1s);
    tap(system->stage(), "Yes");
    program.loop.advance(1s);
    EXPECT_TRUE(system->opened.ends_with("?id=air.a.game"));
    EXPECT_FALSE(hub->rating->canRate());
}

TEST(RatingTest, AsksAgainAfterThreeDaysAndThreeTimesAtMost)
{
    constexpr double TODAY = 1.8e12;
    constexpr auto BACK = "the back key";
    using Choice = std::pair<std::string, std::string>;
    for (const auto& [last, answer] :
        { Choice("Yes", "rate"), Choice("Later", "later"), Choice("No", "never"), Choice(BACK, "later") }) {
        // Each last answer is tried from the beginning, since earlier questions count towards the
        // three.
        TestProgram program(TODAY);
        const auto system = make<System>();
        const auto hub = make<ExternalAPI>(system);
        hub->rating = make<RatingAPI>();
        const auto ask = [&](const std::string& choice) {
            EXPECT_TRUE(hub->rating->canRate());
            const auto given = hub->rating->show({ "title", "message", "Yes", "Later", "No" });
            program.loop.advance(1s);
            if (choice == BACK) {
                KeyEvent back(system->stage(), { Key::BACK });
                system->stage().signalKeyDown.dispatch(back);
            } else {
                tap(system->stage(), choice);
            }
            program.loop.advance(1s);
            EXPECT_FALSE(hub->rating->canRate());
            // The answer is one second old here, so this stops 72 h after the tap, and the next
            // step goes a second further. canRate() has to change between the two.
            program.clock.moveTo(program.clock.elapsed() + 72h - 1s);
            EXPECT_FALSE(hub->rating->canRate());
            program.clock.moveTo(program.clock.elapsed() + 1s);
            return given.value();
        };
        EXPECT_EQ(ask("Later"), "later");
        // An answer whose time lies in the future must not block the question. Afterwards the
        // clock returns to where it was, so that the three days are still over.
        program.clock.moveTo(program.clock.elapsed() - 1000h);
        EXPECT_TRUE(hub->rating->canRate()) << "the clock was ahead then";
        program.clock.moveTo(program.clock.elapsed() + 1000h);
        EXPECT_EQ(ask("Later"), "later");
        EXPECT_EQ(ask(last), answer);
        // ask() has already moved past the 72 h, so only the count or a final answer can refuse
        // here.
        EXPECT_FALSE(hub->rating->canRate());
    }
}

}
