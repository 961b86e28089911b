/*
 * Checks how purchases travel through the page that surrounds the program. A payment service calls
 * a function of the page through a JSBridge, and the page answers later through a named callback,
 * which settles the purchase. The fake Page records the calls, and buy() plays the whole exchange
 * and returns the outcome as text.
 */
#include "Page.h"
#include "TestProgram.h"
#include "runtime/Numbers.h"
#include "web/JSBridge.h"
#include "web/PaymentAPIFacebook.h"
#include "web/PaymentAPIKongregate.h"

#include <gtest/gtest.h>

using namespace web;

namespace {

struct PagePaymentTest : testing::Test {
    template <class API> void buyWith()
    {
        payment = make<API>(make<JSBridge>(page));
        payment->setHH(true);
    }
    // Returns the amount followed by the member, such as "55me", or the code of the failure. The
    // loop advances before the answer so that the request has gone out.
    std::string buy(const char* name, const Value& told, const char* option = "")
    {
        const auto bought = payment->purchase("us", "me", "gems", option);
        program.loop.advance(1ms);
        page->callBack(name, told);
        program.loop.runUntilIdle();
        page->callBack(name, told); // a second answer, for which nobody waits any more
        return bought.resolved() ? toText(bought.value()->amount) + bought.value()->memberId : bought.failure().code();
    }

    TestProgram program;
    Ref<Page> page = make<Page>();
    Ref<PaymentAPI> payment;
};

TEST_F(PagePaymentTest, PaysThroughTheSocialNetwork)
{
    buyWith<PaymentAPIFacebook>();
    const auto *done = "purchaseSuccessCallback", *failed = "purchaseErrorCallback";
    EXPECT_EQ(buy(done, { { "amount", 55 }, { "memberId", "me" } }), "55me");
    // The answer may also be JSON text with the amount as a string. The member is missing from it,
    // so only "60" remains.
    EXPECT_EQ(buy(done, R"({"amount":"60"})", "starter"), "60");
    EXPECT_EQ(page->heard(),
        R"(ex.payment.facebook(["us","me","gems",true]);ex.payment.facebook(["us","me","gems",true,"starter"]);)");
    const std::pair<Value, const char*> failures[] = {
        { { { "error_code", 4201 } }, "cancelled" },
        { { { "error_code", 1383010 }, { "error_message", "Closed" } }, "cancelled" },
        { { { "error_code", 1 }, { "error_message", "No money" } }, "No money" },
        { {}, "unknownError" },
    };
    for (const auto& [error, code] : failures)
        EXPECT_EQ(buy(failed, error), code);
    EXPECT_NE(buy(done, "{"), "0");
}

TEST_F(PagePaymentTest, PaysThroughAGamesPortal)
{
    buyWith<PaymentAPIKongregate>();
    // An empty answer still counts as success here, with amount 0 and the member who asked.
    EXPECT_EQ(buy("kongregatePurchaseSuccessCallback", {}), "0me");
    EXPECT_EQ(page->heard(), R"(ex.payment.kongregate(["us,me,gems"]);)");
    EXPECT_EQ(buy("kongregatePurchaseErrorCallback", {}), "cancelled");
}

}
