#include "game/CServer.h"

namespace game {

Promise<Value> CServer::loadHCup(Id teamId)
{
    return request("GET", "/hcup", { { "teamId", given(teamId) } }, FLAGS_ALL);
}

Promise<Value> CServer::leaveHCup() { return request("POST", "/hcup/leave"); }

}
