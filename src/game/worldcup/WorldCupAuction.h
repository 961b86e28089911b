#pragma once

#include "game/market/Auction.h"

namespace game {

// A national team: clubs bid scout points to lead it. Its end is that of all, and the server settles it.
class WorldCupAuction : public Auction {
public:
    int auctionId = 0;
    std::string country;
    int quality = 0;

    bool finished() const override { return false; }
    // In the manager's language.
    std::string name() const;

    const Fields& fields() const override;
};

}
