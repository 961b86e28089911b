/*
 * Lists the fields that are read from JSON and tells whether the tournament is over for the
 * manager's club. The rounds aren't among the fields, as CTournament fills them itself.
 */
#include "game/tournament/Tournament.h"

#include "core/Fields.h"

#include <algorithm>

namespace game {

const Fields& Tournament::fields() const
{
    static const Fields fields {
        { "nbTeams", &Tournament::nbTeams },
        { "maxTeams", &Tournament::maxTeams },
        { "rewards", &Tournament::rewards },
        { "rewardType", &Tournament::rewardType },
        { "code", &Tournament::code },
        { "startTime", &Tournament::startTime },
        { "event", &Tournament::event },
    };
    return fields;
}

bool Tournament::finished() const
{
    // A step of -1, as before the first round, doesn't count as finished.
    if (step < 0 || step >= int(steps.size()))
        return false;
    const auto& round = steps[std::size_t(step)];
    const auto match = std::ranges::find_if(round, [](const auto& each) { return each && each->own(); });
    // Without a match in the current round, the club is already out. Nulls stand for matches whose
    // clubs aren't known yet.
    if (match == round.end())
        return true;
    // A final ends the tournament whether won or lost. In a round of 4 matches, only a defeat
    // does.
    return (*match)->finished() && (round.size() == 1 || (*match)->lost());
}

}
