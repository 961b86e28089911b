#pragma once

#include "game/market/Offer.h"

namespace game {

// Gear of the players: a club's own, at an auction, or in the shop. Only gear at an auction has the data of an Offer.
class Gear : public Offer {
public:
    explicit Gear(std::string type_ = {}, int level_ = 0);

    int gearId = 0;
    std::string type;
    int level = 0; // from 0
    Value typeData; // the type's entry in the configuration; whoever creates the gear sets it

    // Price in the shop.
    double price = NAN;
    std::string priceType; // "money", "premium", else scout points

    // The skill that the gear improves, and by how many points; empty and NaN without typeData.
    std::string carac() const;
    double bonus() const;

    // Turns "shoes_1,gloves_0" into a list of types with their levels. A list is returned without its empty items.
    static Value parseGears(const Value& gears);

    const Fields& fields() const override;
    std::string toString() const; // for the log
};

}
