/*
 * Runs the service hub and its services without a real device: how the hub links a service that
 * replaces another, what analytics reports, and how ads, offer wall, payment and the mobile
 * extensions answer. The tests share a fixture with a fresh system and hub, whose analytics gets a
 * Listener before the test begins. The Listener turns reports into text in one string, and heard()
 * hands that text out and empties it. So an expectation covers what was sent since the last call,
 * and a test that makes a second hub must add a Listener again.
 */
#include "Listener.h"
#include "TestProgram.h"
#include "services/ExternalAPI.h"
#include "services/ads/AdsAPI.h"
#include "services/analytics/AnalyticsAPI.h"
#include "services/config/ConfigAPI.h"
#include "services/device/DeviceAPIPlayStore.h"
#include "services/network/NetworkAPIAndroid.h"
#include "services/offerwall/OfferWallAPI.h"
#include "services/payment/PaymentAPI.h"
#include "spare/MobileExtension.h"
#include "spare/NetworkAPIMobile.h"

#include <gtest/gtest.h>

using namespace services;

namespace {

struct HubTest : testing::Test {
    TestProgram program;
    Loop& loop = program.loop;
    Ref<System> system = make<System>();
    Ref<ExternalAPI> hub = make<ExternalAPI>(system);

    // The Listener holds a reference to this string, so the string has to stay in place as long as
    // the analytics may report.
    std::string told;
    void SetUp() override { hub->analytics->addService(make<Listener>(told)); }
    std::string heard() { return std::exchange(told, ""); }
};

TEST_F(HubTest, LinksItsServicesAndEndsThem)
{
    EXPECT_FALSE(hub->rating || hub->config || hub->banners);
    Scope scope;
    int activations = 0;
    // This reference keeps the first device alive after the hub has dropped it, so that the test
    // can still ask it.
    const Ref<DeviceAPI> first = hub->device;
    first->signalDeactivated.listen(scope, [&] { ++activations; });
    hub->device = make<DeviceAPIPlayStore>(system, "a.game");
    // A replaced device has lost its link to the hub and passes the system's signal on no longer,
    // so the count stays 0.
    system->signalDeactivated.dispatch();
    EXPECT_EQ(activations, 0);
    EXPECT_EQ(first->external(), nullptr);

    const Ref<NetworkAPI> network = hub->network;
    hub->network = make<NetworkAPIAndroid>(NetworkAPIAndroid::Server::OnThisMachine);
    // Unlike the replaced device above, the replaced network still names the hub here.
    EXPECT_EQ(network->external(), hub.get());
    EXPECT_TRUE(hub->network->isConnected());
    EXPECT_EQ(hub->network->external(), hub.get());
    // After dispose() the hub still holds its network, but the network no longer points back to
    // the hub.
    hub->dispose();
    EXPECT_EQ(hub->network->external(), nullptr);
}

TEST_F(HubTest, CountsWhatMakesAPlayerNewAndPaying)
{
    hub->analytics->launch(7.41);
    EXPECT_EQ(heard(), "launch.launch;install.install;");
    // A login whose second argument is empty sends nothing.
    hub->analytics->login("1", "");
    EXPECT_EQ(heard(), "");
    hub->analytics->login("1", "2");
    hub->analytics->login("1", "3");
    // A repeated login with "2" is reported but brings no conversion: of the three logins,
    // Registration follows the first and NAU the second.
    hub->analytics->login("1", "2");
    EXPECT_EQ(heard(), "login.login;conversion.Registration;login.login;conversion.NAU;login.login;");
    hub->analytics->revenue("payment", 499, Value::record({ { "pack", "a" } }), false);
    // The amount goes into the data as "cents" unless the data has such a field already: the
    // record above gains 499, this one keeps its 1. The call above passes false and causes no
    // conversion, while this one leaves the argument out and causes NAPU.
    hub->analytics->revenue("payment", 499, Value::record({ { "cents", 1 } }));
    EXPECT_EQ(heard(), R"(revenue.payment{"cents":499,"pack":"a"};revenue.payment{"cents":1};conversion.NAPU;)");
    EXPECT_TRUE(hub->analytics->isFirstLaunch());

    loop.advance(1s);
    // A second hub on the same system acts as the next run. It knows of the earlier launch, so
    // launch() sends no install event this time.
    hub = make<ExternalAPI>(system);
    SetUp();
    EXPECT_FALSE(hub->analytics->isFirstLaunch());
    hub->analytics->launch(7.41);
    EXPECT_EQ(heard(), "launch.launch;");
}

TEST_F(HubTest, AServicesEventNeverFails)
{
    hub->ads->event("ads", "show", Value::record({ { "a", 1 } }));
    EXPECT_EQ(heard(), R"(ads.show{"a":1};)");
    // This AdsAPI belongs to no hub, so the event can't be delivered. The failure goes to the log
    // and not to the caller, with null for the data left out.
    make<AdsAPI>()->event("ads", "show");
    EXPECT_NE(Log::traces().find("event: ads show null failed"), std::string::npos);
}

TEST_F(HubTest, FollowsTheConnectionOfAPhone)
{
    struct Phone : NetworkExtension {
        bool isSupported() const override { return supported; }
        bool isReachable() const override { return reachable; }
        bool isMobileData() const override { return broken ? throw std::runtime_error("broken") : mobile; }
        bool supported = true, reachable = true, mobile = true, broken = false;
    };
    const auto phone = make<Phone>();
    const auto network = make<spare::NetworkAPIMobile>(phone);
    Scope scope;
    std::string told;
    network->signalChanged.listen(scope, [&](bool isConnected) { told += isConnected ? "on " : "off "; });
    // Sets the phone's state, lets the phone announce it and returns what the network told its
    // listeners, followed by "wifi" if it now counts as such.
    const auto state = [&](bool reachable, bool mobile, bool broken = false) {
        phone->reachable = reachable;
        phone->mobile = mobile;
        phone->broken = broken;
        phone->signalChanged.dispatch();
        return std::exchange(told, "") + (network->isConnectedWifi() ? "wifi" : "");
    };
    EXPECT_TRUE(network->isConnected() && !network->isConnectedWifi());
    EXPECT_EQ(state(true, false), "on wifi");
    // If the phone throws while it is asked, the network keeps its former state: here it stays on
    // wifi although mobile is true, and below it stays off although the phone is reachable.
    EXPECT_EQ(state(true, true, true), "on wifi");
    EXPECT_EQ(state(false, false), "off ");
    EXPECT_EQ(state(true, false, true), "off ");

    phone->supported = false;
    // A phone that can't tell its connection counts as connected by wifi. It is never asked
    // further, or the broken flag that is still set would throw.
    EXPECT_TRUE(make<spare::NetworkAPIMobile>(phone)->isConnectedWifi());
}

TEST_F(HubTest, OnlyTheFirstSupportExtensionHearsItsContext)
{
    struct Context : spare::MobileContext {
        void call(const std::string& function) override { called += function; }
        std::string called;
    };
    const auto context = make<Context>();
    int created = 0;
    // The first call gives no context, which makes the constructor throw. The second gives one,
    // which later extensions share, so the count stays at 2 for three constructions.
    const auto create = [&] { return ++created == 1 ? nullptr : context; };
    EXPECT_THROW(make<spare::MobileExtension>(create), Failure);
    const auto first = make<spare::MobileExtension>(create), second = make<spare::MobileExtension>(create);
    EXPECT_EQ(created, 2);
    Scope scope;
    std::string heard;
    for (const auto& each : { first, second })
        each->signalEvent.listen(
            scope, [&](const spare::MobileEvent& event) { heard += event.type + textOf(event.data) + " "; });
    context->signalStatus.dispatch("LOG", R"({"a":1})");
    context->signalStatus.dispatch("EXCEPTION", "a: 1");
    // Both extensions are listened to, yet each event appears once. Data that isn't JSON, such as
    // "a: 1", arrives as plain text.
    EXPECT_EQ(heard, R"(LOG{"a":1} EXCEPTIONa: 1 )");
    // The second extension hears no events but can still call the shared context.
    second->init();
    EXPECT_EQ(context->called, "init");
}

// Notes the user for whom it was opened instead of showing offers.
struct Wall : OfferWallService {
    using OfferWallService::OfferWallService;
    bool open(const std::string& userId) override
    {
        opened = userId;
        return true;
    }
    std::string opened;
};

TEST_F(HubTest, OpensTheOffersOfThePreferredProvider)
{
    const auto a = make<Wall>("A"), b = make<Wall>("B", "Best offers");
    auto& wall = *hub->offerwall;
    // Without a service, open() does nothing and doesn't fail.
    wall.open("1", "2");
    EXPECT_FALSE(wall.isAvailable());
    wall.addService(a);
    wall.addService(b);
    // "X" matches no service and is passed over. A isn't named and drops out, which leaves B.
    wall.setProviders({ "X", "B" });
    EXPECT_EQ(wall.services(), std::vector<Ref<OfferWallService>>({ b }));
    wall.open("1", "2");
    EXPECT_EQ(b->opened, "1-2");
    EXPECT_TRUE(a->opened.empty());
    int updates = 0;
    Scope scope;
    wall.signalUpdateRequired.listen(scope, [&] { ++updates; });
    // A service that isn't among the preferred ones still gets its update signal through to the
    // wall's listeners.
    a->signalUpdateRequired.dispatch();
    EXPECT_EQ(updates, 1);
}

TEST_F(HubTest, FindsItemsByIdAndPrice)
{
    auto& payment = *hub->payment;
    EXPECT_THROW(payment.setPaymentUrl(""), Failure);
    payment.setItems(Value::list({
        Value::record({ { "id", "us_9.99usd" }, { "quantity", 50 } }),
        Value::record({ { "id", "us_4.99usd" }, { "quantity", 20 }, { "unique", true } }),
        Value::record({ { "id", "pack-4.99" }, { "quantity", 5 }, { "special", true } }),
    }));
    const auto all = payment.getItems(payment.items());
    const auto cheap = payment.getItemByPrice("4.99", payment.items());
    const auto none = payment.getItemByProductId("us_1usd", payment.items());
    // The three lookups return promises, whose values are read after the loop has run.
    loop.runUntilIdle();
    EXPECT_EQ(all.value().front()->id, "pack-4.99");
    // Both "us_4.99usd" and "pack-4.99" contain the price, and the lookup has to give the first,
    // although getItems() puts the pack in front.
    EXPECT_EQ(cheap.value()->id, "us_4.99usd");
    EXPECT_TRUE(cheap.value()->unique());
    EXPECT_EQ(none.value(), nullptr);
    // The hub's default payment service knows items but can't sell them.
    EXPECT_EQ(payment.purchase("1", "2", "us_4.99usd").failure().code(), "abstract");
}

}
