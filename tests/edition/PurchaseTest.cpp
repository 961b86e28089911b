/*
 * Buys gems and special offers against a store and a game server that run within the test, and
 * compares what the store has sold with what the server has credited and the game shows. Both
 * fixtures put a Play Store payment API on the BillingStore before the game is created. The tests
 * then delay, cut or fail replies, restart the game or change the server's data in the midst of a
 * purchase. Since time passes only when a test advances the loop, the moment of each trouble is
 * exact.
 */
#include "BillingStore.h"
#include "StartTest.h"
#include "Tap.h"
#include "Worlds.h"
#include "core/transport/Http.h"
#include "framework/Member.h"
#include "framework/MiniGameBoot.h"
#include "framework/MiniGameDisplay.h"
#include "framework/MiniGameMember.h"
#include "framework/MiniGamePayments.h"
#include "framework/view/VMiniGameDisplayRoot.h"
#include "game/C.h"
#include "game/CUI.h"
#include "game/market/CPayments.h"
#include "game/market/PremiumPack.h"
#include "game/market/VPremiumPackDialog.h"
#include "game/team/CTeam.h"
#include "game/team/Team.h"
#include "server/host/Messages.h"
#include "server/office/Specials.h"
#include "services/payment/PaymentAPIPlayStore.h"
#include "ui/Button.h"

namespace {

struct PurchaseTest : StartTest {
    // Members are initialised before this body runs, so the store exists when the game is created.
    PurchaseTest() { start(); }
    Ref<MiniGame> create(const Ref<ExternalAPI>& hub) override
    {
        hub->payment = make<PaymentAPIPlayStore>(store, "", host.address());
        return StartTest::create(hub);
    }
    Member& me() { return *game().member->me; }
    // Reads the balance from the server's own store, not from the game. A member without a
    // "premium" entry counts as 0.
    int premiumOf(const std::string& member) { return toInt(host.store().load("member", member)["premium"].number(0)); }
    void buy()
    {
        const auto& items = game().external().payment->getItems(me().iaps);
        // The list of items is a promise, and its value can be read only after the loop has run.
        program.loop.advance(100ms);
        game().payments->purchaseItem(items.value().front()).silent();
    }
    void become(const std::string& member, const std::string& code)
    {
        game().member->changeAccount(member, code);
        program.loop.advance(5s);
        EXPECT_EQ(game().memberId(), member);
    }

    Ref<BillingStore> store = make<BillingStore>();
};

struct OfferTest : ShownStartTest {
    OfferTest()
    {
        host.world = played("city");
        // Goes to one hour after the start of the next week. If now were 2.3 weeks, the step would
        // be 3 - 2.3 = 0.7 weeks and an hour. The seconds that pass in a test then don't cross
        // into another week by chance.
        program.clock.moveTo(
            Millis(std::ceil(program.clock.now() / C::WEEK) * C::WEEK - program.clock.now() + C::HOUR));
        start();
    }
    Ref<MiniGame> create(const Ref<ExternalAPI>& hub) override
    {
        hub->payment = make<PaymentAPIPlayStore>(store, "", host.address());
        return StartTest::create(hub);
    }

    Ref<BillingStore> store = make<BillingStore>();
};

}

// Each order is credited once to the member who has paid for it, whatever happens while the purchase is under way.
TEST_F(PurchaseTest, IsCreditedOnceToTheMemberWhoHasPaid)
{
    const std::string payer = game().memberId(), payerCode = me().c;
    // Connecting with another device id gives a second account, to which the game can switch
    // during a purchase.
    const auto made
        = Http::request("POST", host.address() + "/rest/connect", { { "method", "POST" }, { "deviceId", "another" } });
    program.loop.advance(1s);
    const Value account = Http::jsonIn(made.value())["data"];
    const std::string other = account["memberId"].toText(), otherCode = account["c"].toText();
    ASSERT_NE(other, payer);

    const std::pair<const char*, std::function<void()>> events[] {
        { "quit",
            [&] {
                // A new game takes the place of the old one, so nothing here may hold on to game()
                // over an event.
                Roots::current().shutdown();
                program.loop.advance(1s);
                start();
            } },
        { "reboot", [&] { game().booter->reboot(); } },
        { "lost reply", [&] { host.cause({ .times = 1, .reply = server::Trouble::Cut }); } },
        { "lost replies", [&] { host.cause({ .times = 4, .reply = server::Trouble::Cut }); } },
        { "another account",
            [&] {
                become(other, otherCode);
                become(payer, payerCode);
            } },
    };
    // The times count from the return of buy(), while the replies to the next three requests are
    // 100 ms late.
    const std::pair<const char*, Millis> moments[] { { "the store asks", 5ms }, { "the receipt is sent", 30ms },
        { "the balance is loaded", 250ms }, { "done", 1s } };
    const int before = premiumOf(payer), price = 55, others = premiumOf(other);
    for (const auto& [event, happen] : events) {
        for (const auto& [moment, time] : moments) {
            const auto what = std::string(event) + " when " + moment;
            host.cause({ .times = 3, .late = 100ms });
            buy();
            program.loop.advance(time);
            // The delays end before the event, since an event may cause troubles of its own, which
            // must last.
            host.endTroubles();
            happen();
            program.loop.advance(1min);
            ASSERT_EQ(game().memberId(), payer) << what;
            // The sum runs over all rounds so far: after the third order it must be before + 3 *
            // 55 = before + 165. A gem credited twice or lost would show in each later round, too.
            EXPECT_EQ(premiumOf(payer), before + store->orders * price) << what;
            EXPECT_EQ(me().premium(), premiumOf(payer)) << what;
            EXPECT_TRUE(store->owned.empty()) << what;
        }
    }
    // 5 events at 4 moments make 20 orders, and none of them may reach the other account.
    EXPECT_EQ(store->orders, 20);
    EXPECT_EQ(premiumOf(other), others);
}

