#pragma once

#include "edition/Forward.h"
#include "services/payment/BillingExtension.h"

namespace app {

using namespace edition;

// A store for games that run their own server: it asks for confirmation, but takes no money. Purchases are consumed
// immediately, so nothing is stored. With any other server the store is closed.
class TrialStore : public BillingExtension {
public:
    TrialStore(Ref<DeviceAPI> device, bool isOpen)
        : _device(std::move(device))
        , _isOpen(isOpen)
    {
    }

    bool isSupported() const override { return _isOpen; }
    bool setup(const std::string& publicKey) override;
    void getProducts(const std::vector<std::string>& ids) override;
    void purchase(const std::string& productId) override;
    void getPendingPurchases() override { }
    void getHeldPurchases() override { }
    void finish(const Purchase&) override { }
    void consume(const std::string& productId) override;

private:
    void answerLater(Fn<void()> answer);

    const Ref<DeviceAPI> _device; // shows the confirmation
    const bool _isOpen;
};

}
