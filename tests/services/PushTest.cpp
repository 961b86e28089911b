#include "Tap.h"
#include "TestProgram.h"
#include "services/ExternalAPI.h"
#include "services/device/DeviceAPI.h"
#include "services/push/PushAPIAndroid.h"

#include <gtest/gtest.h>

using namespace services;

namespace {

TEST(PushTest, ShowsTheLatestOfEachWhenItsTimeComesAlsoAfterAReboot)
{
    TestProgram program(1.8e12);
    const auto system = make<System>();
    const auto shows = [&](const std::string& text) { return find(system->stage(), text) != nullptr; };
    auto hub = make<ExternalAPI>(system);
    hub->push = make<PushAPIAndroid>();
    hub->push->sendLocalNotification(1, "Match", "Against the Foxes", 10s);
    hub->push->sendLocalNotification(1, "Match", "Against the Owls", 20s);
    hub->push->sendLocalNotification(2, "League", "It ends", 20s);
    hub->push->sendLocalNotification(3, "Building", "It stands", 5s);
    hub->push->cancelLocalNotification(2);
    program.loop.advance(1s);
    hub->dispose();
    program.loop.advance(10s);

    hub = make<ExternalAPI>(system);
    hub->push = make<PushAPIAndroid>();
    program.loop.advance(8s);
    EXPECT_TRUE(system->stage().children().empty());
    program.loop.advance(2s);
    EXPECT_TRUE(shows("Match\nAgainst the Owls"));
    EXPECT_FALSE(shows("League\nIt ends"));
    program.loop.advance(8s);
    EXPECT_TRUE(system->stage().children().empty());
}

}
