/*
 * Sells items and packs through a fake store and checks what becomes of the member's offers,
 * balance and recorded actions. The fixture puts prices into the host's config, starts the game
 * and puts the fake store into its hub before payments are initialised. Changes made by the server
 * take another way: they are stored as messages, fetched at once by polling and then applied to
 * the member. The tests of dialogs use a game that is shown in a window instead.
 */
#include "TestGame.h"
#include "framework/Member.h"
#include "framework/MiniGameDisplay.h"
#include "framework/MiniGameMember.h"
#include "framework/MiniGamePayments.h"
#include "framework/MiniGamePolling.h"
#include "framework/Pack.h"
#include "framework/view/VMiniGameDialog.h"
#include "framework/view/VMiniGameDisplayRoot.h"
#include "server/host/Messages.h"
#include "services/payment/PaymentAPI.h"

namespace {

// Agrees to every purchase at once and remembers the id of the last item, which tells the tests
// what was really ordered.
struct Shop : PaymentAPI {
    Promise<Ref<Payment>> purchase(
        const std::string&, const std::string&, const std::string& itemId, const std::string&) override
    {
        bought = itemId;
        return resolvedWith(make<Payment>());
    }
    Promise<> checkPurchaseAllowed(const Ref<PaymentItem>&) override { return resolvedWith(); }
    std::string bought;
};

struct PaymentsTest : GameTest {
    PaymentsTest()
    {
        // Two stores have prices. The tests expect the two items of "playstore", so a mix with the
        // "browser" list would show in the count.
        const auto item
            = [](const char* id, int quantity) { return Value::record({ { "id", id }, { "quantity", quantity } }); };
        const auto prices = Value::record({ { "playstore", Value::list({ item("small", 50), item("big", 100) }) },
            { "browser", Value::list({ item("web", 10) }) } });
        host.config.set("items", Value::record({ { "prices", prices } }));
        start();
        // The shop already exists here, since members are initialised before the constructor's
        // body runs. It takes its place before init(), so that the payments are set up with it.
        game().external().payment = shop;
        game().payments->init();
    }
    Member& me() { return *game().member->me; }
    // Fetches right after storing, so no polling loop has to run. The second that follows gives
    // the game time to apply the message.
    void send(const std::string& type, Value data)
    {
        server::Messages(host.store(), game().memberId()).send(type, std::move(data));
        game().polling->get();
        program.loop.advance(1s);
    }

    Ref<Shop> shop = make<Shop>();
};

}

TEST_F(PaymentsTest, SellsTheItemsOfThisDevice)
{
    ASSERT_EQ(me().iaps.size(), 2);
    // Keeps its own reference, because the purchase takes the item out of the list.
    const auto item = me().iaps[1];
    EXPECT_EQ(item->id, "big");
    // A unique item can be bought once, so it must leave both the member's offers and the shop's
    // items, which go from two to one.
    item->setUnique(true);
    const auto purchase = game().payments->purchaseItem(item);
    program.loop.advance(1s);
    EXPECT_TRUE(purchase.resolved());
    EXPECT_EQ(shop->bought, "big");
    EXPECT_EQ(me().iaps.size(), 1);
    EXPECT_EQ(shop->items().size(), 1);
}

// The payment service that a hub has at first only knows the prices.
TEST_F(PaymentsTest, RefusesToSellWithoutAStore)
{
    // The store is exchanged after init(), so the purchase must use the one that the hub has now.
    // With the earlier shop it would succeed.
    game().external().payment = make<PaymentAPI>();
    const auto purchase = game().payments->purchaseItem(me().iaps[0]);
    program.loop.advance(1s);
    EXPECT_TRUE(purchase.rejected());
    EXPECT_EQ(me().iaps.size(), 2);
}

TEST_F(PaymentsTest, APackGoesWithItsPurchaseUnlessItIsPermanent)
{
    const auto pack = [](const char* name, const char* productId, bool isPermanent) {
        return Value::record({ { "name", name }, { "productId", productId }, { "permanent", isPermanent } });
    };
    send("packs", Value::list({ pack("starter", "small", false), pack("always", "big", true) }));
    const auto loaded = game().payments->loadPacks();
    program.loop.runUntilIdle();
    // Walks over a copy, so that a purchase that removes a pack cannot disturb the loop.
    for (const auto& offered : std::vector(loaded.value())) {
        game().payments->purchasePack(offered);
        program.loop.advance(1s);
        EXPECT_EQ(shop->bought, offered->productId);
    }
    ASSERT_EQ(me().packs.size(), 1);
    EXPECT_EQ(me().packs[0]->name, "always");
}

