/*
 * Turns calls about a club's players and their training into requests to the server's team area.
 * Each method packs its arguments into named fields, hands them to set() or act() with an HTTP
 * method and a path, and returns the promise without waiting for it or reading the reply. Nothing
 * is checked here and no player is changed, so both are up to the caller.
 */
#include "game/CServer.h"

namespace game {

Promise<Value> CServer::savePlayer(const Model& player, Id teamId)
{
    return set(
        Area::Team, "POST", "/players", { { "player", text(player) }, { "selectedTeamId", given(teamId) } }, FLAG_LOG);
}

Promise<Value> CServer::swapPlayers(int playerId1, int playerId2, int position, Id teamId)
{
    return act(Area::Team, "POST", "/players/swap",
        { { "playerId1", playerId1 }, { "playerId2", playerId2 }, { "position", position },
            { "selectedTeamId", given(teamId) } },
        FLAGS_ALL);
}

Promise<Value> CServer::healPlayer(int playerId, int heals, Id teamId)
{
    return act(Area::Team, "POST", "/players/heal",
        { { "playerId", playerId }, { "quantity", heals }, { "selectedTeamId", given(teamId) } });
}

Promise<Value> CServer::healPlayers(std::vector<int> playerIds, double price, Id teamId)
{
    // The ids travel as one joined field, next to the price the caller worked out for the whole
    // group.
    return set(Area::Team, "POST", "/players/heal/all",
        { { "playerIds", joined(playerIds) }, { "price", price }, { "selectedTeamId", given(teamId) } });
}

Promise<Value> CServer::changePlayerPost(int playerId, std::string post, Id teamId)
{
    return set(Area::Team, "POST", "/players/post",
        { { "playerId", playerId }, { "post", post }, { "selectedTeamId", given(teamId) } }, FLAGS_ALL);
}

Promise<Value> CServer::deletePlayer(int playerId)
{
    // The player's id is the sole field: unlike the other requests here, this one names no team.
    return set(Area::Team, "DELETE", "/players", { { "playerId", playerId } }, FLAGS_ALL);
}

Promise<Value> CServer::startTraining(int type, std::vector<int> playerIds, Id teamId)
{
    return act(Area::Team, "POST", "/trainings",
        { { "type", type }, { "playerIds", joined(playerIds) }, { "selectedTeamId", given(teamId) } });
}

Promise<Value> CServer::premiumTraining(int nb, Id teamId)
{
    return act(Area::Team, "POST", "/trainings/premium", { { "nb", nb }, { "selectedTeamId", given(teamId) } });
}

Promise<Value> CServer::allocateTrainingPoint(int playerId, std::vector<std::string> caracs, Id teamId)
{
    // The names of the skills are joined into one field, and the value sent is 0 whatever the
    // skill.
    return act(Area::Team, "POST", "/trainings/allocate",
        { { "playerId", playerId }, { "carac", joined(caracs) }, { "value", 0 }, { "selectedTeamId", given(teamId) } });
}

Promise<Value> CServer::allocateTrainingPoints(std::vector<int> playerIds, Id teamId)
{
    return set(Area::Team, "POST", "/trainings/allocate/all",
        { { "playerIds", joined(playerIds) }, { "selectedTeamId", given(teamId) } });
}

}
