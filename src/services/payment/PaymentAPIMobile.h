#pragma once

#include "services/payment/PaymentAPI.h"

namespace services {

// Keeps what was bought in the store as a receipt on this device, until the payment server has accepted it.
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
    // Sent with the receipts of that product.
    void saveOption(const std::string& itemId, const std::string& option);
    // False when it could not be stored.
    bool saveReceipt(const Value& receipt);
    // Has the server check a receipt. Never fails: whoever waits for the purchase is told.
    Promise<> verifTransaction(Value receipt, Waiting purchase = {});
    // The server has credited it, so the store may sell it again.
    virtual void consumeItem(const std::string& /*itemId*/) { }

private:
    Value bodyOf(const Value& receipt) const;
    bool acceptsLocally(const Value& receipt) const;
    void acceptLocally(const Value& receipt, const Waiting& purchase);
    void receive(const Value& receipt, const Value& reply, bool isLocal, const Waiting& purchase);
    void forget(const Value& receipt);

    std::string _fullProvider;
    std::string _serverId;
    std::string _memberId;
    Ref<LocalData> _shared;
    Value _transactionParams = Value::record();
};

}
