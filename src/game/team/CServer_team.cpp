#include "game/CServer.h"

namespace game {

Promise<Value> CServer::loadTeam(Id teamId)
{
    // No real club.
    if (teamId == 0)
        return resolvedWith(Value::record());
    return request("GET", "/teams", { { "teamId", given(teamId) } });
}

Promise<Value> CServer::loadFriendTeams() { return request("GET", "/teams/friends"); }

Promise<Value> CServer::loadRanking() { return request("GET", "/teams/ranking"); }

Promise<Value> CServer::saveTeam(std::string name, std::string country)
{
    return request("POST", "/teams/edit", { { "name", name }, { "country", country } });
}

Promise<Value> CServer::setSalaries(int moral) { return request("POST", "/teams/salaries", { { "moral", moral } }); }

Promise<Value> CServer::setMatchBonus(double bonus)
{
    return request("POST", "/teams/matchBonus", { { "bonus", bonus } });
}

Promise<Value> CServer::buyMoney(int money)
{
    return request("POST", "/teams/money", { { "money", money } }, FLAGS_ALL);
}

Promise<Value> CServer::buyBuilder() { return request("POST", "/teams/builders", {}, FLAGS_ALL); }

Promise<Value> CServer::buyHeals(int heals, Id teamId)
{
    return request("POST", "/teams/heals", { { "heals", heals }, { "selectedTeamId", given(teamId) } }, FLAGS_ALL);
}

Promise<Value> CServer::buyRecruiterPoints(int points)
{
    return request("POST", "/teams/recruiterPoints", { { "recruiterPoints", points } }, FLAGS_ALL);
}

Promise<Value> CServer::premiumPack() { return request("POST", "/premium/pack"); }

}
