/*
 * Sends the requests about clubs and returns the server's answers as promises. Loading goes
 * through read, changed settings through set, and purchases through act, the latter two under
 * Area::Team. Nothing is stored here: CTeam, for one, merges the loaded clubs into its cache.
 */
#include "game/CServer.h"

namespace game {

// CTeam also calls this without an id, and takes the club in the answer for the manager's own.
Promise<Value> CServer::loadTeam(Id teamId)
{
    // Id 0 stands for an opponent without a club.
    if (teamId == 0)
        return resolvedWith(Value::record());
    return read("/teams", { { "teamId", given(teamId) } });
}

Promise<Value> CServer::loadFriendTeams() { return read("/teams/friends"); }

Promise<Value> CServer::loadRanking() { return read("/teams/ranking"); }

Promise<Value> CServer::saveTeam(std::string name, std::string country, double price)
{
    return set(Area::Team, "POST", "/teams/edit", { { "name", name }, { "country", country }, { "price", price } });
}

Promise<Value> CServer::setSalaries(double moral)
{
    return set(Area::Team, "POST", "/teams/salaries", { { "moral", moral } });
}

Promise<Value> CServer::setMatchBonus(double bonus)
{
    return set(Area::Team, "POST", "/teams/matchBonus", { { "bonus", bonus } });
}

// Like the purchases of builders, heals and recruiter points, this passes FLAGS_ALL to act;
// premiumPack leaves the flags at their default.
Promise<Value> CServer::buyMoney(int money)
{
    return act(Area::Team, "POST", "/teams/money", { { "money", money } }, FLAGS_ALL);
}

Promise<Value> CServer::buyBuilder(double price)
{
    return act(Area::Team, "POST", "/teams/builders", { { "price", price } }, FLAGS_ALL);
}

Promise<Value> CServer::buyHeals(int heals, Id teamId)
{
    return act(
        Area::Team, "POST", "/teams/heals", { { "heals", heals }, { "selectedTeamId", given(teamId) } }, FLAGS_ALL);
}

Promise<Value> CServer::buyRecruiterPoints(int points)
{
    return act(Area::Team, "POST", "/teams/recruiterPoints", { { "recruiterPoints", points } }, FLAGS_ALL);
}

Promise<Value> CServer::premiumPack() { return act(Area::Team, "POST", "/premium/pack"); }

}
