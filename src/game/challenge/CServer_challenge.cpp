#include "game/CServer.h"

namespace game {

Promise<Value> CServer::loadChallenges() { return read("/challenges"); }

Promise<Value> CServer::startChallenge(int teamId)
{
    return set("POST", "/challenges/start", { { "teamId", teamId } });
}

Promise<Value> CServer::replaceChallenge(int teamId)
{
    return act("POST", "/challenges/change", { { "teamId", teamId } });
}

}
