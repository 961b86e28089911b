/*
 * Drives the hub's analytics and checks what its services pass on to an attribution extension, a
 * file or the page around the game. A test adds a service to the analytics of a fresh hub, makes
 * calls on the analytics and compares the whole text that the receiver gathered, so the order of
 * entries counts as much as their content. Where an answer or a delivery takes a turn of the
 * program's loop, the loop must run before the result is read.
 */
#include "Page.h"
#include "TestProgram.h"
#include "runtime/Numbers.h"
#include "runtime/System.h"
#include "server/host/Host.h"
#include "services/ExternalAPI.h"
#include "services/analytics/AnalyticsAPI.h"
#include "services/analytics/AnalyticsServiceAdjustIO.h"
#include "services/analytics/AnalyticsServiceKavrol.h"
#include "services/analytics/AttributionFile.h"
#include "web/AnalyticsServiceWeb.h"
#include "web/JSBridge.h"

#include <gtest/gtest.h>

using namespace web;

namespace {

// Notes what it is asked to send.
struct Attribution : AttributionExtension {
    void start(const Setup& setup) override { sent += setup.appToken + " " + setup.environment + ";"; }
    void addParameter(const std::string& name, const std::string& value) override { sent += name + "=" + value + ";"; }
    void sendEvent(const std::string& token) override
    {
        sent += token + ";";
        // Thrown after the token is noted, so the first test also shows that a failing extension
        // holds up neither its caller nor the next event: "new" fails and "video" still follows.
        throw std::runtime_error("no network");
    }
    void sendRevenue(const std::string& token, double amount, const std::string& currency) override
    {
        sent += token + " " + toText(amount) + " " + currency + ";";
    }
    std::string sent;
};

struct AnalyticsTest : testing::Test {
    TestProgram program;
    Ref<ExternalAPI> hub = make<ExternalAPI>(make<System>());
    AnalyticsAPI& analytics = *hub->analytics;
};

TEST_F(AnalyticsTest, AttributesTheEventsThatHaveAToken)
{
    const auto attribution = make<Attribution>();
    // A key is the event's two names joined by "_", so event("videos", "show") finds "videos_show"
    // and sends "video".
    analytics.addService(make<AnalyticsServiceAdjustIO>(attribution, "app",
        Value { { "install_install", "new" }, { "conversion_NAPU", "pays" }, { "revenue_payment", "money" },
            { "videos_show", "video" } }));
    analytics.launch(7.41);
    analytics.event("videos", "show");
    // "videos_show_auctions" has no token and must leave no trace.
    analytics.event("videos", "show_auctions");
    // One call sends two tokens: 499 cents go out as "money 4.99 EUR", then "pays" follows for
    // conversion_NAPU.
    analytics.revenue("payment", 499);
    EXPECT_EQ(attribution->sent, "app production;build=7.41;new;video;money 4.99 EUR;pays;");
}

TEST_F(AnalyticsTest, WritesEventsToAFileWithoutAnAttributionService)
{
    const File file = program.files.storage().file("events");
    analytics.addService(make<AnalyticsServiceAdjustIO>(
        make<AttributionFile>(file), "", Value { { "videos_show", "video" }, { "revenue_payment", "money" } }));
    analytics.login("us", "me", "device-7");
    analytics.event("videos", "show");
    analytics.revenue("payment", 499);
    EXPECT_EQ(file.readText(),
        R"({"event":"video","date":0,"serverId":"us","memberId":"me"})"
        "\n"
        R"({"event":"money","amount":4.99,"currency":"EUR","date":0,"serverId":"us","memberId":"me"})"
        "\n");
}

TEST_F(AnalyticsTest, AsksOnceWhereThePlayerCameFrom)
{
    const Scratch files;
    server::Host host { { files } };
    // Builds a new service each time, so an answer that comes without the host must stem from what
    // an earlier call left behind.
    const auto source = [&] {
        const auto service = make<AnalyticsServiceKavrol>("us.playstore", host.address());
        analytics.addService(service);
        const auto found = service->getKavrolSource();
        program.loop.runUntilIdle();
        return found.resolved() ? found.value() : found.failure().code();
    };
    // The page does not exist yet. This failure must not be remembered, or the next call could not
    // find the title.
    EXPECT_EQ(source(), "request.failed");
    files.file("pages/en/mobile/tracked.html").write("<html><title> a friend </title></html>");
    EXPECT_EQ(source(), "a friend");
    program.loop.advance(1s);
    host.goDown();
    EXPECT_EQ(source(), "a friend");
}

TEST_F(AnalyticsTest, TellsThePageAroundTheGame)
{
    const auto page = make<Page>();
    analytics.addService(make<AnalyticsServiceWeb>(make<JSBridge>(page)));
    analytics.click("play");
    analytics.revenue("payment", 499, { { "pack", "a" } }, false);
    analytics.time("ready", 1200);
    analytics.error("load", true);
    program.loop.advance(1ms);
    // Extra values are merged with the cents into one JSON text, a missing one becomes null, and
    // error() sends its flag before the name.
    EXPECT_EQ(page->heard(),
        R"(ex.analytics.event(["click","play",null]);)"
        R"(ex.analytics.event(["revenue","payment","{\"cents\":499,\"pack\":\"a\"}"]);)"
        R"(ex.analytics.time(["ready",1200]);ex.analytics.error([true,"load"]);)");
}

}
