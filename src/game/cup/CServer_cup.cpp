/*
 * Sends the requests to load a cup and to leave one.
 */
#include "game/CServer.h"

namespace game {

Promise<Value> CServer::loadHCup(Id teamId) { return read("/hcup", { { "teamId", given(teamId) } }, FLAGS_ALL); }

Promise<Value> CServer::leaveHCup() { return set(Area::Cup, "POST", "/hcup/leave"); }

}
