#pragma once

#include "game/market/Offer.h"

namespace game {

// What the players wear: a club's own, one at an auction, or one in the shop.
class Gear : public Offer {
public:
    explicit Gear(std::string type_ = {}, int level_ = 0);

    int gearId = 0;
    std::string type;
    int level = 0; // from 0
    Value typeData; // the type's entry in the configuration

    // In the shop.
    double price = NAN;
    std::string priceType; // "money", "premium", else scout points

    // What it improves, and by how much; empty and NaN for an unknown type.
    std::string carac() const;
    double bonus() const;

    // "shoes_1,gloves_0" as a list of types with their levels.
    static Value parseGears(const Value& gears);

    const Fields& fields() const override;
    std::string toString() const;
};

}
