#pragma once

#include "runtime/Value.h"
#include "server/Forward.h"

#include <functional>
#include <string_view>

namespace server {

// The players of a club with their ids, names, posts and places in each formation.
class Lineup {
public:
    explicit Lineup(const Club& club);
    // Takes a list as players() returns it.
    Lineup(int teamId, Value players)
        : _teamId(teamId)
        , _players(std::move(players))
    {
    }

    int teamId() const { return _teamId; }
    // A list of records: playerId, name, post, and `positions`, which holds the player's slot by formation, such as
    // "A1".
    const Value& players() const { return _players; }
    // Returns the id, name and post of the player at a place of a formation, from 0. If the place is free, another
    // player of the club stands in.
    Value at(std::string_view formation, int slot) const;
    // True when the player has a place in an attack or in the defence. Kicks alone tire nobody.
    bool starts(int playerId) const;
    // Returns how good a player of the list is at a place of a formation.
    using Worth = std::function<double(const Value& player, std::string_view formation, const Value& slot)>;
    // Takes a player out for the rest of the match. Substitutes get his places, if possible with the same post. Among
    // those who fit equally, `worth` chooses; without it, the first one plays.
    void replace(const Value& playerId, const Worth& worth = {});

private:
    int _teamId;
    Value _players;
};

}
