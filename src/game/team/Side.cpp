/*
 * Picks the set of objects for the club or the national team by one flag; the factories differ
 * just in how they work out that flag.
 */
#include "game/team/Side.h"

#include "game/CMain.h"
#include "game/match/Match.h"
#include "game/team/CTeam.h"
#include "game/worldcup/CWorldCup.h"

namespace game {

static Side sideOf(const CMain& root, bool isNation)
{
    // A true flag needs `cworldcup` to be set, since it is dereferenced here.
    if (isNation)
        return { root.cworldcup->cteam, root.cworldcup->cstrategy, nullptr };
    return { root.cteam, root.cstrategy, root.cauction };
}

Side Side::of(const CMain& root, const Ref<Team>& team) { return sideOf(root, team && team->worldcup); }
Side Side::ofMatch(const CMain& root, const Match& match) { return sideOf(root, match.type == Match::TYPE_WORLDCUP); }
Side Side::ofCall(const CMain& root, const Value& params)
{
    const auto nation = root.cworldcup ? root.cworldcup->team : nullptr;
    // Without a national team, && stops before `teamId` is read and the club's side is returned.
    return sideOf(root, nation && params["selectedTeamId"] == Value(nation->teamId));
}

Ref<Team> Side::team() const { return teams->team(); }
Promise<> Side::loadTeam() const { return teams->loadTeam(isNation() ? teams->myTeamId() : std::nullopt); }

}
