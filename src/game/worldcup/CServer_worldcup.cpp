/*
 * Sends the requests of the world cup: one read, with other flags when polling, and two changes,
 * for bids and leaving.
 */
#include "game/CServer.h"

namespace game {

Promise<Value> CServer::loadWorldCup(bool polls) { return read("/worldcup", {}, polls ? FLAGS_NONE : FLAGS_DEFAULT); }

Promise<Value> CServer::bidWorldCup(int auctionId, int value)
{
    return set(Area::Nations, "POST", "/worldcup/auctions", { { "auctionId", auctionId }, { "value", value } });
}

Promise<Value> CServer::leaveWorldCup() { return set(Area::WorldCup, "POST", "/worldcup/leave"); }

}
