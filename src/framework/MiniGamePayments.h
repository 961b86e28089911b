#pragma once

#include "framework/MiniGameController.h"
#include "runtime/Geometry.h"
#include "runtime/Signal.h"

namespace framework {

// Sells premium currency and packs through the device's store, and shows videos and offers that earn it.
class MiniGamePayments : public MiniGameController {
public:
    using MiniGameController::MiniGameController;

    // Language key of the currency's name.
    std::string premiumLangKey = "general.premium";
    // True when the last search has found a rewarded video; false while a search runs.
    bool videosAvailable() const { return _videosAvailable; }
    Signal<bool> signalVideoAvailabilityChanged;

    // Reads the prices from the configuration. Called again when new configuration brings items.
    virtual void init();
    // Called once, after the log-in. Listens to the store and completes purchases that an earlier run left open.
    virtual void initAfterConnect();

    // Opens the store and completes when it is closed. If the store is open already, completes at once.
    virtual Promise<> showPayments();
    // Buys an item. Completes when it is paid, though the server may credit it later. If it fails, the promise
    // rejects, and a message tells the manager, unless he cancelled. For a pack's item, `option` is the pack's name.
    Promise<> purchaseItem(Ref<PaymentItem> item, std::string option = {});
    // Opens the offers of other companies that earn premium currency.
    void showOfferwall();

    // Finds the items that pay for the member's present packs, and returns these packs. An item is null if no
    // configured one fits.
    Promise<std::vector<Ref<Pack>>> loadPacks();
    // Buys a pack, whose item must not be null. The pack is then removed, unless it is permanent.
    Promise<> purchasePack(Ref<Pack> pack);

    // Returns whether the manager has enough premium currency. If not, the store opens.
    bool checkPremium(int quantity);
    // Change the manager's premium currency. With `dispatch` the member's signalChanged follows. The next save tells
    // the server, unless `action` is false because the server knows already. consumePremium() opens the store and
    // returns false when the manager has too little.
    bool consumePremium(int quantity, const std::string& type, const Value& details = {}, bool dispatch = true);
    void earnPremium(
        int quantity, const std::string& type, const Value& details = {}, bool dispatch = true, bool action = true);

    // Searches for a rewarded video and returns true when one can be shown.
    virtual Promise<bool> getVideo(std::string placement);
    // Searches for a video, shows it, and returns true when the manager has earned the reward, which the caller must
    // then give him. With `preload`, the search for the next video starts when this one ends.
    Promise<bool> showVideo(std::string placement, bool preload = false);

protected:
    void construct() override;

    // Loads the manager's new balance. Called again later if it fails.
    virtual Promise<> confirmPurchase();
    // Sets the manager's balance to `premium` of the data that the server has sent with a payment, or loads the balance
    // if the data has none. A game can let the currency fly to its counter from this point of the stage.
    virtual void showPurchaseCredit(const Value& data, Point from);
    // Tells the manager that the purchase is complete. When the dialog is closed, the promise completes with the place
    // on the stage where its button was.
    Promise<Point> showPurchaseComplete();

private:
    void setIAPs(const Value& items);
    Promise<std::vector<Ref<PaymentItem>>> getPayments();
    Promise<> showItems(const std::vector<Ref<PaymentItem>>& items);
    Promise<> payAndUpdateBalance(Ref<PaymentItem> item, std::string option);
    // Shows failures to the manager. Returns false if the item is paid, but not credited yet.
    Promise<bool> pay(Ref<PaymentItem> item, std::string option);
    Promise<> payInStore(Ref<PaymentItem> item, std::string option);
    Promise<bool> updateBalance(); // false if that failed and is tried again later
    void showNotice(const std::string& errorCode);
    void changePremium(int change, const char* analyticsEvent, const std::string& type, Value details, bool action);
    void offerwallItemsReceived();
    void onReceivePayment(const Value& message);
    void onReceivePacks(const Value& message);
    void onReceiveIAPS(const Value& message);
    void checkTransactions();
    void setVideosAvailable(bool available);

    bool _open = false; // true while the store is open or being opened
    bool _videosAvailable = false;
    Value _latestPayment; // the data that the server has sent with it
    Handle _onOffers;
    Handle _confirmation;
};

}
