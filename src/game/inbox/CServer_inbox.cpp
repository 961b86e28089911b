#include "game/CServer.h"

namespace game {

Promise<Value> CServer::polling() { return request("GET", "/polling", {}, FLAGS_NONE); }

Promise<Value> CServer::loadMessages() { return request("GET", "/messages"); }

Promise<Value> CServer::sendMessage(std::string message, std::vector<int> teamIds)
{
    return request("POST", "/messages", { { "message", message }, { "teamIds", joined(teamIds) } });
}

}
