/*
 * Works out a side's pass rate and adds its players through createPlayer(), so that a subclass can
 * supply its own kind of record.
 */
#include "game/match/StatisticTeam.h"

#include "game/player/Player.h"

namespace game {

// The cast keeps the fraction: 3 good passes of 4 give 0.75, not 0.
double StatisticTeam::passSuccessRate() const { return double(sum(&StatisticPlayer::passSuccess)) / passes(); }

Ref<StatisticPlayer> StatisticTeam::addPlayer(Ref<Player> player)
{
    const auto added = createPlayer();
    added->player = std::move(player);
    players.push_back(added);
    return added;
}

}
