/*
 * Sends the requests about challenges: the list is simply read, while the two posts also name the
 * areas of data they touch.
 */
#include "game/CServer.h"

namespace game {

Promise<Value> CServer::loadChallenges() { return read("/challenges"); }

Promise<Value> CServer::startChallenge(int teamId)
{
    return set(Area::Challenges | Area::Matches, "POST", "/challenges/start", { { "teamId", teamId } });
}

Promise<Value> CServer::replaceChallenge(int teamId)
{
    return act(Area::Challenges, "POST", "/challenges/change", { { "teamId", teamId } });
}

}
