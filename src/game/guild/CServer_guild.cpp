#include "core/Model.h"
#include "game/CServer.h"

namespace game {

Promise<Value> CServer::loadGuild(Id guildId) { return request("GET", "/guilds", { { "guildId", given(guildId) } }); }

Promise<Value> CServer::createGuild(std::string name)
{
    return request("PUT", "/guilds", { { "name", name } }, FLAGS_ALL);
}

Promise<Value> CServer::saveGuild(const Model& guild) { return request("POST", "/guilds", guild.toJSON(), FLAGS_ALL); }

Promise<Value> CServer::saveGuildRights(int teamId, int right)
{
    return request("POST", "/guilds/rights", { { "teamId", teamId }, { "right", right } });
}

Promise<Value> CServer::joinGuild(int guildId) { return request("POST", "/guilds/join", { { "guildId", guildId } }); }

Promise<Value> CServer::leaveGuild() { return request("POST", "/guilds/leave"); }

Promise<Value> CServer::inviteGuild(int teamId) { return request("POST", "/guilds/invite", { { "teamId", teamId } }); }

Promise<Value> CServer::loadGuildsRanking(std::string name, int offset, int limit, std::string type)
{
    return request("GET", "/guilds/ranking",
        { { "name", given(name) }, { "offset", offset }, { "limit", unlessZero(limit) }, { "type", given(type) } });
}

Promise<Value> CServer::loadRecommendedGuilds(int limit)
{
    return request("GET", "/guilds/recommended", { { "limit", unlessZero(limit) } });
}

Promise<Value> CServer::loadWar(Id guildId) { return request("GET", "/guilds/war", { { "guildId", given(guildId) } }); }

Promise<Value> CServer::joinWar() { return request("POST", "/guilds/war"); }

Promise<Value> CServer::playWarMatch(int teamId)
{
    return request("POST", "/guilds/war/match", { { "teamId", teamId } });
}

Promise<Value> CServer::swapWarTeams(int teamId1, int teamId2)
{
    return request("POST", "/guilds/war/swap", { { "teamId1", teamId1 }, { "teamId2", teamId2 } });
}

Promise<Value> CServer::loadChatMessages(Value d) { return request("GET", "/chats", { { "d", d } }, FLAGS_NONE); }

Promise<Value> CServer::sendChatMessages(Value d, std::string message, std::string type)
{
    return request("POST", "/chats", { { "d", d }, { "message", given(message) }, { "type", given(type) } });
}

}
