#include "game/CServer.h"

namespace game {

Promise<Value> CServer::loadAuctions(std::vector<std::string> posts, int quality, int offset, int limit)
{
    return request("GET", "/auctions",
        { { "posts", joined(posts) }, { "quality", quality }, { "offset", offset }, { "limit", unlessZero(limit) } },
        FLAGS_NONE);
}

Promise<Value> CServer::bidAuction(int playerId, int value)
{
    return request("POST", "/auctions", { { "playerId", playerId }, { "value", value } });
}

Promise<Value> CServer::createAuction(int playerId, int value)
{
    return request("PUT", "/auctions", { { "playerId", playerId }, { "value", value } });
}

Promise<Value> CServer::creditAuctionsVideo() { return request("POST", "/auctions/video", {}, FLAGS_ALL); }

Promise<Value> CServer::loadGearsAuctions(std::vector<std::string> types, int level, int offset, int limit)
{
    return request("GET", "/gears",
        { { "types", joined(types) }, { "level", level }, { "offset", offset }, { "limit", unlessZero(limit) } },
        FLAGS_NONE);
}

Promise<Value> CServer::bidGear(int gearId, int value)
{
    return request("POST", "/gears", { { "gearId", gearId }, { "value", value } });
}

Promise<Value> CServer::buyGear(int gearId) { return request("POST", "/gears/shop/buy", { { "gearId", gearId } }); }

Promise<Value> CServer::refreshGears(bool force)
{
    return request("POST", "/gears/shop/refresh", { { "force", force } });
}

}
