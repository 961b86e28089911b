/*
 * Holds the data of a war and derives its results. The fields come from JSON, while attacks,
 * defenses, scores and the counts of the clubs are worked out by parseMatches() from the matches.
 * Clubs are matched by reference, so a match must refer to the same Team objects as the war's
 * clubs.
 */
#include "game/war/War.h"

#include "core/Fields.h"
#include "core/TimeUtils.h"
#include "game/team/Team.h"

#include <algorithm>

namespace game {

const Fields& War::fields() const
{
    static const Fields fields {
        { "guild", &War::guild },
        { "opponentGuild", &War::opponentGuild },
        { "teams", &War::teams },
        { "opponentTeams", &War::opponentTeams },
        { "matches", &War::matches },
        { "state", &War::state, RESET_IF_MISSING },
        { "endTime", &War::endTime },
        { "last", &War::last, RESET_IF_MISSING },
    };
    return fields;
}

double War::relativeEndTime() const { return endTime - TimeUtils::now(); }

void War::parseMatches()
{
    attacks.clear();
    defenses.clear();
    score = score2 = 0;
    // Sets all counts back before the matches are counted, so repeated calls don't add up.
    for (const auto& fighter : teams)
        fighter->reset(this, guild);
    for (const auto& fighter : opponentTeams)
        fighter->reset(this, opponentGuild);

    for (const auto& match : matches) {
        const auto home = getWarTeam(match->dom ? match->dom->team : nullptr);
        const auto away = getWarTeam(match->ext ? match->ext->team : nullptr);
        // Skips matches in which a side is missing or doesn't fight in this war.
        if (!home || !away)
            continue;
        // The home club is the attacker, so its side decides whose attack this is.
        const bool isAttack = isOurs(home);
        (isAttack ? attacks : defenses).push_back(match);
        if (!match->finished()) {
            ++home->attacksUnderWay;
            continue;
        }
        // Only a clear win counts for the attacker. A 2-2 is a lost attack and a won defense, and
        // changes no score.
        if (match->dom->score > match->ext->score) {
            ++home->attacksWon;
            ++away->defensesLost;
            away->defeater = home->team;
            ++(isAttack ? score : score2);
        } else {
            ++home->attacksLost;
            ++away->defensesWon;
        }
    }
}

Ref<WarTeam> War::getWarTeam(const Ref<Team>& team) const
{
    // The null check keeps a null club from matching a fighter without one.
    for (const auto* side : { &teams, &opponentTeams })
        for (const auto& fighter : *side)
            if (team && fighter->team == team)
                return fighter;
    return nullptr;
}

bool War::isOurs(const Ref<WarTeam>& fighter) const { return fighter && std::ranges::count(teams, fighter); }

std::string War::toString() const
{
    const auto nameOf = [](const Ref<Guild>& side) { return side ? side->toString() : ""; };
    return "[War " + nameOf(guild) + " vs " + nameOf(opponentGuild) + "]";
}

}
