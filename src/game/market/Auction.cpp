#include "game/market/Auction.h"

#include "core/Fields.h"
#include "core/TimeUtils.h"
#include "game/market/Bidding.h"
#include "game/team/Team.h"

namespace game {

Auction::Auction(Ref<Player> who, double value_)
    : player(std::move(who))
    , value(value_)
{
}

const Fields& Auction::fields() const
{
    static const Fields fields {
        { "player", &Auction::player },
        { "value", &Auction::value },
        { "valueMax", &Auction::valueMax },
        { "endTime", &Auction::endTime },
        { "team", &Auction::team },
        { "followed", &Auction::followed },
        { "own", &Auction::own },
    };
    return fields;
}

double Auction::relativeTime() const { return endTime - TimeUtils::now(); }

std::string Auction::state() const
{
    return biddingState({ finished(), isSet(valueMax), won, followed && !(own && finished()) });
}

void Auction::reset()
{
    team = nullptr;
    value = valueMax = endTime = NAN;
    followed = false;
}

std::string Auction::toString() const { return "[Auction #" + std::to_string(player ? player->playerId : 0) + "]"; }

} // namespace game
