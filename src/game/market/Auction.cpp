/*
 * Extends an offer with the player for sale and adds its fields to those of Offer.
 */
#include "game/market/Auction.h"

#include "core/Fields.h"

namespace game {

Auction::Auction(Ref<Player> who, double value_)
    : player(std::move(who))
{
    // Inherited, so the initializer list can't set it.
    value = value_;
}

const Fields& Auction::fields() const
{
    static const Fields fields { Offer::fields(), { { "player", &Auction::player }, { "own", &Auction::own } } };
    return fields;
}

// Without a player, the number is 0.
std::string Auction::toString() const { return "[Auction #" + std::to_string(player ? player->playerId : 0) + "]"; }

}
