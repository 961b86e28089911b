#include "TestProgram.h"
#include "core/Promises.h"
#include "services/ExternalAPI.h"
#include "services/device/DeviceAPI.h"
#include "services/rating/RatingAPI.h"

#include <gtest/gtest.h>

using namespace services;

namespace {

// Chooses what the test tells it to.
struct Chooser : DeviceWindows {
    Promise<AlertOption> select(Question, std::vector<AlertOption> options) override
    {
        return resolvedWith(options.at(choice));
    }
    Promise<std::vector<std::string>> prompt(Question, std::vector<PromptField>, std::string, std::string) override
    {
        return endless<std::vector<std::string>>();
    }
    Promise<> banner(std::string, std::optional<Millis>) override { return endless(); }
    std::size_t choice = 0;
};

TEST(RatingTest, AsksAgainAfterThreeDaysAndThreeTimesAtMost)
{
    constexpr double TODAY = 1.8e12;
    for (const std::size_t last : { 0, 1, 2 }) {
        TestProgram program(TODAY);
        const auto hub = make<ExternalAPI>(make<System>());
        const auto chooser = make<Chooser>();
        hub->device->setWindows(chooser);
        hub->rating = make<RatingAPI>();
        const auto ask = [&](std::size_t choice) {
            EXPECT_TRUE(hub->rating->canRate());
            chooser->choice = choice;
            const auto answer = hub->rating->show({ "title", "message", "Yes", "Later", "No" });
            program.loop.settle();
            EXPECT_FALSE(hub->rating->canRate());
            program.clock.moveTo(program.clock.elapsed() + 72h);
            EXPECT_FALSE(hub->rating->canRate());
            program.clock.moveTo(program.clock.elapsed() + 1s);
            return answer.value();
        };
        EXPECT_EQ(ask(1), "later");
        EXPECT_EQ(ask(1), "later");
        EXPECT_EQ(ask(last), std::vector<std::string>({ "rate", "later", "never" })[last]);
        EXPECT_FALSE(hub->rating->canRate());
    }
}

}