TEST_F(PaymentsTest, SpendsOnlyThePremiumThatThereIs)
{
    auto& payments = *game().payments;
    me().setPremium(30);
    // One more than the balance of 30 is refused and leaves no action behind. Then 30 - 20 + 5 =
    // 15 remain, with two actions, and spending is recorded as a negative quantity.
    EXPECT_FALSE(payments.consumePremium(31, "heal"));
    EXPECT_TRUE(payments.consumePremium(20, "heal", "player 7"));
    payments.earnPremium(5, "gift");
    EXPECT_EQ(me().premium(), 15);
    ASSERT_EQ(me().actions.size(), 2);
    EXPECT_EQ(me().actions.items()[0]["quantity"], Value(-20));
    EXPECT_EQ(me().actions.items()[0]["type"], Value("heal"));
}

TEST_F(ShownGameTest, TellsWhereThePurchaseWasConfirmed)
{
    // Makes the method public for this test.
    struct Till : MiniGamePayments {
        using MiniGamePayments::MiniGamePayments;
        using MiniGamePayments::showPurchaseComplete;
    };
    start();
    const auto confirmed = make<Till>(game())->showPurchaseComplete();
    program.loop.advance(1s);
    // The place is measured before the tap, while the button is still on the stage. The promise
    // gives a point in the same coordinates.
    const Rectangle button = find(window.stage(), "Ok")->getBounds(window.stage());
    tap(window.stage(), "Ok");
    program.loop.advance(1s);
    EXPECT_TRUE(button.contains(confirmed.value()));
}

// Of the two dialogs, the newer one covers the older one.
TEST_F(ShownGameTest, ShowsTheLatestBalanceWhenTwoPaymentsArriveTogether)
{
    start();
    for (const int balance : { 100, 155 })
        server::Messages(host.store(), game().memberId()).send("payment", { { "premium", balance } });
    game().polling->get();
    program.loop.advance(1s);
    auto& dialogs = game().display->root()->layerDialogs;
    ASSERT_EQ(dialogs.views.size(), 2);
    // Closes the newer dialog first, then the older one, whose message said 100. Neither may set
    // the balance back from 155, so it is checked after each.
    while (const auto dialog = dialogs.current) {
        static_cast<VMiniGameDialog&>(*dialog).pressMain();
        program.loop.advance(1s);
        EXPECT_EQ(game().member->me->premium(), 155);
    }
}

TEST_F(PaymentsTest, AppliesPaymentsPacksAndItemsThatTheServerSends)
{
    // Held from the start, to show below that an update changes this same item instead of
    // replacing it.
    const auto shown = me().iaps[0];
    send("payment", Value::record({ { "premium", 70 } }));
    EXPECT_EQ(me().premium(), 70);
    // Without a balance in the message, the game loads it.
    Value member = host.store().load("member", game().memberId());
    // Changes the server's data behind the game's back, so the game can learn of 125 only by
    // loading the member.
    member.set("premium", 125);
    host.store().save("member", game().memberId(), member);
    send("payment", Value::record());
    EXPECT_EQ(me().premium(), 125);
    send("packs", Value::list({ Value::record({ { "name", "starter" }, { "startTime", -1 }, { "endTime", 5000 } }) }));
    ASSERT_EQ(me().packs.size(), 1);
    EXPECT_TRUE(me().packs[0]->isAvailable());
    send("iaps", Value::list({ Value::record({ { "id", "small" }, { "quantity", 50 }, { "bonus", 30 } }) }));
    // The second list has no bonus, which must clear the 30 from the first one. Both lists lack
    // "big", so that item is no longer offered.
    send("iaps", Value::list({ Value::record({ { "id", "small" }, { "quantity", 60 } }) }));
    EXPECT_EQ(me().iaps, std::vector { shown });
    EXPECT_EQ(shown->quantity, 60);
    EXPECT_EQ(shown->bonus, 0) << "the sale is over";
}
