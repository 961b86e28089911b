/*
 * Reads a guild member and its club from the same JSON object, and gives access to the club
 * through a weak reference.
 */
#include "game/guild/GuildTeam.h"

#include "core/Fields.h"
#include "game/team/Team.h"

namespace game {

const Fields& GuildTeam::fields() const
{
    static const Fields fields {
        { "guildTitle", &GuildTeam::guildTitle },
        { "healsSent", &GuildTeam::healsSent },
        { "healsReceived", &GuildTeam::healsReceived },
    };
    return fields;
}

void GuildTeam::fromJSON(const Value& json, const ModelProvider& provider)
{
    Model::fromJSON(json, provider);
    // A club that is still alive is passed on for reading. The local Ref holds it only until this
    // method returns.
    Ref<Team> club = team();
    JSONUtils::setTypedValue(club, json, provider);
    _team = club;
}

Ref<Team> GuildTeam::team() const { return _team.lock(); }

int GuildTeam::teamId() const
{
    const auto club = team();
    return club ? club->teamId : 0;
}

}
