/*
 * Turns loading achievements, claiming a reward and loading a team's records into server requests;
 * only the claim changes data.
 */
#include "game/CServer.h"

namespace game {

Promise<Value> CServer::loadAchievements() { return read("/achievements"); }

Promise<Value> CServer::completeAchievement(std::string type)
{
    return set(Area::Achievements, "POST", "/achievements", { { "type", type } }, FLAGS_ALL);
}

Promise<Value> CServer::loadRecords(Id teamId) { return read("/records", { { "teamId", given(teamId) } }); }

}
