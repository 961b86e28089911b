/*
 * Checks how tweets, shared texts and web addresses reach the browser, a share sheet or the script
 * of the page around the game. Browser, Sheet and Page record what arrives, and the tests swap
 * services in one hub to see which way is taken. Asynchronous calls to the page wait for the loop,
 * so the tests advance it before they read page->heard(), which also empties the record.
 */
#include "Page.h"
#include "TestProgram.h"
#include "runtime/Form.h"
#include "runtime/display/Stage.h"
#include "services/ExternalAPI.h"
#include "services/analytics/AnalyticsAPI.h"
#include "spare/ShareAPIMobile.h"
#include "spare/TwitterAPIMobile.h"
#include "web/DeviceAPIWeb.h"
#include "web/TwitterAPIWeb.h"

#include <gtest/gtest.h>

using namespace spare;
using namespace web;

namespace {

struct Browser : System {
    bool openAddress(const std::string& address) override
    {
        opened.push_back(address);
        return works;
    }
    std::vector<std::string> opened;
    bool works = true;
};

struct Sheet : ShareExtension {
    bool isSupported() const override { return true; }
    Promise<> share(const std::string& text, const Ref<Bitmap>&) override
    {
        shared += text + ";";
        // Callers of the share service see "cancelled" in place of this code.
        return closes ? Promise<>(rejectedWith("closed")) : resolvedWith();
    }
    std::string shared;
    bool closes = false;
};

struct ShareTest : testing::Test {
    // Returns the very promise it was given, so a temporary one may only be used within the same
    // expression.
    template <class T> const Promise<T>& finish(const Promise<T>& promise)
    {
        program.loop.runUntilIdle();
        return promise;
    }
    // Takes the addresses opened since the last call. Exactly one comes back decoded; otherwise
    // their number does, so "0" means that none was opened.
    std::string browser()
    {
        const auto opened = std::exchange(system->opened, {});
        return opened.size() == 1 ? decodeUri(opened.front()) : std::to_string(opened.size());
    }

