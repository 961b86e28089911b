#pragma once

#include "core/Fields.h"
#include "core/SecureValue.h"
#include "framework/Forward.h"
#include "runtime/Signal.h"

#include <map>

namespace framework {

// The manager's account: who he is, what he may buy, and the game's own data about him.
class Member : public Model {
public:
    Member();
    ~Member() override;

    // Of a new member; the device's own when it is empty.
    static std::string DEFAULT_LANGUAGE;
    static std::string firstLanguage();

    std::string sid; // the session
    std::string c; // the code that logs in
    std::string memberId;
    std::string pseudo = "Anonymous";
    std::uint32_t rights = 0;
    std::string source;
    bool isPayer = false;
    std::string country = "US";
    double registrationTime = 0;
    double connectionTime = 0;
    std::string language;

    Value popups = Value::list();
    std::vector<Ref<PaymentItem>> iaps;
    std::vector<Ref<Pack>> packs;

    // Linked accounts of other services.
    std::string appleId;
    std::string appleSignInId;
    std::string playstoreId;
    std::string facebookId;
    std::string facebookAuth;
    std::vector<Ref<FacebookFriend>> facebookFriends;
    // By the names of these fields, those that he has signed out of on this device: the server still names them.
    Value signedOut = Value::record();

    // What the manager did and the server does not know yet.
    Value actions = Value::list();
    // Free for the game, and as the server last confirmed it.
    Value data = Value::record();
    Value oldData;

    std::int32_t premium() const { return _premium.integer(); }
    void setPremium(std::int32_t premium) { _premium.setValue(premium); }

    Signal<> signalChanged;
    Signal<> signalIAPsChanged;
    Signal<> signalPacksChanged;

    // Moments by name, in milliseconds from now; minus infinity for one that was never set.
    double getTime(std::string_view name) const;
    void setTime(const std::string& name, double left);
    void setTimeDate(const std::string& name, double date) { _times[name] = date; }
    Value times() const;
    // Each given by what has passed since.
    void setTimes(const Value& elapsed);

    bool hasPopups() const { return popups.size(); }
    bool isGuestUsername() const;

    bool hasNewPacks() const;
    bool hasAvailablePacks() const;
    bool hasExpiredPacks() const;
    void clearExpiredPacks();
    // As a prefix it stands for every name that begins so.
    std::vector<Ref<Pack>> getPacksByName(std::string_view name, bool asPrefix = true) const;
    Ref<Pack> getPackByName(std::string_view name, bool asPrefix = true) const;
    Ref<Pack> getPackByPricepoint(std::string_view pricepoint) const;
    bool hasExpiredIAPs() const;

    const Fields& fields() const override;

private:
    SecureValue _premium { 0 };
    std::map<std::string, double, std::less<>> _times;
};

}
