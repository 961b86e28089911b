#pragma once

#include "core/Fields.h"
#include "core/SecureValue.h"
#include "framework/Forward.h"
#include "runtime/Signal.h"

#include <map>

namespace framework {

// The manager's account: identity, purchases, linked services and the game's own data.
class Member : public Model {
public:
    Member();
    ~Member() override;

    // Language of a new member; the device's language when empty.
    static std::string DEFAULT_LANGUAGE;
    static std::string firstLanguage();

    std::string sid; // session id
    std::string c; // login code
    std::string memberId;
    std::string pseudo = "Anonymous";
    std::uint32_t rights = 0;
    std::string source;
    bool isPayer = false;
    std::string country = "US";
    double registrationTime = 0; // age of the account in milliseconds, when the server sent it
    double connectionTime = 0; // sent by the server, and not used
    std::string language;

    Value popups = Value::list(); // announcements, for MiniGameUI::showPopup()
    std::vector<Ref<PaymentItem>> iaps; // items for sale in the store
    std::vector<Ref<Pack>> packs; // offers, some only for a time

    // Linked accounts of other services.
    std::string appleId;
    std::string appleSignInId;
    std::string playstoreId;
    std::string facebookId;
    std::string facebookAuth;
    std::vector<Ref<FacebookFriend>> facebookFriends;
    // True by the name of each field above whose service the manager has signed out of on this device. The server still
    // sends the field's value.
    Value signedOut = Value::record();

    // Actions that the server has not received yet.
    Value actions = Value::list();
    // The game's own data, and the version that the server has last confirmed.
    Value data = Value::record();
    Value oldData;
    // The age of the data when it was loaded, in milliseconds: since it was saved on this device or, if the server has
    // told that, on the server.
    double dataSaveTime = std::numeric_limits<double>::quiet_NaN();

    std::int32_t premium() const { return _premium.integer(); }
    void setPremium(std::int32_t premium) { _premium.setValue(premium); }

    Signal<> signalChanged; // dispatched by the code that changes the account, not by the setters
    Signal<> signalIAPsChanged;
    Signal<> signalPacksChanged;

    // Named times, in milliseconds from now; minus infinity for a name that was never set.
    double getTime(std::string_view name) const;
    void setTime(const std::string& name, double left);
    Value times() const; // all of them, by name
    // Sets a named time to a date, in milliseconds since 1970.
    void setTimeDate(const std::string& name, double date) { _times[name] = date; }
    // Sets named times by the milliseconds that have passed since each: the opposite sign of times().
    void setTimes(const Value& elapsed);

    bool hasPopups() const { return popups.size(); }
    bool isGuestUsername() const; // whether `pseudo` begins with "guest_"

    bool hasNewPacks() const;
    bool hasAvailablePacks() const;
    bool hasExpiredPacks() const;
    void clearExpiredPacks();
    // With asPrefix, finds packs whose name begins with `name`.
    std::vector<Ref<Pack>> getPacksByName(std::string_view name, bool asPrefix = true) const;
    Ref<Pack> getPackByName(std::string_view name, bool asPrefix = true) const;
    // Finds a pack by its price in dollars, such as "4.99".
    Ref<Pack> getPackByPricepoint(std::string_view pricepoint) const;
    bool hasExpiredIAPs() const;

    const Fields& fields() const override;

private:
    SecureValue _premium { 0 };
    std::map<std::string, double, std::less<>> _times;
};

}
