#pragma once

#include "edition/Forward.h"
#include "services/payment/BillingExtension.h"

namespace app {

using namespace edition;

// The store of a game that runs with a server of its own: it asks, but takes no money. Everything it sells is used up
// at once, so it has nothing to remember. With another server it sells nothing.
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
    void report(Fn<void()> tell);

    const Ref<DeviceAPI> _device; // shows its question
    const bool _isOpen;
};

}
