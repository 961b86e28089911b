/*
 * Maps the calls for guilds, guild wars and the chat to HTTP paths and parameters. Loading goes
 * through read(), while changes go through set() or act() with the Area they concern. The replies
 * are passed on as raw JSON, which classes such as CGuild turn into objects.
 */
#include "core/Model.h"
#include "game/CServer.h"

namespace game {

// One path serves both cases: CGuild leaves out the id to get the manager's own guild.
Promise<Value> CServer::loadGuild(Id guildId) { return read("/guilds", { { "guildId", given(guildId) } }); }

Promise<Value> CServer::createGuild(std::string name)
{
    // PUT creates a guild, while POST to the same path saves an existing one.
    return set(Area::Guild, "PUT", "/guilds", { { "name", name } }, FLAGS_ALL);
}

Promise<Value> CServer::saveGuild(const Model& guild, double price)
{
    Value params = guild.toJSON();
    // The price travels in the same record as the guild's fields. CGuild passes 0 unless the name
    // changes.
    params.set("price", price);
    return set(Area::Guild, "POST", "/guilds", params, FLAGS_ALL);
}

Promise<Value> CServer::saveGuildRights(int teamId, int right)
{
    // `right` is either a title or CGuild::EXCLUDED, so this request also removes members.
    return set(Area::Guild, "POST", "/guilds/rights", { { "teamId", teamId }, { "right", right } });
}

Promise<Value> CServer::joinGuild(int guildId)
{
    return set(Area::Guild, "POST", "/guilds/join", { { "guildId", guildId } });
}

Promise<Value> CServer::leaveGuild() { return set(Area::Guild, "POST", "/guilds/leave"); }

Promise<Value> CServer::inviteGuild(int teamId)
{
    return set(Area::Guild, "POST", "/guilds/invite", { { "teamId", teamId } });
}

Promise<Value> CServer::loadGuildsRanking(std::string name, int offset, int limit, std::string type)
{
    // Serves rankings and searches alike, which differ in whether a name is passed. An offset of
    // 10 with a limit of 10 asks for the second page.
    return read("/guilds/ranking",
        { { "name", given(name) }, { "offset", offset }, { "limit", unlessZero(limit) }, { "type", given(type) } });
}

Promise<Value> CServer::loadRecommendedGuilds(int limit)
{
    return read("/guilds/recommended", { { "limit", unlessZero(limit) } });
}

Promise<Value> CServer::loadWar(Id guildId) { return read("/guilds/war", { { "guildId", given(guildId) } }); }

Promise<Value> CServer::joinWar() { return set(Area::War, "POST", "/guilds/war"); }

Promise<Value> CServer::playWarMatch(int teamId)
{
    // A war match belongs to two areas, so both are combined.
    return set(Area::War | Area::Matches, "POST", "/guilds/war/match", { { "teamId", teamId } });
}

Promise<Value> CServer::swapWarTeams(int teamId1, int teamId2)
{
    return act(Area::War, "POST", "/guilds/war/swap", { { "teamId1", teamId1 }, { "teamId2", teamId2 } });
}

Promise<Value> CServer::loadChatMessages(Value since) { return read("/chats", { { "d", since } }, FLAGS_NONE); }

Promise<Value> CServer::sendChatMessages(Value since, std::string message, std::string type)
{
    // Sends the date as loadChatMessages() does, since the answer can also bring messages of
    // others that came after it.
    return act(
        Area::Chat, "POST", "/chats", { { "d", since }, { "message", given(message) }, { "type", given(type) } });
}

}