TEST_F(ShownStartTest, ShowsGemsThatTheServerHasCreditedByItself)
{
    host.world = played("village");
    start();
    program.loop.advance(5s);
    const int before = main().team->premium();
    // The message carries the new balance, not the gems to add.
    server::Messages(host.store(), game().memberId()).send("payment", { { "premium", before + 55 } });
    program.loop.advance(1min);
    tap(window.stage(), "Ok");
    program.loop.advance(1s);
    EXPECT_EQ(main().team->premium(), before + 55);
}

// What is loaded after a payment may fail, but the manager learns what has become of his money.
TEST_F(OfferTest, NoErrorCoversTheMessageOfAPayment)
{
    const std::pair<const char*, const char*> cases[] { { "/teams", "Your purchase is complete." },
        { "/load", "We have your payment. You get the gems as soon as the game server has confirmed it." } };
    for (const auto& [failing, message] : cases) {
        program.clock.moveTo(program.clock.elapsed() + Millis(C::WEEK)); // brings a new offer
        main().cteam->loadTeam();
        program.loop.advance(2s);
        // When "/load" is the failing path, "/teams" fails as well. Both errors come 2 seconds
        // late, so that they could cover a message that is already shown.
        for (const std::string path : { failing, "/teams" })
            host.cause({ .path = path, .late = 2s, .code = "closed" });
        main().cpayments->buyPremiumPack().silent();
        program.loop.advance(10s);
        const auto& shown = main().display->root()->layerDialogs.current;
        EXPECT_TRUE(shown && find(*shown, message)) << failing;
        EXPECT_FALSE(find(window.stage(), "closed")) << failing;
        host.endTroubles();
        main().cui->hideAllDialogs();
    }
}

TEST_F(OfferTest, NobodyPaysForWhatTheDialogDoesNotShow)
{
    const auto passWeek = [&] { program.clock.moveTo(program.clock.elapsed() + Millis(C::WEEK)); };
    const auto riseInLeague = [&] {
        const auto id = toText(main().team->teamId);
        Value club = host.store().load("club", id);
        // The level rises only in the server's data. The game still shows the offer for the old
        // one.
        club.set("level", club["level"].number() + 1);
        host.store().save("club", id, club);
    };
    const auto buyElsewhere
        = [&] { server::saveSpecial(host.store(), main().memberId(), main().team->premiumPack->name, host.now()); };
    const struct {
        const char* name;
        std::function<void()> happen;
        // The orders are counted over all rounds, so the only event that lets the purchase through
        // has to come last. It also proves that the button does buy when nothing has changed.
        int orders;
    } events[] { { "a week has passed", passWeek, 0 }, { "the club has risen", riseInLeague, 0 },
        { "another device has bought it", buyElsewhere, 0 }, { "nothing", [] { }, 1 } };
    for (const auto& [name, happen, orders] : events) {
        SCOPED_TRACE(name);
        // A new week brings an offer that no earlier round has used up.
        passWeek();
        main().cteam->loadTeam();
        program.loop.advance(2s);
        main().cui->showPremiumPack();
        program.loop.advance(2s);
        const auto dialog = main().cui->peekDialog<VPremiumPackDialog>();
        const auto isShown = [&] { return main().display->root()->layerDialogs.hasView(dialog); };
        ASSERT_TRUE(isShown());
        happen();
        first<Button>(*dialog, [](const Button& button) { return button.name() == "buy"; })->click();
        program.loop.advance(5s);
        EXPECT_EQ(store->orders, orders);
        // The dialog closes in either case, whether the purchase was made or refused.
        EXPECT_FALSE(isShown());
    }
}
