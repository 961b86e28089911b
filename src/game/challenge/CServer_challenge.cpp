#include "game/CServer.h"

namespace game {

Promise<Value> CServer::loadChallenges() { return request("GET", "/challenges"); }

Promise<Value> CServer::startChallenge(int teamId)
{
    return request("POST", "/challenges/start", { { "teamId", teamId } });
}

Promise<Value> CServer::replaceChallenge(int teamId)
{
    return request("POST", "/challenges/change", { { "teamId", teamId } });
}

}
