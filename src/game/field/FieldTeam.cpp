#include "game/field/FieldTeam.h"

#include "game/C.h"
#include "game/field/FieldPlayer.h"
#include "game/team/Team.h"

namespace game {

FieldTeam::FieldTeam(Field& owner)
    : field(&owner)
{
    for (unsigned number = 1; number <= C::PLAYERS_PER_TEAM(); ++number)
        players.push_back(make<FieldPlayer>(*this, number));
}

void FieldTeam::setup(const Team& team)
{
    for (std::size_t slot = 0; slot < players.size(); ++slot)
        players[slot]->setPlayer(slot < team.players.size() ? team.players[slot] : nullptr);
}

}
