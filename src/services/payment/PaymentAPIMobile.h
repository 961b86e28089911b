#pragma once

#include "services/payment/PaymentAPI.h"

namespace services {

// Keeps what was bought in the store as a receipt on this device, with who paid for it, until the payment server has
// accepted it. A purchase that the server hasn't answered fails with "payment.unconfirmed": whoever buys the same once
// more gets what he has paid for already.
class PaymentAPIMobile : public PaymentAPI {
public:
    PaymentAPIMobile(std::string provider, std::string fullProvider, std::string makerUrl);

    // Sent with every receipt.
    void setSubProvider(const std::string& name) { _transactionParams.set("subProvider", name); }

    void checkTransactions(const std::string& serverId, const std::string& memberId) override;

protected:
    void construct() override;

    // Whom the server credits.
    void setMember(const std::string& serverId, const std::string& memberId);
    // Before the store is asked: whatever ends meanwhile, its receipt belongs to this order.
    void saveOrder(const std::string& itemId, const std::string& option);
    // What the member has paid for and nobody has credited yet; nothing when there is none.
    Value openReceipt(const std::string& itemId, const std::string& option) const;
    // Another member has paid for it.
    bool isForeign(const Value& receipt) const;
    // False when it could not be stored.
    bool saveReceipt(const Value& receipt);
    // Has the server check a receipt. Never fails: whoever waits for the purchase is told.
    Promise<> verifTransaction(Value receipt, Waiting purchase = {});
    // The server has credited it, so the store may sell it again.
    virtual void consumeItem(const std::string& /*itemId*/) { }

private:
    // The server and the member, and the pack if it was one.
    Value orderOf(const Value& receipt) const;
    bool isOwn(const Value& order) const;
    Value bodyOf(const Value& receipt, const Value& order) const;
    bool acceptsLocally(const Value& receipt) const;
    void acceptLocally(const Value& receipt, const Waiting& purchase);
    void receive(const Value& receipt, const Value& reply, bool isLocal, const Waiting& purchase);
    void forget(const Value& receipt);
    void askAgain();

    std::string _fullProvider;
    std::string _serverId;
    std::string _memberId;
    Ref<LocalData> _shared;
    Value _transactionParams = Value::record();
    Handle _again;
};

}
