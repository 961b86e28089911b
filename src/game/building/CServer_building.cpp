/*
 * Sends the orders about buildings to the server and hands back the promise of its answer. Adding,
 * upgrading and deleting share the path /buildings and differ in the HTTP method: PUT, POST and
 * DELETE. Cancelling and deleting go through set(), the other orders through act(). Prices come
 * from the caller and travel with the order.
 */
#include "game/CServer.h"

namespace game {

Promise<Value> CServer::loadBuildings(Id teamId) { return read("/buildings", { { "teamId", given(teamId) } }); }

Promise<Value> CServer::unlockBuildingPosition(int position, bool premium, double price)
{
    // Passes no flags, while the other orders here pass FLAGS_ALL, so the default of act()
    // applies.
    return act(Area::Buildings, "POST", "/buildings/position",
        { { "position", position }, { "premium", premium }, { "price", price } });
}

Promise<Value> CServer::addBuilding(std::string type, int position, double price)
{
    return act(Area::Buildings, "PUT", "/buildings", { { "type", type }, { "position", position }, { "price", price } },
        FLAGS_ALL);
}

Promise<Value> CServer::upgradeBuilding(int buildingId, double price)
{
    return act(Area::Buildings, "POST", "/buildings", { { "buildingId", buildingId }, { "price", price } }, FLAGS_ALL);
}

Promise<Value> CServer::cancelBuilding(int buildingId)
{
    return set(Area::Buildings, "POST", "/buildings/cancel", { { "buildingId", buildingId } }, FLAGS_ALL);
}

Promise<Value> CServer::accelerateBuilding(int buildingId, double price)
{
    return act(Area::Buildings, "POST", "/buildings/accelerate", { { "buildingId", buildingId }, { "price", price } },
        FLAGS_ALL);
}

Promise<Value> CServer::pickupBuildings(std::vector<int> buildingIds)
{
    // One request covers the whole list: joined() packs the ids into the single field
    // `buildingId`.
    return act(Area::Buildings, "POST", "/buildings/pickup", { { "buildingId", joined(buildingIds) } }, FLAGS_ALL);
}

Promise<Value> CServer::swapBuildings(int buildingId, int position1, int position2)
{
    return act(Area::Buildings, "POST", "/buildings/swap",
        { { "buildingId", buildingId }, { "position1", position1 }, { "position2", position2 } }, FLAGS_ALL);
}

Promise<Value> CServer::deleteBuilding(int buildingId)
{
    return set(Area::Buildings, "DELETE", "/buildings", { { "buildingId", buildingId } }, FLAGS_ALL);
}

}
