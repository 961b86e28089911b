/*
 * Checks how the web services set themselves up from the parameters of the page around the game
 * and from a configuration. start() passes both to a new ExternalAPIWeb; the tests then read what
 * the page heard, which callbacks it was given and what the hub offers. The last test loads the
 * configuration from a server::Host.
 */
#include "Page.h"
#include "TestProgram.h"
#include "server/host/Host.h"
#include "services/config/ConfigAPI.h"
#include "services/device/DeviceAPI.h"
#include "services/facebook/FacebookAPI.h"
#include "services/network/NetworkAPI.h"
#include "services/payment/PaymentAPI.h"
#include "web/ExternalAPIWeb.h"

#include <gtest/gtest.h>

using namespace web;

namespace {

struct WebHubTest : testing::Test {
    Ref<ExternalAPIWeb> start(Value parameters, Value config = Value::record())
    {
        // The parameters must be in place before the hub is made, since it gets them through the
        // page.
        page->given = std::move(parameters);
        return make<ExternalAPIWeb>(
            make<System>(), page, ExternalAPIWeb::Start { .settings = make<Settings>(), .config = std::move(config) });
    }

    TestProgram program;
    Ref<Page> page = make<Page>();
};

TEST_F(WebHubTest, TalksToThePageAroundIt)
{
    const auto hub = start({ { "embedded", "true" }, { "inFacebook", "true" }, { "appId", "5" },
                               { "mainUrl", "https://a.b/play" }, { "query", "ref=mail&x=%20y" }, { "color", "red" } },
        { { "color", "blue" }, { "list", { { "a", 1 } } } });
    EXPECT_EQ(page->heard(), "wheel flash-embed;allow a.b;");
    program.loop.advance(1ms);
    EXPECT_NE(page->heard().find("ex.flash.show([]);"), std::string::npos);
    Log::instance().warn("a line");
    program.loop.advance(1ms);
    EXPECT_NE(page->heard().find("a line"), std::string::npos);
    // The log is shared by the whole program, and its listener would go on sending lines to this
    // test's page.
    Log::settings().logListener = {};

    EXPECT_TRUE(hub->facebook->isAvailable() && hub->network->isConnected() && hub->secureClicksEnabled);
    EXPECT_EQ(hub->facebook->appId, "5");
    EXPECT_EQ(hub->device->deeplinking().params["ref"], "mail");
    EXPECT_EQ(hub->options()["query"]["x"], " y");
    // The configuration wins over the page, which said red.
    EXPECT_EQ(hub->options()["color"], "blue");
    EXPECT_TRUE(page->callbacks.contains("purchaseSuccessCallback"));
}

TEST_F(WebHubTest, LeavesAPageAloneThatOnlyDeliversIt)
{
    // "1" does not count as embedded, so the page hears nothing and Facebook stays off in spite of
    // inFacebook. The lone percent sign is no valid escape, and the query ends up empty.
    const auto hub = start({ { "embedded", "1" }, { "inFacebook", "true" }, { "query", "a=%" } });
    program.loop.advance(1ms);
    EXPECT_EQ(page->heard(), "");
    EXPECT_FALSE(hub->embedded() || hub->facebook->isAvailable() || hub->secureClicksEnabled);
    EXPECT_TRUE(hub->payment->confirmContinue()) << "it opens the payment page";
    EXPECT_EQ(hub->options()["query"].size(), 0);
    start({}, { { "kongregate", true } });
    EXPECT_TRUE(page->callbacks.contains("kongregatePurchaseSuccessCallback"));
}

TEST_F(WebHubTest, LoadsItsConfigurationFromWhereThePageSays)
{
    Scratch files;
    files.file("config/lists/a.json").write("[1]");
    // The file holds no restUrl, so finding one below shows that it was added on the way.
    files.file("config/config.json").write("{}");
    server::Host host { { files } };
    const auto load = [&](const Value& parameters) {
        const auto hub = start(parameters);
        const auto loading = hub->config->load();
        program.loop.advance(1s);
        return loading.rejected() ? Value(loading.failure().code()) : loading.value();
    };
    const auto remote = load({ { "configUrl", host.address() + "/config/" }, { "versionUrl", "versions_light.json" } });
    EXPECT_EQ(remote["lists/a"][0], 1);
    EXPECT_TRUE(remote["config"].has("restUrl") && remote["versions"].has("config"));
    // localPath names the folder above config, unlike configUrl. With no address at all the
    // configuration is empty, while an address that leads nowhere is a failure.
    EXPECT_TRUE(load({ { "localPath", host.address() + "/" } })["config"].has("restUrl"));
    EXPECT_EQ(load({})["config"].size(), 0);
    EXPECT_EQ(load({ { "configUrl", host.address() + "/none/" }, { "versionUrl", "a" } }), "load.configFailed");
}

}
