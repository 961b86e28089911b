/*
 * Ties a side's fields to the keys of the match record and loads the club from that same record.
 * fromJSON() first passes the gear list through Gear::parseGears(), then lets the base class load
 * the fields, and updates the club last.
 */
#include "game/match/MatchTeam.h"

#include "core/Fields.h"
#include "game/market/Gear.h"
#include "game/team/Team.h"

namespace game {

const Fields& MatchTeam::fields() const
{
    static const Fields fields {
        { "teamId", &MatchTeam::teamId, WRITTEN },
        { "name", &MatchTeam::name, WRITTEN },
        { "score", &MatchTeam::score, WRITTEN },
        { "matchGears", &MatchTeam::matchGears },
        { "spectatorsStart", &MatchTeam::spectatorsStart },
        { "spectatorsEarned", &MatchTeam::spectatorsEarned },
        { "moneyEarned", &MatchTeam::moneyEarned },
        { "offensiveBonus", &MatchTeam::offensiveBonus },
        { "defensiveBonus", &MatchTeam::defensiveBonus },
    };
    return fields;
}

void MatchTeam::fromJSON(const Value& json, const ModelProvider& provider)
{
    Value side = json;
    if (side.has("matchGears"))
        side.set("matchGears", Gear::parseGears(side["matchGears"]));
    // Remembered because the load below overwrites it. A load that raises 14 to 21 sets
    // replayScore to 21, while one that brings 21 again leaves a replay that stands at 7 there.
    const unsigned former = score;
    Model::fromJSON(side, provider);
    // A replay keeps its own score while its match is loaded again.
    if (score != former)
        replayScore = score;
    // A record without a club's id leaves the present club as it is.
    if (json.has("teamId"))
        JSONUtils::setTypedValue(team, json, provider);
}

int MatchTeam::teamId() const { return team ? team->teamId : 0; }
std::string MatchTeam::name() const { return team ? team->name() : ""; }

}
