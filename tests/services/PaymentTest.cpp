/*
 * Tests Play Store purchases from the store's report to the credit on the server. A purchase goes
 * to a fake BillingStore, its receipt goes to a real Host in the same process, and once the server
 * has credited the member the item is used up in the store. The store, the host and the program's
 * files outlive start(), which replaces the system and the hub, so a test can interrupt a purchase
 * anywhere and see whether a later run completes it. Time passes only when the test advances the
 * loop.
 */
#include "BillingStore.h"
#include "TestProgram.h"
#include "core/Lang.h"
#include "runtime/System.h"
#include "server/host/Host.h"
#include "services/ExternalAPI.h"
#include "services/payment/PaymentAPIPlayStore.h"

#include <gtest/gtest.h>

using namespace services;

namespace {

constexpr auto SMALL = "us.mplay_4.99usd", BIG = "us.mplay_9.99usd";

struct PaymentTest : testing::Test {
    PaymentTest()
    {
        // What a member is credited is quantity plus bonus: 50 + 5 = 55 for SMALL and 100 + 5 =
        // 105 for BIG. The sums in the tests are made of these two numbers.
        const auto item = [](const char* id, int quantity, const char* price) {
            return Value::record({ { "id", id }, { "quantity", quantity }, { "bonus", 5 }, { "price", price } });
        };
        items = Value::list({ item(SMALL, 50, "$4.99"), item(BIG, 100, "$9.99") });
        host.config.set("items", { { "prices", { { "playstore", items } } } });
        host.store().save("member", "me", { { "premium", 0 } });
        start();
    }
    // Starts the services, or starts them again as after a crash or a reboot.
    void start()
    {
        // The old services have to let go of the store first, since the new ones listen to the
        // same store object.
        if (hub)
            hub->dispose();
        hub = make<ExternalAPI>(make<System>());
        hub->payment = make<PaymentAPIPlayStore>(store, "", host.address());
        payment().setPaymentUrl(host.address() + "/rest/action/payment");
        payment().setItems(items);
        // Adds up payments that arrive when no purchase() call is waiting for them. A purchase
        // that resolves directly leaves this at 0.
        payment().signalPaymentReceived.listen(hub->life(), [this](const auto& paid) { received += paid->amount; });
        payment().signalPaymentVerified.listen(hub->life(), [this](const auto& paid) {
            // By the time a payment is announced as verified, it no longer carries its raw data.
            EXPECT_FALSE(paid->rawData);
            ++verified;
        });
        program.loop.advance(1s);
    }
    PaymentAPI& payment() { return *hub->payment; }
    // Buys and gives store and server a second to answer. After that the promise is normally
    // settled, unless the test has delayed the store.
    Promise<Ref<Payment>> buy(const char* id = SMALL, const char* option = "")
    {
        auto bought = payment().purchase("us", "me", id, option);
        program.loop.advance(1s);
        return bought;
    }
    // Names the member who plays now and lets the service take up the purchases that are still
    // open, as after a login.
    void replay(const char* member = "me")
    {
        payment().checkTransactions("us", member);
        program.loop.advance(1s);
    }
    // Reads the balance from the server's own store, so it shows what was really credited and not
    // what the program believes.
    double premium(const char* member = "me") { return host.store().load("member", member)["premium"].number(); }

