/*
 * Turns calls about player auctions and gear into HTTP requests to the server and returns the
 * answers as raw values. Lookups go through read(), while requests that change something go
 * through set() or act(), which also take the Area of the data concerned. One path can serve
 * several requests, so the HTTP method matters as much as the path.
 */
#include "game/CServer.h"

namespace game {

Promise<Value> CServer::loadAuctions(std::optional<std::vector<std::string>> posts, int quality, int offset, int limit)
{
    return read("/auctions",
        { { "posts", joined(posts) }, { "quality", quality }, { "offset", offset }, { "limit", unlessZero(limit) } },
        FLAGS_NONE);
}

Promise<Value> CServer::bidAuction(int playerId, int value)
{
    return set(Area::Players, "POST", "/auctions", { { "playerId", playerId }, { "value", value } });
}

// Differs from bidAuction() only in PUT instead of POST: with POST, the same arguments would place
// a bid.
Promise<Value> CServer::createAuction(int playerId, int value)
{
    return set(Area::Players, "PUT", "/auctions", { { "playerId", playerId }, { "value", value } });
}

Promise<Value> CServer::checkSale(int playerId)
{
    return read("/auctions/sale", { { "playerId", playerId } }, FLAG_LOG);
}

Promise<Value> CServer::creditAuctionsVideo() { return act(Area::Players, "POST", "/auctions/video", {}, FLAGS_ALL); }

Promise<Value> CServer::loadGearsAuctions(
    std::optional<std::vector<std::string>> types, int level, int offset, int limit)
{
    return read("/gears",
        { { "types", joined(types) }, { "level", level }, { "offset", offset }, { "limit", unlessZero(limit) } },
        FLAGS_NONE);
}

Promise<Value> CServer::bidGear(int gearId, int value)
{
    return set(Area::Gears, "POST", "/gears", { { "gearId", gearId }, { "value", value } });
}

Promise<Value> CServer::buyGear(int gearId, double price)
{
    return set(Area::Gears, "POST", "/gears/shop/buy", { { "gearId", gearId }, { "price", price } });
}

Promise<Value> CServer::refreshGears(bool force)
{
    return act(Area::Gears, "POST", "/gears/shop/refresh", { { "force", force } });
}

}
