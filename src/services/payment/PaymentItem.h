#pragma once

#include "core/Fields.h"
#include "core/TimeListener.h"
#include "services/Forward.h"

#include <limits>

namespace services {

constexpr double NONE = std::numeric_limits<double>::quiet_NaN();

// Premium currency that can be bought, alone or in a pack.
class PaymentItem : public Model {
public:
    bool loadedByStore = false; // only what the store knows can be bought there
    std::string id;
    std::string price; // as it is shown
    double priceInCurrency = NONE;
    std::string priceCurrencyCode;
    std::uint32_t quantity = 0;
    std::uint32_t bonus = 0; // shown beside the quantity
    std::uint32_t bonusHH = 0; // in its place while the other bonus counts
    std::int32_t uses = -1; // no limit
    bool special = false; // not in the store's list
    double startDate = NONE;
    double endDate = NONE;
    Value packData;
    std::string packName;
    std::string tag;
    std::string image;
    std::string placement;
    double discount = NONE;
    bool hidden = false;
    double trackingPrice = NONE;
    std::string trackingIsoCurrencyCode;

    // Can be bought once.
    bool unique() const { return uses == 1; }
    void setUnique(bool unique) { uses = unique ? 1 : -1; }

    // Counts down the end of a timed offer; null for any other.
    Ref<TimeListener> timeListener;
    // Milliseconds left, less than 0 once it is over; NaN without a countdown.
    double time() const { return timeListener ? timeListener->milliseconds() : NONE; }
    void setTime(double left);
    bool isExpired() const { return time() <= 0; }

    // With a countdown of its own.
    Ref<PaymentItem> clone() const;

    const Fields& fields() const override;
};

}
