#pragma once

#include "services/payment/PaymentAPI.h"

namespace services {

// Stores each purchase as a receipt on this device, with the member who paid, until the payment server has accepted it
// or refused it too often. If the server doesn't answer, a purchase fails with UNCONFIRMED, unless acceptLocalPayment
// has credited it already. Buying the same item again then credits the stored receipt without a new payment.
class PaymentAPIMobile : public PaymentAPI {
public:
    // `provider` names the store in requests to the payment server, `fullProvider` in payments credited on this device.
    // `makerUrl` is the web site that verifies payments.
    PaymentAPIMobile(std::string provider, std::string fullProvider, std::string makerUrl);

    // Sets a name that is sent with every receipt.
    void setSubProvider(const std::string& name) { _transactionParams.set("subProvider", name); }

    void checkTransactions(const std::string& serverId, const std::string& memberId) override;

protected:
    void construct() override;

    // Sets the member who buys from now on. Stored receipts stay with those who paid.
    void setMember(const std::string& serverId, const std::string& memberId);
    // Stores who buys what, before the store is asked. The receipt that follows, even in another run, belongs to this
    // order.
    void saveOrder(const std::string& itemId, const std::string& option);
    // Returns the receipt of an item that this member has paid for but not been credited; nothing when there is none.
    Value findUncredited(const std::string& itemId, const std::string& option) const;
    // True when another member has paid for this receipt.
    bool isForeign(const Value& receipt) const;
    // Returns false when the receipt could not be stored.
    bool saveReceipt(const Value& receipt);
    // Has the server verify a stored receipt, and resolves or rejects the purchase that waits for it. Never fails.
    // Before setMember(), or for a receipt of another game server, it does nothing, and the purchase stays open.
    Promise<> verifTransaction(Value receipt, Waiting purchase = {});
    // Uses up an item that is credited or given up, so that the store can sell it again.
    virtual void consumeItem(const std::string& /*itemId*/) { }

private:
    // Returns who bought this receipt's item: the server, the member, and the pack's name, if any, as `option`.
    Value orderOf(const Value& receipt) const;
    bool isOwn(const Value& order) const;
    Value bodyOf(const Value& receipt, const Value& order) const;
    // True when this receipt is credited at once, and the server verifies it later.
    bool acceptsLocally(const Value& receipt) const;
    void acceptLocally(const Value& receipt, const Waiting& purchase);
    void applyReply(const Value& receipt, const Value& reply, bool isLocal, const Waiting& purchase);
    void removeReceipt(const Value& receipt);
    void retryLater(); // verifies again the receipts that the server has never answered

    std::string _fullProvider;
    std::string _serverId;
    std::string _memberId;
    Ref<LocalData> _shared; // orders and receipts
    Value _transactionParams = Value::record();
    Handle _retry;
};

}
