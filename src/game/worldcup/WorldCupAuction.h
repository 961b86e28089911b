#pragma once

#include "game/market/Auction.h"

namespace game {

// The auction of a national team. Clubs bid scout points to lead it. All auctions end at the same time, and only the
// server ends them.
class WorldCupAuction : public Auction {
public:
    int auctionId = 0;
    std::string country;
    int quality = 0;

    bool finished() const override { return false; }
    // Returns the name of the country in the manager's language.
    std::string name() const;

    const Fields& fields() const override;
};

}
