#pragma once

#include "core/Model.h"
#include "game/Forward.h"
#include "runtime/Numbers.h"
#include "runtime/Signal.h"

namespace game {

// A special offer to one club for a limited time.
class PremiumPack : public Model {
public:
    std::string name;
    std::string price; // in dollars, as in the id of the store's item: "4.99"
    // The store's item with that price, which CPayments::getPremiumPackItem() looks up; null before, or if there is
    // none.
    Ref<PaymentItem> item;
    int index = 0; // index of the item in PaymentAPI::items(); chooses the picture
    unsigned level = 0; // as sent; not used
    bool popup = false; // opens by itself
    bool displayed = false; // the manager has seen the offer

    // What the club gets in addition to the store's item.
    std::string playerPost; // empty without a player
    // If the offer doesn't tell these two, getPremiumPackItem() sets them.
    double playerQuality = NAN;
    double playerAge = NAN;
    unsigned playerSalary = 0; // for one day; 0 if the offer doesn't tell it
    unsigned premium = 0;
    unsigned money = 0;
    unsigned heals = 0;
    unsigned recruiterPoints = 0;
    unsigned leagueLevel = 0; // number of leagues that the club rises
    unsigned attributes = 0; // training points for each player

    Signal<> signalUpdated; // not sent if the same offer is loaded again

    // Does nothing if the same offer is read again.
    void fromJSON(const Value& json, const ModelProvider& provider) override;
    const Fields& fields() const override;
    std::string toString() const { return "[PremiumPack " + name + "]"; }

private:
    Value _offer; // as received; the fields may have been completed since
};

}
