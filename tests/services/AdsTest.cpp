/*
 * Drives the advertising and video services against a fake network, a movable clock and a loop
 * that runs only when asked. A test sets the rules with init, requests an ad or video, lets the
 * loop settle the promises and dispatches the network's signals by hand. Results are read from the
 * promises, from the calls the network wrote down and from the analytics events in told. Calling
 * start again plays a restart: the hub is new, while system, network, clock and told live on,
 * which shows what is remembered between runs.
 */
#include "Listener.h"
#include "TestProgram.h"
#include "runtime/Json.h"
#include "services/ExternalAPI.h"
#include "services/ads/AdsAPI.h"
#include "services/ads/AdsServiceIronSource.h"
#include "services/videos/VideosAPI.h"
#include "services/videos/VideosServiceIronSource.h"

#include <gtest/gtest.h>

using namespace services;

namespace {

// Both are in milliseconds.
constexpr double TODAY = 1.8e12, MINUTE = 60000;

// An advertising network that notes its calls. The test reports what comes of them.
struct Network : AdMediationExtension {
    // Kept for start, which writes it into calls; an id set later would be missing there.
    void setDynamicUserId(const std::string& id) override { user = id; }
    void start(const std::string& key, const std::vector<std::string>& units) override
    {
        // Written down before the throw, so a failed attempt shows in calls too.
        calls += "start " + key + " " + textOf(units) + " " + user + ";";
        if (broken)
            throw std::runtime_error("no network");
    }
    void checkIntegration() override { }
    void resume() override { calls += "resume;"; }
    void pause() override
    {
        calls += "pause;";
        if (broken)
            throw std::runtime_error("no network");
    }
    void loadInterstitial() override { calls += "load;"; }
    void showInterstitial(const std::string& placement) override
    {
        calls += "show " + placement + ";";
        if (broken)
            throw std::runtime_error("no ad");
    }
    bool isVideoAvailable() const override { return hasVideo; }
    bool isPlacementCapped(const std::string& placement) const override { return placement == "capped"; }
    void showVideo(const std::string& placement) override { calls += "video " + placement + ";"; }

    // calls is never emptied, so a test compares everything noted since the fixture was built.
    std::string user, calls;
    bool broken = false, hasVideo = true;
};

struct AdsTest : testing::Test {
    // The members below are already initialised here and hub is still empty, which is why start
    // checks it before disposing.
    AdsTest() { start(); }
    void start()
    {
        if (hub)
            hub->dispose();
        hub = make<ExternalAPI>(system);
        hub->analytics->addService(make<Listener>(told));
        // One mediation serves both services, so the network is started once with both ad units
        // and not once for each service.
        const auto mediation = make<IronSourceInstance>(network, system, "key");
        hub->ads->addService(make<AdsServiceIronSource>(mediation));
        hub->videos->addService(make<VideosServiceIronSource>(mediation));
    }
    void init(const std::string& rules, const AdsAPI::Player& player = { .serverId = "us", .memberId = "me" })
    {
        // Rules are matched against these fixed values: buildMin 8 does not fit 7.41, and neither
        // does buildMax 7.4, as 7.41 is greater.
        hub->ads->init(readJson(rules), player, "playstore", 7.41);
    }
    void load()
    {
        hub->ads->getAd();
        // Answers the request made just before. The loop then settles the promise, so that show
        // finds a loaded ad.
        network->signalInterstitialReady.dispatch();
        program.loop.runUntilIdle();
    }
    // Shows an advertisement. Returns whether it was clicked, or why none was shown.
    std::string show(Signal<>& end, const std::string& placement = {})
    {
        const auto shown = hub->ads->showAd(placement);
        // The loop runs once to open the ad and again after the end signal to deliver the outcome.
        // If the ad was refused, the signal is sent all the same and the failure's code is
        // returned.
        program.loop.runUntilIdle();
        end.dispatch();
        program.loop.runUntilIdle();
        return shown.rejected() ? shown.failure().code() : shown.value() ? "clicked" : "closed";
    }
    // Empties told while reading it, so each check covers just the events since the last one.
    std::string heard() { return std::exchange(told, ""); }

