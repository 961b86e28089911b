#pragma once

#include "framework/MiniGameController.h"
#include "runtime/Signal.h"

namespace framework {

// Sells premium currency through the device's store, and knows the offers that the server makes.
class MiniGamePayments : public MiniGameController {
public:
    using MiniGameController::MiniGameController;

    // The key of the currency's name.
    std::string premiumLangKey = "general.premium";
    // Whether there is a video to earn a reward with.
    bool videosAvailable() const { return _videosAvailable; }
    Signal<bool> signalVideoAvailabilityChanged;

    // Again whenever the server changes the prices.
    virtual void init();
    virtual void initAfterConnect();

    // Opens the store, and ends once the player sees it.
    virtual Promise<> showPayments() { return resolvedWith(); }
    // The option goes to the store with it. A failure is shown here.
    Promise<> purchaseItem(Ref<PaymentItem> item, std::string option = {});

    virtual Promise<bool> getVideo(std::string placement);
    // True when the player has earned the reward.
    Promise<bool> showVideo(std::string placement);

protected:
    void construct() override;

    // Finds out what the player has now.
    virtual Promise<> confirmPurchase();
    virtual void showPurchaseCredit(const Value& data);
    // Ends when the player has read it.
    Promise<> showPurchaseComplete();

private:
    void setIAPs(const Value& items);
    Promise<> purchase(Ref<PaymentItem> item, std::string option);
    void onReceivePayment(const Value& message);
    void onReceivePacks(const Value& message);
    void onReceiveIAPS(const Value& message);
    void checkTransactions();
    void setVideosAvailable(bool available);

    bool _videosAvailable = false;
};

}
