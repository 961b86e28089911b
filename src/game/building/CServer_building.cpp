#include "game/CServer.h"

namespace game {

Promise<Value> CServer::loadBuildings(Id teamId)
{
    return request("GET", "/buildings", { { "teamId", given(teamId) } });
}

Promise<Value> CServer::unlockBuildingPosition(int position, bool premium)
{
    return request("POST", "/buildings/position", { { "position", position }, { "premium", premium } });
}

Promise<Value> CServer::addBuilding(std::string type, int position)
{
    return request("PUT", "/buildings", { { "type", type }, { "position", position } }, FLAGS_ALL);
}

Promise<Value> CServer::upgradeBuilding(int buildingId)
{
    return request("POST", "/buildings", { { "buildingId", buildingId } }, FLAGS_ALL);
}

Promise<Value> CServer::cancelBuilding(int buildingId)
{
    return request("POST", "/buildings/cancel", { { "buildingId", buildingId } }, FLAGS_ALL);
}

Promise<Value> CServer::accelerateBuilding(int buildingId)
{
    return request("POST", "/buildings/accelerate", { { "buildingId", buildingId } }, FLAGS_ALL);
}

Promise<Value> CServer::pickupBuildings(std::vector<int> buildingIds)
{
    return request("POST", "/buildings/pickup", { { "buildingId", joined(buildingIds) } }, FLAGS_ALL);
}

Promise<Value> CServer::swapBuildings(int position1, int position2)
{
    return request("POST", "/buildings/swap", { { "position1", position1 }, { "position2", position2 } }, FLAGS_ALL);
}

Promise<Value> CServer::deleteBuilding(int buildingId)
{
    return request("DELETE", "/buildings", { { "buildingId", buildingId } }, FLAGS_ALL);
}

}
