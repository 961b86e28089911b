#pragma once

#include "core/Fields.h"
#include "core/TimeListener.h"
#include "services/Forward.h"

#include <limits>

namespace services {

// Stands for a number that is missing.
constexpr double NONE = std::numeric_limits<double>::quiet_NaN();

// An amount of premium currency for sale, alone or in a pack.
class PaymentItem : public Model {
public:
    bool loadedByStore = false; // true when the device's store knows this item; the store sells no others
    std::string id;
    std::string price; // with its currency, as the store shows it
    double priceInCurrency = NONE;
    std::string priceCurrencyCode;
    std::uint32_t quantity = 0; // of premium currency
    std::uint32_t bonus = 0; // given on top of the quantity
    std::uint32_t bonusHH = 0; // replaces `bonus` while PaymentAPI::hhAvailable()
    std::int32_t uses = -1; // how often the item can be bought, -1 for any number; the client heeds only 1
    bool special = false; // not shown in the shop's usual list
    // A pack is on sale from startDate until endDate, in milliseconds since 1970. A missing date sets no limit.
    double startDate = NONE;
    double endDate = NONE;
    Value packData; // `devices` lists the types of devices for which a pack is; without it, the pack is for all
    // The client reads the following fields from the configuration, but doesn't use them.
    std::string packName;
    std::string tag;
    std::string image;
    std::string placement;
    double discount = NONE;
    bool hidden = false;
    double trackingPrice = NONE;
    std::string trackingIsoCurrencyCode;

    bool unique() const { return uses == 1; }
    void setUnique(bool unique) { uses = unique ? 1 : -1; }

    // Counts down to the end of a timed offer; null for other items.
    Ref<TimeListener> timeListener;
    // Milliseconds left, negative after the end; NaN without a countdown.
    double time() const { return timeListener ? timeListener->milliseconds() : NONE; }
    void setTime(double left); // starts the countdown anew; NaN changes nothing
    bool isExpired() const { return time() <= 0; }

    // Returns the number in the price, such as 4.99 for "4,99 €", or NaN without one.
    double getPriceValue() const;
    // Returns the price with this value in place of its number, which is written by the rules of the language.
    std::string getPriceWithValue(const Value& value, const Lang& lang) const;

    // Returns a copy with its own countdown.
    Ref<PaymentItem> clone() const;

    const Fields& fields() const override;
};

}
