#pragma once

#include "runtime/Loop.h"
#include "services/payment/BillingExtension.h"

#include <map>
#include <set>

// A store on the device. A product can't be bought again before it is consumed. Results come after `delay`.
struct BillingStore : services::BillingExtension {
    bool isSupported() const override { return supported; }
    bool setup(const std::string&) override
    {
        report([this] { broken ? signalSetupFailed.dispatch({ "broken" }) : signalReady.dispatch(); });
        return true;
    }
    void getProducts(const std::vector<std::string>& ids) override
    {
        if (!supported || broken)
            throw std::runtime_error("no store");
        ++queries;
        std::vector<Product> known;
        for (const auto& id : ids)
            if (id != "unknown")
                known.push_back({ id, "4,99 €", 4.99, "EUR" });
        report([this, known] { signalProducts.dispatch(known); });
    }
    void purchase(const std::string& id) override
    {
        report([this, id] {
            if (owned.contains(id))
                return signalPurchaseFailed.dispatch({ "You own it.", "7" }, {});
            owned[id] = { id, Purchase::Purchased, "order" + std::to_string(++orders),
                "signed" + std::to_string(orders), "signature" };
            unfinished.insert(id);
            signalPurchases.dispatch({ owned[id] }, "");
        });
    }
    void getPendingPurchases() override
    {
        for (const auto& id : unfinished)
            report([this, id] { signalPurchases.dispatch({ owned[id] }, ""); });
    }
    void getHeldPurchases() override
    {
        for (const auto& [id, held] : owned)
            report([this, held] { signalPurchases.dispatch({ held }, ""); });
    }
    void finish(const Purchase& purchase) override { unfinished.erase(purchase.productId); }
    void consume(const std::string& id) override
    {
        owned.erase(id);
        report([this] { signalConsumed.dispatch(); });
    }
    // Calls the function after `delay`.
    void report(runtime::Fn<void()> tell) { runtime::Loop::current().after(life(), delay, std::move(tell)); }

    bool supported = true;
    bool broken = false; // the store can't be set up, and asking for products throws
    runtime::Millis delay { 10 };
    int queries = 0, orders = 0;
    std::map<std::string, Purchase> owned;
    std::set<std::string> unfinished; // products whose purchase the game hasn't finished yet
};
