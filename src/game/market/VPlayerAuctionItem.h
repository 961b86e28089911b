#pragma once

#include "game/market/Auction.h"
#include "game/player/VPlayerItem.h"

namespace game {

// A row with a player for sale: his age, his salary, the present price and the time left.
class VPlayerAuctionItem : public RowOf<Auction, VPlayerItem> {
protected:
    void construct() override;
    void show(const Ref<Auction>& auction) override;

private:
    static const Column<Auction> COLUMNS[4];
};

}
