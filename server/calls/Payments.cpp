/*
 * Credits a purchase to a member and stores the payment under its receipt. The member comes from
 * the form's key instead of the session, and the amount from the price list. Each refusal comes
 * before the first write, so a refused call leaves the store as it was.
 */
#include "runtime/Numbers.h"
#include "server/host/Call.h"
#include "server/host/Host.h"
#include "server/office/Specials.h"

#include <algorithm>

namespace server {

// Searches the items of each store for the product; the first match wins. The result refers into
// the prices, which must outlive it.
static const Value& itemOf(const Value& prices, const Value& productId)
{
    for (const auto& [store, items] : prices.entries())
        for (const Value& item : items.items())
            if (item["id"] == productId)
                return item;
    throw Refusal("payment.invalidReceipt");
}

static double priceIn(std::string_view text)
{
    // Skips a currency sign in front: "€4.99" is read from the 4. A text without digits costs 0.
    const auto start = text.find_first_of("0123456789");
    return start == text.npos ? 0 : parseFloat(text.substr(start));
}

// Returns the text that identifies the purchase. Each one is credited only once.
static std::string_view receiptOf(const Value& form)
{
    for (const auto* field : { "signedData", "purchaseToken", "receipt" })
        if (const auto receipt = form[field].text(); !receipt.empty())
            return receipt;
    throw Refusal("payment.invalidReceipt");
}

Value verifyPayment(Session& session, const Value& prices, const Value& query, const Value& form)
{
    const auto key = form["key"].text();
    // Only the first dash separates: "3-a-b" gives server "3" and member "a-b". Without a dash the
    // whole key is the server and the member id is empty.
    const auto dash = std::min(key.find('-'), key.size());
    const auto memberId = key.substr(std::min(dash + 1, key.size()));
    Value member = session.store.load("member", memberId);
    if (!member.isRecord())
        throw Refusal("payment.invalidReceipt");
    const Value& item = itemOf(prices, form["productId"]);
    const auto receipt = receiptOf(form);
    if (session.store.load("payment", receipt).isRecord())
        throw Refusal("already_validated");

    const double amount = item["quantity"].number(0) + item["bonus"].number(0);
    const double euros = priceIn(item["price"].text());
    const Value payment { { "serverId", key.substr(0, dash) }, { "memberId", memberId }, { "date", session.now },
        { "amount", amount }, { "eurosTTC", euros }, { "eurosNET", euros / 2 }, { "type", query["provider"] },
        { "pack", query["option"] } };
    member.set("premium", member["premium"].number(0) + amount);
    member.set("isPayer", true);
    session.store.save("member", memberId, member);
    session.store.save("payment", receipt, payment);
    saveSpecial(session.store, memberId, query["option"].text(), session.now);
    return payment;
}

}