    // The clock starts at 1.8e12 milliseconds, which lies between the dates that the pack test
    // uses.
    TestProgram program { 1.8e12 };
    server::Host host { { .files = program.files.install(), .sellsForNothing = true } };
    Value items;
    // Kept across start(), as the store's record of what a player owns survives a crash of the
    // game.
    Ref<BillingStore> store = make<BillingStore>();
    Ref<ExternalAPI> hub;
    double received = 0;
    int verified = 0;
};

TEST_F(PaymentTest, CreditsAPurchaseAndUsesItUp)
{
    // The second round can succeed only if the first purchase was used up, because the store sells
    // no item that is still owned.
    for (int times = 1; times <= 2; ++times) {
        const auto bought = buy(SMALL, "starter");
        ASSERT_TRUE(bought.resolved());
        EXPECT_EQ(bought.value()->amount, 55);
        EXPECT_EQ(bought.value()->eurosTTC, 4.99);
        EXPECT_EQ(bought.value()->pack, "starter");
        EXPECT_EQ(premium(), 55 * times);
        EXPECT_TRUE(store->owned.empty());
    }
    // Bought without an option, so the pack of the purchases before must not stick to this one.
    EXPECT_EQ(buy().value()->pack, "");
    replay();
    // Three purchases make 3 * 55 = 165. The replay finds nothing open and adds nothing.
    EXPECT_EQ(premium(), 165);
    EXPECT_EQ(verified, 3);
    EXPECT_EQ(received, 0);
}

TEST_F(PaymentTest, APaidPurchaseSurvivesAnyOutage)
{
    // Fifteen rounds are more than the eleven refusals after which a receipt is given up, so this
    // shows that an outage doesn't count as a refusal.
    const auto replayOften = [this] {
        for (int i = 0; i < 15; ++i)
            replay();
        EXPECT_TRUE(store->owned.contains(SMALL));
    };
    host.goDown();
    EXPECT_EQ(buy().failure().code(), "payment.unconfirmed");
    replayOften();
    host.goUp();
    host.cause({ .status = 503 });
    replayOften();
    host.endTroubles();
    // The purchase has to outlast a restart too. Since nobody waits for it then, its 55 arrive
    // through signalPaymentReceived.
    start();
    replay();
    EXPECT_EQ(premium(), 55);
    EXPECT_EQ(received, 55);
    EXPECT_TRUE(store->owned.empty());

    buy(BIG);
    // An answer that can't be read is no refusal either: the item stays owned for a later attempt.
    host.cause({ .reply = server::Trouble::Malformed });
    buy();
    replayOften();
}

TEST_F(PaymentTest, GivesUpAReceiptThatWasRefusedElevenTimes)
{
    host.cause({ .code = "payment.invalidReceipt" });
    EXPECT_EQ(buy().failure().code(), "payment.invalidReceipt");
    // The purchase itself was refused once, and ten replays make it eleven.
    for (int i = 0; i < 10; ++i)
        replay();
    EXPECT_TRUE(store->owned.contains(SMALL));
    host.endTroubles();
    // The server would accept the receipt now, but it has been given up: the item is used up
    // without a credit, and the player can buy it again.
    replay();
    EXPECT_TRUE(store->owned.empty());
    EXPECT_EQ(premium(), 0);
}

// The program ends before the server has got the receipt, or before the server's answer has arrived.
TEST_F(PaymentTest, CreditsOnceWhateverACrashInterrupts)
{
    for (const auto moment : { 5ms, 11ms, 500ms }) {
        host.store().save("member", "me", { { "premium", 0 } });
        // The answer is held back for a second, so that even the last moment, 500 ms, falls before
        // its arrival.
        host.cause({ .times = 1, .late = 1s });
        payment().purchase("us", "me", BIG);
        program.loop.advance(moment);
        start();
        EXPECT_TRUE(store->owned.contains(BIG)) << moment.count(); // nobody has logged in yet
        replay();
        EXPECT_TRUE(store->owned.empty()) << moment.count();
        // 105 is one credit for BIG. If the server had got the receipt before the crash, sending
        // it again must not make 210.
        EXPECT_EQ(premium(), 105) << moment.count();
        host.endTroubles();
    }
}

TEST_F(PaymentTest, LeavesAPurchaseThatItCannotSaveToTheStore)
{
    // A directory where the new version of the payments file would be written makes saving fail.
    const auto obstacle = program.files.storage().path() / "stores/payments.amf.new";
    std::filesystem::create_directories(obstacle);
    host.goDown();
    EXPECT_TRUE(buy().rejected());
    // What couldn't be saved isn't finished in the store either, so the store still knows of it
    // and can report it again.
    EXPECT_TRUE(store->unfinished.contains(SMALL));
    std::filesystem::remove(obstacle);
    host.goUp();
    start();
    // The restart saves and finishes the purchase before any member is known. The credit follows
    // with the replay.
    EXPECT_TRUE(store->unfinished.empty());
    replay();
    EXPECT_EQ(premium(), 55);
}

// Items wait for each other to be used up, and the store sells none again before that.
TEST_F(PaymentTest, OneLostAnswerOfTheStoreKeepsNoOtherItemFromSale)
{
    // Never answers when SMALL is to be used up.
    struct Forgetful : BillingStore {
        void consume(const std::string& id) override
        {
            if (id != SMALL)
                BillingStore::consume(id);
        }
    };
    store = make<Forgetful>();
    start();
    buy();
    for (int times = 1; times <= 2; ++times) {
        EXPECT_TRUE(buy(BIG).resolved());
        // Gives BIG time to be used up although SMALL's answer never comes. If it waited forever,
        // the second round couldn't buy BIG.
        program.loop.advance(10s);
    }
}

// A player who buys the same item again before the first purchase is confirmed gets what he has paid for, whether or
// not the server has the receipt.
TEST_F(PaymentTest, NobodyPaysTwiceForOneItem)
{
    host.cause({ .times = 1, .reply = server::Trouble::Cut });
    EXPECT_TRUE(buy().rejected());
    // The server has credited the member, but its answer was cut off, so the player sees a
    // failure.
    EXPECT_EQ(premium(), 55);
    // Buying again settles the open purchase instead of ordering a second one, and the balance
    // stays at 55.
    EXPECT_TRUE(buy().resolved());
    EXPECT_EQ(premium(), 55);
    // This time the server fails before it credits anything, so the next attempt brings the
    // missing 55.
    host.cause({ .times = 1, .status = 500 });
    EXPECT_TRUE(buy().rejected());
    EXPECT_TRUE(buy().resolved());
    EXPECT_EQ(premium(), 110);
    // Four calls, but the player has paid for two orders.
    EXPECT_EQ(store->orders, 2);
    EXPECT_TRUE(store->owned.empty());
}

TEST_F(PaymentTest, SendsAReceiptAgainByItself)
{
    // Both the purchase and the first repetition fail. A later repetition within the minute
    // succeeds without a replay or a new purchase.
    host.cause({ .times = 2, .status = 500 });
    EXPECT_TRUE(buy().rejected());
    program.loop.advance(1min);
    EXPECT_EQ(premium(), 55);
    EXPECT_EQ(received, 55);

    // An error that isn't a text is no refusal.
    payment().setPaymentUrl(host.address() + "/rest/teams");
    host.cause({ .path = "/teams", .code = "overload" });
    EXPECT_EQ(buy().failure().code(), "payment.unconfirmed");
    payment().setPaymentUrl(host.address() + "/rest/action/payment");
    program.loop.advance(1min);
    EXPECT_EQ(premium(), 110);
}

// Another member plays when the server gets the receipt, or when the store approves the purchase.
TEST_F(PaymentTest, CreditsTheMemberWhoHasPaid)
{
    host.store().save("member", "other", { { "premium", 0 } });
    host.cause({ .times = 1, .status = 500 });
    EXPECT_TRUE(buy().rejected());
    start();
    // The receipt is sent while the other member plays, yet the 55 go to the one who bought.
    replay("other");
    EXPECT_EQ(premium(), 55);

    // With an hour's delay the store reports nothing by itself, so the test decides when each
    // report comes.
    store->delay = 1h;
    const auto bought = payment().purchase("us", "me", BIG);
    store->signalPurchases.dispatch({ { BIG, BillingExtension::Purchase::Deferred, "" } }, "");
    // A deferred purchase ends the call at once, but who asked for it has to be remembered across
    // the restart until the store approves it.
    EXPECT_EQ(bought.failure().code(), "payment.deferred");
    start();
    replay("other");
    const auto others = payment().purchase("us", "other", SMALL);
    store->signalPurchases.dispatch({ { BIG, BillingExtension::Purchase::Purchased, "approved" } }, "");
    program.loop.advance(1s);
    // 55 from before plus 105 for BIG.
    EXPECT_EQ(premium(), 160);
    EXPECT_EQ(premium("other"), 0);
    // The report was about BIG, so the other member's purchase of SMALL goes on waiting.
    EXPECT_FALSE(others.completed());
}

// A member buys a pack, which is credited after a restart. Then another member redeems a code for the same item.
TEST_F(PaymentTest, CreditsACodeToWhoeverRedeemsIt)
{
    host.store().save("member", "other", { { "premium", 0 } });
    host.cause({ .times = 1, .status = 500 });
    EXPECT_TRUE(buy(SMALL, "starter").rejected());
    start();
    replay("other");
    EXPECT_EQ(premium(), 55);

    std::string pack = "none";
    payment().signalPaymentVerified.listen(hub->life(), [&](const auto& paid) { pack = paid->pack; });
    // Bought at the store directly, without payment().purchase(), which is how a redeemed code
    // looks to the service. It belongs to the member who plays now.
    store->purchase(SMALL);
    program.loop.advance(1s);
    EXPECT_EQ(premium(), 55);
    EXPECT_EQ(premium("other"), 55);
    // The first member's "starter" was for an earlier purchase of the same item and must not be
    // applied to this one.
    EXPECT_EQ(pack, "");
}

TEST_F(PaymentTest, CanCreditBeforeTheServerAnswers)
{
    payment().acceptLocalPayment = true;
    host.goDown();
    const auto bought = buy();
    ASSERT_TRUE(bought.resolved());
    // Without the server, amount and price come from the configured item: 50 + 5 and "$4.99".
    EXPECT_EQ(bought.value()->amount, 55);
    EXPECT_EQ(bought.value()->eurosTTC, 4.99);
    EXPECT_TRUE(store->owned.empty());
    EXPECT_TRUE(buy(BIG, "starter").rejected()) << "only the server can give a pack";
    host.goUp();
    replay();
    replay();
    // The server learns of both purchases afterwards and credits 55 + 105.
    EXPECT_EQ(premium(), 55 + 105);
    EXPECT_EQ(verified, 2);
    // SMALL was already given to the caller, so only BIG's 105 arrive as a received payment.
    EXPECT_EQ(received, 105);
}

TEST_F(PaymentTest, TellsWhyNothingWasBought)
{
    using Purchase = BillingExtension::Purchase;
    const auto ended
        = [this](Purchase::State state) { store->signalPurchases.dispatch({ { SMALL, state, "order" } }, "No money"); };
    const auto failed = [this](const char* code, const char* message) {
        store->signalPurchaseFailed.dispatch({ message, code }, {});
    };
    // Pairs a report of the store with the code that the purchase must fail with. Cancelling gives
    // a fixed code, and most other failures pass on the store's message. A report without an item
    // id still ends the purchase, and error "1" counts as cancelled only if it has no message.
    const std::pair<Fn<void()>, const char*> cases[] = {
        { [&] { ended(Purchase::Cancelled); }, "cancelled" },
        { [&] { ended(Purchase::Failed); }, "No money" },
        { [&] { ended(Purchase::NotAllowed); }, "No money" },
        { [&] { store->signalPurchases.dispatch({ { "", Purchase::Cancelled, "order" } }, ""); }, "cancelled" },
        { [&] { ended(Purchase::Deferred); }, "payment.deferred" },
        { [&] { failed("-1005", "Closed"); }, "cancelled" },
        { [&] { failed("1", ""); }, "cancelled" },
        { [&] { failed("1", "No store"); }, "No store" },
        { [&] { failed("6", "Broken"); }, "Broken" },
    };
    store->delay = 1h;
    for (const auto& [end, code] : cases) {
        const auto bought = payment().purchase("us", "me", SMALL);
        // This report says that the purchase is under way and must not settle it.
        ended(Purchase::Purchasing);
        program.loop.runUntilIdle();
        EXPECT_FALSE(bought.completed());
        end();
        EXPECT_EQ(bought.failure().code(), code);
    }
    EXPECT_EQ(premium(), 0);
}

// The store approves an earlier purchase and refunds another one while the player is about to buy a pack.
TEST_F(PaymentTest, OnlyItsOwnReportEndsAPurchase)
{
    using Purchase = BillingExtension::Purchase;
    store->delay = 1h;
    // Makes the member known, so that the earlier purchase can be credited to somebody.
    replay();
    const auto bought = buy(BIG, "starter");
    store->signalPurchases.dispatch({ { SMALL, Purchase::Purchased, "approved" } }, "");
    store->signalPurchases.dispatch({ { SMALL, Purchase::Refunded, "former" } }, "Refunded");
    program.loop.advance(1s);
    EXPECT_EQ(received, 55);
    // Neither the approval nor the refund of SMALL concerns the purchase of BIG, which stays open.
    EXPECT_FALSE(bought.completed());
}

TEST_F(PaymentTest, SellsAPackOnceOnADevice)
{
    // The server answers a pack purchase with this page, so the test decides the answer by writing
    // the file.
    const auto answer = program.files.install().file("pages/en/payment2/pack.html");
    // Only the first offer fits. The second is for other devices, the third starts at 1.9e12,
    // after the current 1.8e12, and the fourth ended at 1.7e12.
    const Value offered = Value::list({ { { "id", SMALL }, { "endDate", 1.9e12 } },
        { { "id", BIG }, { "packData", { { "devices", Value::list({ "ios" }) } } } },
        { { "id", BIG }, { "startDate", 1.9e12 } }, { { "id", BIG }, { "endDate", 1.7e12 } } });
    const auto buyPack = [&](const char* told) {
        answer.write(told);
        const auto bought = payment().purchasePack("us", "me", SMALL);
        program.loop.advance(1s);
        return bought.rejected() ? bought.failure().code() : "";
    };
    payment().setPacks(offered);
    ASSERT_EQ(payment().packs().size(), 1);
    EXPECT_EQ(buyPack("NO"), "payment.packAlreadyBought");
    // A refusal by the server leaves the pack on offer.
    EXPECT_EQ(payment().packs().size(), 1);
    EXPECT_EQ(buyPack("OK"), "");
    EXPECT_EQ(premium(), 55);
    EXPECT_TRUE(payment().packs().empty());
    start();
    // The purchase is remembered on the device, so the same offers give no pack after a restart.
    payment().setPacks(offered);
    EXPECT_TRUE(payment().packs().empty());
}

TEST_F(PaymentTest, SellsOnlyWhatTheStoreKnows)
{
    const auto unknown = make<PaymentItem>();
    unknown->id = "unknown";
    auto shown = payment().items();
    shown.push_back(unknown);
    const auto load = [&] {
        const auto loaded = payment().getItems(shown);
        // Long enough for the query to end even though the store doesn't know one of the items.
        program.loop.advance(11s);
        return loaded.value();
    };
    for (const auto& item : load()) {
        // The store's price replaces the configured "$4.99" or "$9.99". An item that the store
        // doesn't know has no price and can't be bought.
        EXPECT_EQ(item->price, item == unknown ? "" : "4,99 €");
        EXPECT_EQ(payment().checkPurchaseAllowed(item).resolved(), item != unknown);
    }
    load();
    EXPECT_EQ(store->queries, 2); // the second query is for the unknown item
}

TEST_F(PaymentTest, ReadsAndReplacesTheNumberInAPrice)
{
    const Lang french { "fr", { { "lib.number.decimal", "," } } };
    // The separators have to be told apart without knowing the currency. A mark that is repeated,
    // or followed by exactly three digits, groups thousands, as in "1.500.000" and "¥1,200". After
    // a leading zero it is a decimal point, so "0.250" is 0.25. A minus may stand on either side,
    // but the dash in "1'000.-" is no sign.
    const struct {
        const char* price;
        double value;
        const char* changed;
    } cases[] = {
        { "4,99 €", 4.99, "9,98 €" },
        { "US$1,234.50", 1234.5, "US$9,98" },
        { "1.234.567,8 for 3", 1234567.8, "9,98 for 3" },
        { "1\u202F234,50\u00A0€", 1234.5, "9,98\u00A0€" },
        { "CHF 1'000.-", 1000, "CHF 9,98.-" },
        { "Rp 1.500.000", 1500000, "Rp 9,98" },
        { "¥1,200", 1200, "¥9,98" },
        { "KWD 0.250", 0.25, "KWD 9,98" },
        { "-5 €", -5, "9,98 €" },
        { "5-", -5, "9,98" },
    };
    PaymentItem item;
    for (const auto& [price, value, changed] : cases) {
        item.price = price;
        EXPECT_EQ(item.getPriceValue(), value) << price;
        // 9.981 is rounded to two digits and written with the comma of the language. Text around
        // the number stays, while a minus sign goes with the old number.
        EXPECT_EQ(item.getPriceWithValue(9.981, french), changed);
    }
    item.price = "free";
    // Without a number in it, a price has no value and is never changed.
    EXPECT_TRUE(std::isnan(item.getPriceValue()));
    EXPECT_EQ(item.getPriceWithValue("5", french), "free");
}

// An uncaught exception would start the game anew, again and again.
TEST_F(PaymentTest, StartsWithAStoreThatThrows)
{
    struct Faulty : BillingStore {
        bool setup(const std::string&) override { throw std::runtime_error("no store"); }
    };
    store = make<Faulty>();
    EXPECT_NO_THROW(start());
}

TEST_F(PaymentTest, ShowsTheConfiguredPricesWithoutAStore)
{
    // These act on whatever store is current when they are called, so the loop makes the new store
    // first, then the trouble, and then starts the services.
    const auto closed = [this] { store->supported = false; };
    const auto broken = [this] { store->broken = true; };
    const auto silent = [this] { store->delay = 1h; };
    for (const Fn<void()>& trouble : { Fn<void()>(closed), Fn<void()>(broken), Fn<void()>(silent) }) {
        store = make<BillingStore>();
        trouble();
        start();
        const auto loaded = payment().getItems(payment().items());
        // Outlasts the wait for a store that stays silent. The items must come even then, with
        // their configured prices.
        program.loop.advance(21s);
        ASSERT_TRUE(loaded.resolved());
        EXPECT_EQ(loaded.value().front()->price, "$4.99");
    }
}

}
