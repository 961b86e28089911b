/*
 * Keeps the results of one club in a war. War::parseMatches() calls reset() to tie the club to its
 * war and clear the counts, then counts anew.
 */
#include "game/war/WarTeam.h"

#include "core/Fields.h"
#include "game/C.h"
#include "game/team/Team.h"
#include "game/war/War.h"

namespace game {

const Fields& WarTeam::fields() const
{
    static const Fields fields {
        { "attacksWon", &WarTeam::attacksWon },
        { "attacksLost", &WarTeam::attacksLost },
        { "defensesWon", &WarTeam::defensesWon },
        { "defensesLost", &WarTeam::defensesLost },
    };
    return fields;
}

void WarTeam::fromJSON(const Value& json, const ModelProvider& provider)
{
    Model::fromJSON(json, provider);
    JSONUtils::setTypedValue(team, json, provider);
}

int WarTeam::teamId() const { return team ? team->teamId : 0; }

bool WarTeam::canAttack() const
{
    // The reference is weak because the war owns its clubs. Without a war the club can't attack.
    const auto war = _war.lock();
    // Unfinished attacks use up the limit, too: if it were 3, two finished and one under way would
    // leave none.
    return war && war->state == War::STATE_RUNNING && attacksMade() < C::WAR_MAX_MATCHES();
}

WarTeam& WarTeam::reset(const Ref<War>& war, const Ref<Guild>& guild)
{
    _war = war;
    // The manager's club may have joined the other guild since the war began.
    if (team && !team->me)
        team->guild = guild;
    attacksWon = attacksLost = attacksUnderWay = defensesWon = defensesLost = 0;
    return *this;
}

}
