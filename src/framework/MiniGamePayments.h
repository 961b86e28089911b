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

    // Opens the store, which is there once, and ends when the manager has left it.
    virtual Promise<> showPayments();
    // The option goes to the store with it. Ends when it is paid, though the server may credit it later. A failure is
    // shown here.
    Promise<> purchaseItem(Ref<PaymentItem> item, std::string option = {});
    // Others pay for these with premium currency.
    void showOfferwall();

    // The member's, each with its item in the store.
    Promise<std::vector<Ref<Pack>>> loadPacks();
    // It is gone then, unless it is permanent.
    Promise<> purchasePack(Ref<Pack> pack);

    // The store opens when the manager has less.
    bool checkPremium(int quantity);
    // The server hears of these with the next save. False when the manager has less.
    bool consumePremium(int quantity, const std::string& type, const Value& details = {}, bool dispatch = true);
    void earnPremium(
        int quantity, const std::string& type, const Value& details = {}, bool dispatch = true, bool action = true);

    virtual Promise<bool> getVideo(std::string placement);
    // True when the manager has earned the reward. The next video may be looked for at its end.
    Promise<bool> showVideo(std::string placement, bool preload = false);

protected:
    void construct() override;

    // Finds out what the manager has now; asked again when it fails.
    virtual Promise<> confirmPurchase();
    virtual void showPurchaseCredit(const Value& data);
    // Ends when it has left the screen.
    Promise<> showPurchaseComplete();

private:
    void setIAPs(const Value& items);
    Promise<std::vector<Ref<PaymentItem>>> getPayments();
    Promise<> showItems(const std::vector<Ref<PaymentItem>>& items);
    Promise<> purchase(Ref<PaymentItem> item, std::string option);
    Promise<bool> pay(Ref<PaymentItem> item, std::string option);
    Promise<> buy(Ref<PaymentItem> item, std::string option);
    Promise<bool> confirm();
    void tell(const std::string& code);
    void changePremium(int change, const char* event, const std::string& type, Value details, bool action);
    void offerwallItemsReceived();
    void onReceivePayment(const Value& message);
    void onReceivePacks(const Value& message);
    void onReceiveIAPS(const Value& message);
    void checkTransactions();
    void setVideosAvailable(bool available);

    bool _open = false; // the store, or on its way
    bool _videosAvailable = false;
    Handle _onOffers;
    Handle _confirmation;
};

}
