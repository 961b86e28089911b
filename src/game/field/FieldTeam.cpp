/*
 * Creates the places of a side and fills them by index from a play, a formation or a squad. Where
 * the source is shorter, fromStrategy() and setPosts() leave the remaining places as they were,
 * while setup() empties them.
 */
#include "game/field/FieldTeam.h"

#include "game/C.h"
#include "game/field/FieldPlayer.h"
#include "game/strategy/StrategyPlayer.h"
#include "game/team/Team.h"

namespace game {

FieldTeam::FieldTeam(Field& owner)
    : field(&owner)
{
    for (unsigned number = 1; number <= C::PLAYERS_PER_TEAM(); ++number)
        players.push_back(make<FieldPlayer>(*this, number));
}

void FieldTeam::fromStrategy(const std::vector<Ref<StrategyPlayer>>& ways)
{
    for (std::size_t slot = 0; slot < std::min(players.size(), ways.size()); ++slot)
        players[slot]->fromStrategyPlayer(*ways[slot]);
}

void FieldTeam::setPosts(const std::string& type)
{
    const Value& own = C::FORMATIONS()[type];
    // If "A7" has no list of its own, the places come from "A1".
    const Value& places = own.isList() ? own : C::FORMATIONS()[type.substr(0, 1) + "1"];
    for (std::size_t slot = 0; slot < std::min(places.size(), players.size()); ++slot)
        players[slot]->post = places[slot]["post"].toText();
}

void FieldTeam::setup(const Team& team)
{
    for (std::size_t slot = 0; slot < players.size(); ++slot)
        players[slot]->setPlayer(slot < team.players.size() ? team.players[slot] : nullptr);
}

}
