/*
 * Finds the strategy tab for a message about a player: the first formation that has a place for
 * his post, using the tables that USCStrategy::init() fills.
 */
#include "edition/USCMessage.h"

#include "edition/USCStrategy.h"
#include "game/CMain.h"
#include "game/team/CTeam.h"

#include <algorithm>

namespace edition {

int USCMessage::getStrategyTab(const Message& message) const
{
    const auto player = cmain.cteam->players.find(toInt(message.data["playerId"].toNumber()));
    if (player == cmain.cteam->players.end())
        return 0;
    // The cast holds because USCMain::createStrategy() makes a USCStrategy.
    const auto& plans = static_cast<const USCStrategy&>(*cmain.cstrategy);
    const auto found = std::ranges::find_if(plans.positions, [&](const Ref<Strategy>& formation) {
        return std::ranges::count(plans.postsPerBaseStrategy.at(formation->type), player->second->post);
    });
    // The index follows the sorted order of `positions`. Without a fitting formation it is 0, as
    // for a player who isn't in the club.
    return found == plans.positions.end() ? 0 : int(found - plans.positions.begin());
}

}
