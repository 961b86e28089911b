/*
 * Sends the requests of the inbox to the server: polling, loading the messages, and writing to the
 * teams with the given ids.
 */
#include "game/CServer.h"

namespace game {

Promise<Value> CServer::polling() { return read("/polling", {}, FLAGS_NONE); }

Promise<Value> CServer::loadMessages() { return read("/messages"); }

Promise<Value> CServer::sendMessage(std::string message, std::optional<std::vector<int>> teamIds)
{
    return act(Area::Team, "POST", "/messages", { { "message", message }, { "teamIds", joined(teamIds) } });
}

}
