#include "Tap.h"
#include "TestProgram.h"
#include "core/Promises.h"
#include "services/ExternalAPI.h"
#include "services/device/DeviceAPI.h"
#include "services/rating/RatingAPI.h"

#include <gtest/gtest.h>

using namespace services;

namespace {

TEST(RatingTest, AsksAgainAfterThreeDaysAndThreeTimesAtMost)
{
    constexpr double TODAY = 1.8e12;
    using Choice = std::pair<std::string, std::string>;
    for (const auto& [last, answer] : { Choice("Yes", "rate"), Choice("Later", "later"), Choice("No", "never") }) {
        TestProgram program(TODAY);
        const auto system = make<System>();
        const auto hub = make<ExternalAPI>(system);
        hub->rating = make<RatingAPI>();
        const auto ask = [&](const std::string& choice) {
            EXPECT_TRUE(hub->rating->canRate());
            const auto given = hub->rating->show({ "title", "message", "Yes", "Later", "No" });
            program.loop.advance(1s);
            tap(system->stage(), choice);
            program.loop.advance(1s);
            EXPECT_FALSE(hub->rating->canRate());
            program.clock.moveTo(program.clock.elapsed() + 72h - 1s);
            EXPECT_FALSE(hub->rating->canRate());
            program.clock.moveTo(program.clock.elapsed() + 1s);
            return given.value();
        };
        EXPECT_EQ(ask("Later"), "later");
        EXPECT_EQ(ask("Later"), "later");
        EXPECT_EQ(ask(last), answer);
        EXPECT_FALSE(hub->rating->canRate());
    }
}

}
