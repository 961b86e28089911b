/*
 * Turns the calls for plays and plans into server requests, each with the team's id passed through
 * given(). Loading uses read(), saving uses act() with the whole model as text, and switching or
 * deleting uses set() with just ids and flags. CStrategy awaits the promises and updates its own
 * plans.
 */
#include "game/CServer.h"

namespace game {

Promise<Value> CServer::loadStrategies(Id teamId) { return read("/strategy", { { "selectedTeamId", given(teamId) } }); }

Promise<Value> CServer::saveStrategy(const Model& strategy, Id teamId)
{
    return act(
        Area::Plans, "POST", "/strategy", { { "strategy", text(strategy) }, { "selectedTeamId", given(teamId) } });
}

// `strategyId` may be negative for a play that is only offered. The reply can then carry a new id,
// which CStrategy::sendEnabled() gives to the play.
Promise<Value> CServer::enableStrategy(int strategyId, bool enabled, Id teamId)
{
    return set(Area::Plans, "POST", "/strategy/enable",
        { { "strategyId", strategyId }, { "enabled", enabled }, { "selectedTeamId", given(teamId) } }, FLAGS_ALL);
}

Promise<Value> CServer::deleteStrategy(int strategyId, Id teamId)
{
    return set(Area::Plans, "DELETE", "/strategy",
        { { "strategyId", strategyId }, { "selectedTeamId", given(teamId) } }, FLAGS_ALL);
}

// text(group) is evaluated during the call itself. CStrategy::saveGroup() relies on this, as it
// changes `savedData` before it awaits the reply.
Promise<Value> CServer::saveStrategyGroup(const Model& group, Id teamId)
{
    return act(
        Area::Plans, "POST", "/strategy/group", { { "group", text(group) }, { "selectedTeamId", given(teamId) } });
}

Promise<Value> CServer::enableStrategyGroup(int groupId, bool enabled, Id teamId)
{
    return set(Area::Plans, "POST", "/strategy/group/enable",
        { { "groupId", groupId }, { "enabled", enabled }, { "selectedTeamId", given(teamId) } }, FLAGS_ALL);
}

Promise<Value> CServer::enableStrategies(int groupId, bool enabled, Id teamId)
{
    return set(Area::Plans, "POST", "/strategy/enable/all",
        { { "groupId", groupId }, { "enabled", enabled }, { "selectedTeamId", given(teamId) } }, FLAGS_ALL);
}

Promise<Value> CServer::deleteStrategyGroup(int groupId, Id teamId)
{
    return set(Area::Plans, "DELETE", "/strategy/group",
        { { "groupId", groupId }, { "selectedTeamId", given(teamId) } }, FLAGS_ALL);
}

}
