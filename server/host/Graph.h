#pragma once

#include "server/host/Call.h"

#include <string>
#include <vector>

namespace server {

// A built-in social network for a manager who uses no other. His account and friends are stored next to his clubs.
// Requests are paths with the token of a login, as in the graph APIs of such networks.
class Graph {
public:
    // The fields of a request, besides "method", which names the verb: "get" (also if missing), "post" or "delete".
    static constexpr Field FIELDS[] { text("access_token"), text("name", 4000), several("ids"), several("permissions"),
        several("to"), text("data") };

    Graph(Store& store, double now)
        : _store(store)
        , _now(now)
    {
    }

    // Returns the path of a friend's picture, which needs no token; empty for other paths.
    static std::string pictureAt(std::string_view path);
    // Throws a Refusal for an unknown path or token.
    Value answer(std::string_view path, const Value& fields);

    // Returns the ids of the account's friends who have clubs. Empty when the manager doesn't let the game see them.
    std::vector<std::string> playersAmong(std::string_view account) const;
    // Returns the id of the club that a friend has or may found later; 0 for an unknown person.
    static int clubOf(std::string_view person);
    // Removes the request with that id from the account if it is a gift of that kind. Returns false when there is none.
    bool takeGift(std::string_view account, std::string_view request, std::string_view kind);

private:
    Value logIn(std::string_view name);
    Value grant(Value account, const Value& permissions); // replaces the former permissions
    Value namesOf(const Value& ids) const;
    // Returns either the friends who have clubs or those who have none.
    Value listFriends(const Value& account, bool withClubs) const;
    Value listRequests(const Value& account) const;
    Value listScores(const Value& account) const;
    Value send(Value account, const Value& fields); // sends a request to friends, who may answer with their own
    Value remove(Value account, std::string_view request);

    bool plays(const Value& account, int person) const; // whether this friend has a club
    Value accountOf(std::string_view token) const;
    void save(const Value& account);

    Store& _store;
    const double _now;
};

}
