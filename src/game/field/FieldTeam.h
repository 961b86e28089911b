#pragma once

#include "game/Forward.h"
#include "runtime/Object.h"

#include <string>
#include <vector>

namespace game {

// One side on a field, with a place for each of its players.
class FieldTeam : public Object {
public:
    explicit FieldTeam(Field& owner);

    Field* field;
    std::vector<Ref<FieldPlayer>> players; // the places; a free one has a null `player`

    // Sets where the players stand and run in a play.
    void fromStrategy(const std::vector<Ref<StrategyPlayer>>& ways);
    // Gives the places the posts of the formation that the play's type names, or else of the side's first one.
    void setPosts(const std::string& type);
    // Gives the places to the first players of the club's squad.
    void setup(const Team& team);
};

}