    TestProgram program { TODAY };
    Ref<System> system = make<System>();
    Ref<Network> network = make<Network>();
    std::string told;
    // Declared last and so destroyed first, while the string that receives the events still
    // exists.
    Ref<ExternalAPI> hub;
};

TEST_F(AdsTest, FollowsTheRuleForThePlayer)
{
    // The first text is a fragment to be put between braces, the second a whole object. The only
    // frequency band of the first begins at 9999 days, so a younger account falls into none and
    // gets no ad.
    const std::string never = R"("frequency":[{"days":9999,"minTime":1}])", off = R"({"enabled":false})";
    // A rule naming the country beats a general one: US gets its ad although the rule after it is
    // off, while FR falls through to that rule. In a list, a rule that does not fit is passed
    // over, and if none is left ads are on. An empty devices list fits no device.
    const struct {
        std::string rules, country, outcome;
    } cases[] = {
        { "{}", "US", "clicked" },
        { "[{" + never + "}]", "US", "notReady" },
        { off, "US", "cancelled" },
        { R"({"enabled":false,"rules":[{}]})", "US", "cancelled" },
        { "[{}, " + off + "]", "US", "cancelled" }, // the last general rule counts
        { R"([{"countries":["US"]}, )" + off + "]", "US", "clicked" },
        { R"([{"countries":["US"]}, )" + off + "]", "FR", "cancelled" },
        { off.substr(0, off.size() - 1) + R"(,"devices":["ios"]})", "US", "cancelled" }, // a single rule always counts
        { R"([{"enabled":false,"devices":[]}])", "US", "clicked" },
        { R"([{"enabled":false,"devicesExcluded":["playstore"]}])", "US", "clicked" },
        { R"([{"enabled":false,"buildMin":8}])", "US", "clicked" },
        { R"([{"enabled":false,"buildMax":7.4}])", "US", "clicked" },
        { R"([{"enabled":false,"buildMin":7,"buildMax":8}])", "US", "cancelled" },
        { R"([{"rates":[{"className":"IronSource","rate":1}]}])", "US",
            "notFound" }, // payers see nothing of this provider
        { R"([{"rates":[{"className":"X","rate":1,"fallback":"IronSource"}]}])", "US", "notFound" },
        { R"([{"rates":[{"className":"IronSource","rate":"1","forPayer":true}]}])", "US", "clicked" },
    };
    // The player is a payer in every case, which decides the last three: a rate, or its fallback,
    // serves him only with forPayer. A rate given as text works like a number.
    for (const auto& [rules, country, outcome] : cases) {
        start();
        init(rules, { .serverId = "us", .memberId = "me", .isPayer = true, .country = country });
        load();
        EXPECT_EQ(show(network->signalInterstitialClicked), outcome) << rules;
    }
}

TEST_F(AdsTest, WaitsBetweenTwoAdsDependingOnTheAgeOfTheAccount)
{
    // The band with the highest days that the account has reached applies: 3 days fall under the
    // first, 600000 ms or 10 minutes, and 10 days under the second, 300000 ms or 5 minutes.
    for (const auto& [days, minutes] : { std::pair(3, 10), std::pair(10, 5) }) {
        start();
        init(R"({"frequency":[{"days":0,"minTime":600000},{"days":7,"minTime":300000}]})",
            { .serverId = "us", .memberId = "me", .age = days * 24h });
        load();
        EXPECT_EQ(show(network->signalInterstitialClosed, "home"), "closed");
        EXPECT_EQ(heard(), "ads.show_home;ads.show_hidden_home;");
        load();
        // The wait has to be exceeded: at exactly minTime the ad is refused, a millisecond later
        // it is shown. The refusal neither uses up the loaded ad, as there is no second load, nor
        // sends an event.
        program.clock.moveTo(program.clock.elapsed() + Millis(minutes * MINUTE));
        EXPECT_EQ(show(network->signalInterstitialClosed), "notReady");
        program.clock.moveTo(program.clock.elapsed() + 1ms);
        EXPECT_EQ(show(network->signalInterstitialClicked), "clicked");
        EXPECT_EQ(heard(), "ads.show;ads.show_clicked;");
    }
}

// A provider that serves at once and notes its name.
struct Server : AdsService {
    Server(const char* name, std::string& turns)
        : AdsService(name)
        , served(turns)
    {
    }
    Promise<bool> getAd(const std::string&) override { return searchComplete(true); }
    Promise<bool> showAd(const std::string&) override
    {
        served += name();
        // False stands for an ad that was not clicked.
        return resolvedWith(false);
    }
    // Shared by all servers of a test, so the order of the names is the order of the turns.
    std::string& served;
};

TEST_F(AdsTest, ProvidersTakeTurnsByTheirRates)
{
    std::string served;
    for (const auto* name : { "A", "B" })
        hub->ads->addService(make<Server>(name, served));
    // C is not registered, so its 0.1 goes to its fallback B, which then has 0.3 against 0.7 for
    // A. Of six turns that makes 1.8 and 4.2, hence two for B and four for A, spread out and not
    // in blocks.
    init(
        R"({"rates":[{"className":"A","rate":0.7},{"className":"B","rate":0.2},{"className":"C","rate":0.1,"fallback":"B"}]})");
    for (int i = 0; i < 6; ++i) {
        hub->ads->getAd();
        program.loop.advance(1s);
        hub->ads->showAd();
        program.loop.advance(1s);
    }
    EXPECT_EQ(served, "AABAAB");
}

TEST_F(AdsTest, ReportsAfterACrashWhatWasShowing)
{
    init("{}");
    load();
    // No end signal follows for this ad or the video below, so both are still showing when start
    // replaces the hub.
    hub->ads->showAd("home");
    hub->videos->getVideos("auctions");
    program.loop.runUntilIdle();
    hub->videos->showVideo("auctions");
    program.loop.runUntilIdle();
    // Drops the events of the normal showing, so that only those of the next run are compared.
    heard();
    start();
    program.loop.advance(4s);
    EXPECT_EQ(heard(), "ads.show_crash_home;videos.show_crash_auctions;");
    init("{}");
    load();
    // The ad cut off by the crash still counts for the waiting time: four minutes into the new run
    // are too few, five are enough.
    program.clock.moveTo(program.clock.elapsed() + 4min);
    EXPECT_EQ(show(network->signalInterstitialClosed), "notReady");
    program.clock.moveTo(program.clock.elapsed() + 1min);
    EXPECT_EQ(show(network->signalInterstitialClosed), "closed");
    // This time the last ad was closed properly and the crash has been reported before, so the new
    // run has nothing to tell.
    start();
    heard();
    program.loop.advance(4s);
    EXPECT_EQ(heard(), "");
}

TEST_F(AdsTest, StartsTheNetworkOnceForAllReboots)
{
    init("{}");
    start();
    init("{}");
    system->signalDeactivated.dispatch();
    system->signalActivated.dispatch();
    // Both requests are made before the network answers and share one load, which is why calls
    // ends with a single "load;". The failure text is broken JSON on purpose: both promises must
    // still resolve to false.
    const auto first = hub->ads->getAd(), second = hub->ads->getAd();
    network->signalInterstitialLoadFailed.dispatch("{");
    program.loop.runUntilIdle();
    EXPECT_FALSE(first.value() || second.value());
    EXPECT_EQ(network->calls, "start key interstitial,rewardedvideo us-me;pause;resume;load;");
}

TEST_F(AdsTest, DoesWithoutANetworkThatFailsToStart)
{
    network->broken = true;
    init("{}");
    const auto ad = hub->ads->getAd(), video = hub->videos->getVideos();
    program.loop.runUntilIdle();
    EXPECT_FALSE(ad.value() || video.value());
    // No "load;" follows the failed start: the network is left alone, and both requests end with
    // false instead of an error.
    EXPECT_EQ(network->calls, "start key interstitial,rewardedvideo us-me;");
}

// An uncaught exception would start the game anew.
TEST_F(AdsTest, ANetworkThatThrowsLeavesTheGameAlone)
{
    init("{}");
    load();
    // Broken only after init and load, so the exceptions come from showing and pausing and not
    // from the start.
    network->broken = true;
    hub->ads->showAd();
    EXPECT_NO_THROW(program.loop.advance(1s));
    EXPECT_NO_THROW(system->signalDeactivated.dispatch());
}

TEST_F(AdsTest, CreditsAVideoThatWasWatched)
{
    // Six cases of 30 seconds take three minutes in all, so a reward due after an hour does not
    // arrive.
    constexpr auto NEVER = 1h;
    // A reward may come one second after the closing (7s against 6s) but not two (8s). Without any
    // reward, closing counts as watched only if that is allowed and the video ran long enough: 12
    // seconds are too few, 13 suffice.
    const struct {
        Millis rewarded, closed;
        bool allowed, credited;
        std::string events;
    } cases[] = {
        { 5s, 6s, false, true, "videos.show_complete_auctions;" },
        { 7s, 6s, false, true, "videos.show_complete_auctions;" }, // the reward comes after the end
        { 8s, 6s, true, false, "videos.show_hidden_auctions;" },
        { NEVER, 12s, true, false, "videos.show_hidden_auctions;" },
        { NEVER, 13s, true, true, "videos.show_complete_auctions;" },
        { NEVER, 20s, false, false, "videos.show_hidden_auctions;" },
    };
    for (const auto& [rewarded, closed, allowed, credited, events] : cases) {
        hub->videos->creditOnCloseAllowed = allowed;
        hub->videos->getVideos("auctions");
        program.loop.runUntilIdle();
        const auto shown = hub->videos->showVideo("auctions");
        Scope end;
        program.loop.after(end, rewarded, [this] { network->signalVideoRewarded.dispatch(); });
        program.loop.after(end, closed, [this] { network->signalVideoClosed.dispatch(); });
        // Outlasts the latest closing, at 20 seconds, and the grace for a late reward.
        program.loop.advance(30s);
        ASSERT_TRUE(shown.resolved());
        EXPECT_EQ(shown.value(), credited) << closed.count();
        EXPECT_EQ(heard(), "videos.show_auctions;" + events);
    }
}

// A provider whose videos are shown by hand.
struct Cinema : VideosService {
    using VideosService::videoCancelled;
    using VideosService::videoPlay;
    using VideosService::VideosService;
    Promise<bool> getVideos(const std::string&, const std::string&) override
    {
        // The promise is taken before searchComplete settles the search, so the caller gets the
        // one that belongs to it.
        const auto found = searchStart();
        searchComplete(true);
        return found;
    }
    Promise<> showVideo(const std::string&) override { return videoStart(); }
};

TEST_F(AdsTest, SearchesForVideosInTheGivenOrder)
{
    auto& videos = *hub->videos;
    const auto a = make<Cinema>("A"), b = make<Cinema>("B");
    videos.addService(a);
    videos.addService(b);
    // By default the order is that of adding, and start has added IronSource first.
    EXPECT_EQ(videos.providers, std::vector<std::string>({ "IronSource", "A", "B" }));
    // X is no known provider and is skipped. B comes next and has videos, so A is not even asked.
    // With X alone nothing is available.
    videos.providers = { "X", "B", "A" };
    EXPECT_TRUE(videos.isAvailable());
    videos.getVideos();
    program.loop.runUntilIdle();
    EXPECT_EQ(videos.currentService(), b);
    EXPECT_TRUE(b->videosAvailable() && !a->videosAvailable());
    videos.providers = { "X" };
    EXPECT_FALSE(videos.isAvailable());
}

TEST_F(AdsTest, CountsOnlyTheTimeInWhichAVideoPlays)
{
    const auto late = make<Cinema>("Late");
    hub->videos->addService(late);
    hub->videos->providers = { "Late" };
    hub->videos->getVideos();
    program.loop.runUntilIdle();
    const auto shown = hub->videos->showVideo();
    // These ten seconds pass before videoPlay and must not count. Of 23 seconds since showVideo
    // only 13 were played, and the video is not credited.
    program.loop.advance(10s);
    late->videoPlay();
    program.loop.advance(13s);
    late->videoCancelled();
    program.loop.runUntilIdle();
    EXPECT_FALSE(shown.value());
}

TEST_F(AdsTest, OffersTheNextVideoAfterAWhile)
{
    const auto has = [this](const char* placement = "") {
        const auto found = hub->videos->getVideos(placement);
        program.loop.runUntilIdle();
        return found.value();
    };
    // The network has a video, but its cap on this placement alone makes the search end with
    // false.
    EXPECT_FALSE(has("capped"));
    EXPECT_TRUE(has());
    hub->videos->showVideo();
    network->signalVideoRewarded.dispatch();
    network->signalVideoClosed.dispatch();
    program.loop.advance(1s);
    start(); // the wait continues in the next run
    // The setting belongs to the hub and has to be made again after start. The second before the
    // restart and the 59 after it make 60, exactly the cooldown, which is still refused; at 61 a
    // video is offered.
    hub->videos->cooldown = 1min;
    program.loop.advance(59s);
    EXPECT_FALSE(has());
    program.loop.advance(1s);
    EXPECT_TRUE(has());
    // The last video now lies a year in the future. Waiting for that moment plus the cooldown
    // would block videos for a year, so such a time must not count.
    program.clock = Clock(TODAY - 365 * 24 * 60 * MINUTE);
    EXPECT_TRUE(has()) << "the clock was a year ahead when the last one was watched";
    hub->videos->enabled = false;
    // Switched off, the request is rejected, unlike a search that finds nothing and resolves to
    // false.
    EXPECT_TRUE(hub->videos->getVideos().rejected());
}

}
