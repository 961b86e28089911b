#include "server/Wars.h"
#include "server/Guilds.h"
#include "server/Office.h"

namespace server {

static Value load(Office& office, const Value& fields)
{
    const Guilds guilds(office);
    const auto guild = fields.has("guildId") ? guilds.find(whole(fields["guildId"])) : guilds.own();
    if (!guild)
        throw Refusal("guild.notFound");
    Wars wars(office);
    return wars.describe(*guild, wars.of(guild->guildId));
}

// For those who lead it.
static Ref<Guild> command(Office& office)
{
    const auto guild = Guilds(office).own();
    if (guild->memberOf(office.club->teamId)->guildTitle < GuildMember::Admin)
        throw Refusal("guild.noRight");
    return guild;
}

static Ref<War> running(Office& office, const Guild& guild)
{
    const auto war = Wars(office).of(guild.guildId);
    if (!war)
        throw Refusal("guild.war.closed");
    return war;
}

static Value join(Office& office, const Value&)
{
    const auto guild = command(office);
    Wars wars(office);
    return wars.describe(*guild, wars.declare(*guild));
}

static Value swap(Office& office, const Value& fields)
{
    const auto war = running(office, *command(office));
    Wars(office).swap(*war, whole(fields["teamId1"]), whole(fields["teamId2"]));
    return nullptr;
}

static Value attack(Office& office, const Value& fields)
{
    const auto war = running(office, *Guilds(office).own());
    return Fixtures(office).describe(*Wars(office).attack(*war, whole(fields["teamId"])));
}

std::span<const Call> warCalls()
{
    static const Call CALLS[] {
        { "GET", "/guilds/war", Office::call(load) },
        { "POST", "/guilds/war", Office::call(join) },
        { "POST", "/guilds/war/swap", Office::call(swap) },
        { "POST", "/guilds/war/match", Office::call(attack) },
    };
    return CALLS;
}

}
