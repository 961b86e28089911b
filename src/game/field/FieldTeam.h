#pragma once

#include "game/Forward.h"
#include "runtime/Object.h"

#include <vector>

namespace game {

// One side on a field.
class FieldTeam : public Object {
public:
    explicit FieldTeam(Field& owner);

    Field* field;
    std::vector<Ref<FieldPlayer>> players;

    void fromStrategy(const std::vector<Ref<StrategyPlayer>>& ways);
    void setup(const Team& team);
};

}
