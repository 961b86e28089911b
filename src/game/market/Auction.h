#pragma once

#include "game/market/Offer.h"
#include "game/player/Player.h"

namespace game {

// A player for sale: clubs bid scout points for him.
class Auction : public Offer {
public:
    explicit Auction(Ref<Player> who = nullptr, double value_ = 0);

    Ref<Player> player;

    const Fields& fields() const override;
    std::string toString() const;
};

}