    TestProgram program;
    Ref<Browser> system = make<Browser>();
    Ref<ExternalAPI> hub = make<ExternalAPI>(system);
    Ref<Sheet> sheet = make<Sheet>();
    Ref<Page> page = make<Page>();
};

TEST_F(ShareTest, PostsThroughTheBrowserThePageOrTheSheet)
{
    const std::string url = "https://a.b/intent/tweet";
    const TwitterAPI::Tweet plain { .text = "Go & win", .url = "u" };
    const TwitterAPI::Tweet full { .text = "Go", .url = "u", .via = "h", .hashtags = { "a", "b" } };
    // The account and hashtag given here fill in for a tweet that has none; those of the full
    // tweet take their place.
    hub->twitter = make<TwitterAPI>(url, "club", std::vector<std::string> { "Club" });
    EXPECT_TRUE(finish(hub->twitter->tweet(plain)).value());
    EXPECT_EQ(browser(), url + "?text=Go & win&url=u&via=club&hashtags=Club");
    hub->twitter->tweet(full);
    EXPECT_EQ(browser(), url + "?text=Go&url=u&via=h&hashtags=a,b");
    system->works = false;
    hub->twitter->tweet(full);
    EXPECT_FALSE(system->stage().children().empty()) << "nobody learns that it wasn't posted";
    // browser() was not called for the failed tweet, whose address would otherwise count with the
    // next one.
    system->opened.clear();

    hub->twitter = make<TwitterAPIMobile>(url);
    hub->twitter->tweet(plain);
    EXPECT_EQ(browser(), url + "?text=Go & win&url=u");
    // With this service in the hub, the same TwitterAPIMobile turns to the sheet and leaves the
    // browser alone.
    hub->share = make<ShareAPIMobile>(sheet);
    hub->twitter->tweet(full);
    EXPECT_EQ(sheet->shared, "Go u #a #b via @h;");
    EXPECT_EQ(browser(), "0");

    hub->twitter = make<TwitterAPIWeb>(make<JSBridge>(page), url);
    EXPECT_TRUE(finish(hub->twitter->tweet(plain)).value());
    EXPECT_EQ(page->heard(),
        R"(ex.utils.openWindow(["https://a.b/intent/tweet?text=Go%20%26%20win&url=u",500,400,"_blank"]);)");
    auto asked = plain;
    // A tweet to be confirmed goes to the page's own function and stays open until the page calls
    // back. The answer, here false, becomes the value.
    asked.confirm = true;
    const auto posted = hub->twitter->tweet(asked);
    program.loop.advance(1ms);
    EXPECT_EQ(page->heard(), R"(ex.twitter.tweet([{"text":"Go & win","url":"u"}]);)");
    page->callBack("twitterTweetCallback", false);
    EXPECT_FALSE(finish(posted).value());
}

TEST_F(ShareTest, SharesATextWithItsAddress)
{
    EXPECT_EQ(finish(hub->share->share("Go")).failure().code(), "cancelled");
    hub->share = make<ShareAPIMobile>(sheet);
    EXPECT_TRUE(finish(hub->share->share("Go")).resolved());
    sheet->closes = true;
    EXPECT_EQ(finish(hub->share->share("Go", "u")).failure().code(), "cancelled");
    EXPECT_EQ(sheet->shared, "Go;Go u;");
}

TEST_F(ShareTest, ShowsAddressesInThePage)
{
    hub->device = make<DeviceAPIWeb>(system, make<JSBridge>(page), Value { { "s", "mail" } });
    EXPECT_EQ(hub->device->deeplinking().params["s"], "mail");
    const auto first = hub->device->showWebView("u", { 300, 200 }), second = hub->device->showWebView("v");
    program.loop.advance(1ms);
    EXPECT_EQ(page->heard(), R"(ex.utils.dialogs.showWebView(["u",300,200]);ex.utils.dialogs.showWebView(["v",0,0]);)");
    EXPECT_FALSE(finish(second).completed());
    page->callBack("webViewCloseCallback", {});
    EXPECT_TRUE(finish(second).resolved());

    // Without a bridge the address opens in the browser, and the promise resolves without waiting
    // for a close.
    hub->device = make<DeviceAPIWeb>(system, nullptr, Value::record());
    EXPECT_TRUE(finish(hub->device->showWebView("w")).resolved());
    EXPECT_EQ(browser(), "w");
}

TEST_F(ShareTest, ThePagesScriptGetsWhatItIsGiven)
{
    const auto bridge = make<JSBridge>(page);
    bridge->secureCall("f", { "a \"b\" \\ %22\n", 1, true });
    EXPECT_EQ(page->heard().find('"'), std::string::npos);
    // heard() has emptied the record, so the call is repeated to check it decoded. The %22 in the
    // text must come back as it was and not as a quote, which needs its percent sign escaped too.
    bridge->secureCall("f", { "a \"b\" \\ %22\n", 1, true });
    EXPECT_EQ(decodeUri(page->heard()), "javascript:f(\"a \\\"b\\\" \\\\ %22\\n\",1,true);void(0);;");
    // Asynchronous calls are held until the loop runs and then go out in order.
    bridge->asyncCall("g");
    bridge->asyncCall("h", { 2 });
    EXPECT_EQ(page->heard(), "");
    program.loop.advance(1ms);
    EXPECT_EQ(page->heard(), "g([]);h([2]);");

    page->broken = true;
    EXPECT_TRUE(bridge->syncCall("g").isUndefined());
    const auto lines = Log::traces();
    // A line that the page cannot take must not add another line to the log.
    bridge->asyncLog("ex.log", { "line" });
    program.loop.advance(1ms);
    EXPECT_EQ(Log::traces(), lines);
    EXPECT_TRUE(make<JSBridge>()->syncCall("g").isUndefined());
    EXPECT_EQ(Log::traces(), lines);
}

}
