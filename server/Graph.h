#pragma once

#include "server/Call.h"

#include <string>
#include <vector>

namespace server {

// The social network of a manager who has no other: his account and his friends there last beside his clubs. It is
// asked as the graphs of such networks are, by paths, with the token of a login.
class Graph {
public:
    // The verb may stand among them.
    static constexpr Field FIELDS[] { text("access_token"), text("name", 4000), several("ids"), several("permissions"),
        several("to"), text("data") };

    Graph(Store& store, double now)
        : _store(store)
        , _now(now)
    {
    }

    // The file of a friend's picture, which needs no token; empty for any other path.
    static std::string pictureAt(std::string_view path);
    // Throws a Refusal for a path that it does not know, and for a token that is none.
    Value answer(std::string_view path, const Value& fields);

    // Those friends who have clubs, as far as the game may know of them.
    std::vector<std::string> playersAmong(std::string_view account) const;
    // 0 for whoever is no friend.
    static int clubOf(std::string_view person);
    // Whether a friend has sent that to the account. Each gift counts once.
    bool takeGift(std::string_view account, std::string_view request, std::string_view kind);

private:
    Value logIn(std::string_view name);
    Value grant(Value account, const Value& permissions);
    Value namesOf(const Value& ids) const;
    Value listFriends(const Value& account, bool withClubs) const;
    Value listRequests(const Value& account) const;
    Value listScores(const Value& account) const;
    Value send(Value account, const Value& fields);
    Value remove(Value account, std::string_view request);

    bool plays(const Value& account, int person) const;
    Value accountOf(std::string_view token) const;
    void save(const Value& account);

    Store& _store;
    const double _now;
};

}
