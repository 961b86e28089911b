#include "game/CServer.h"

namespace game {

Promise<Value> CServer::loadBuildings(Id teamId, bool showsError)
{
    return request("GET", "/buildings", { { "teamId", given(teamId) } }, showsError ? FLAGS_DEFAULT : FLAG_LOG);
}

// Each of these changes something, also when it is the same once more.

Promise<Value> CServer::unlockBuildingPosition(int position, bool premium)
{
    return request(
        "POST", "/buildings/position", { { "position", position }, { "premium", premium } }, FLAGS_DEFAULT, false);
}

Promise<Value> CServer::addBuilding(std::string type, int position)
{
    return request("PUT", "/buildings", { { "type", type }, { "position", position } }, FLAGS_ALL, false);
}

Promise<Value> CServer::upgradeBuilding(int buildingId)
{
    return request("POST", "/buildings", { { "buildingId", buildingId } }, FLAGS_ALL, false);
}

Promise<Value> CServer::cancelBuilding(int buildingId)
{
    return request("POST", "/buildings/cancel", { { "buildingId", buildingId } }, FLAGS_ALL, false);
}

Promise<Value> CServer::accelerateBuilding(int buildingId)
{
    return request("POST", "/buildings/accelerate", { { "buildingId", buildingId } }, FLAGS_ALL, false);
}

Promise<Value> CServer::pickupBuildings(std::vector<int> buildingIds)
{
    return request("POST", "/buildings/pickup", { { "buildingId", joined(buildingIds) } }, FLAGS_ALL, false);
}

Promise<Value> CServer::swapBuildings(int position1, int position2)
{
    return request(
        "POST", "/buildings/swap", { { "position1", position1 }, { "position2", position2 } }, FLAGS_ALL, false);
}

Promise<Value> CServer::deleteBuilding(int buildingId)
{
    return request("DELETE", "/buildings", { { "buildingId", buildingId } }, FLAGS_ALL, false);
}

}
