#pragma once

#include "runtime/Value.h"
#include "server/Forward.h"

#include <string_view>

namespace server {

// Who plays for a club: his id, his name, his post, and his place in each formation.
class Lineup {
public:
    explicit Lineup(const Club& club);
    Lineup(int teamId, Value players)
        : _teamId(teamId)
        , _players(std::move(players))
    {
    }

    int teamId() const { return _teamId; }
    const Value& players() const { return _players; }
    // What the game has to know of him. Somebody else plays where nobody has that place.
    Value at(std::string_view formation, int slot) const;
    // He plays in the basic attack or defence.
    bool starts(int playerId) const;
    // Substitutes take his places, of his post where there is one.
    void replace(const Value& playerId);

private:
    int _teamId;
    Value _players;
};

}
