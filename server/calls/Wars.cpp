/*
 * Answers the calls about guild wars. Showing a war works for the guild that is named, while the
 * other calls start from the manager's own guild. Declaring a war and swapping clubs ask for
 * GuildMember::Admin, attacking names no rank.
 */
#include "server/guild/Wars.h"
#include "server/guild/Guilds.h"
#include "server/office/Office.h"

namespace server {

static Value load(Office& office, const Value& guildId)
{
    const auto guild = Guilds(office).named(guildId);
    Wars wars(office);
    return wars.describe(*guild, wars.of(guild->guildId));
}

// Throws instead of returning null, so swap and attack can dereference the result without a check
// of their own.
static Ref<War> running(Office& office, const Guild& guild)
{
    const auto war = Wars(office).of(guild.guildId);
    if (!war)
        throw Refusal("guild.war.closed");
    return war;
}

static Value join(Office& office)
{
    const auto guild = Guilds(office).own(GuildMember::Admin);
    Wars wars(office);
    return wars.describe(*guild, wars.declare(*guild));
}

static void swap(Office& office, int teamId1, int teamId2)
{
    const auto war = running(office, *Guilds(office).own(GuildMember::Admin));
    Wars(office).swap(*war, teamId1, teamId2);
}

static Value attack(Office& office, int teamId)
{
    const auto war = running(office, *Guilds(office).own());
    return Fixtures(office).describe(*Wars(office).attack(*war, teamId));
}

std::vector<Call> warCalls()
{
    return {
        Office::call("GET", "/guilds/war", load, id("guildId")),
        Office::call("POST", "/guilds/war", join),
        Office::call("POST", "/guilds/war/swap", swap, club("teamId1"), club("teamId2")),
        Office::call("POST", "/guilds/war/match", attack, club("teamId")),
    };
}

}
