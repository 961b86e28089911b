/*
 * Maps the guild's JSON keys to its members and makes copies for editing. The copy takes two
 * routes: clone() sends the guild through toJSON() and fromJSON(), then assigns by hand some
 * members that aren't marked WRITTEN or, like `own`, aren't in the table.
 */
#include "game/guild/Guild.h"

#include "core/Fields.h"

namespace game {

const Fields& Guild::fields() const
{
    static const Fields fields {
        { "guildId", &Guild::guildId, WRITTEN },
        { "name", &Guild::name, WRITTEN },
        { "country", &Guild::country, WRITTEN },
        { "description", &Guild::description, WRITTEN },
        { "isPublic", &Guild::isPublic, WRITTEN },
        { "pointsRequired", &Guild::pointsRequired, WRITTEN },
        { "nbTeams", &Guild::nbTeams },
        { "maxTeams", &Guild::maxTeams },
        { "spectators", &Guild::spectators },
        { "teams", &Guild::teams },
        { "invited", &Guild::invited },
        { "loadWar", &Guild::loadWar },
        { "warWins", &Guild::warWins },
        { "warPoints", &Guild::warPoints },
        { "warDraws", &Guild::warDraws },
        { "warLosses", &Guild::warLosses },
        { "renamePrice", &Guild::renamePrice },
    };
    return fields;
}

Ref<Guild> Guild::clone(Ref<Guild> target) const
{
    const auto copy = JSONUtils::fromJSON(target ? target : make<Guild>(), toJSON());
    copy->nbTeams = nbTeams;
    copy->maxTeams = maxTeams;
    copy->spectators = spectators;
    copy->own = own;
    // This copies the vector but not the members in it. Adding an entry to the copy leaves the
    // original list alone, while changing a GuildTeam shows in both guilds.
    copy->teams = teams;
    return copy;
}

std::string Guild::toString() const { return "[Guild #" + std::to_string(guildId) + " \"" + name + "\"]"; }

}
