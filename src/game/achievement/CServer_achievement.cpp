#include "game/CServer.h"

namespace game {

Promise<Value> CServer::loadAchievements() { return request("GET", "/achievements"); }

Promise<Value> CServer::completeAchievement(std::string type)
{
    return request("POST", "/achievements", { { "type", type } }, FLAGS_ALL);
}

Promise<Value> CServer::loadRecords(Id teamId) { return request("GET", "/records", { { "teamId", given(teamId) } }); }

}
