#pragma once

#include "core/Model.h"
#include "game/Forward.h"

namespace game {

// One side of a match. Its data is that of the club, with what it did in the match.
class MatchTeam : public Model {
public:
    Ref<Team> team; // 0 for a machine's
    std::vector<Ref<Gear>> matchGears;
    unsigned score = 0;
    unsigned spectatorsStart = 0;
    int spectatorsEarned = 0;
    int moneyEarned = 0;
    bool offensiveBonus = false;
    bool defensiveBonus = false;
    unsigned replayScore = 0; // while the match is watched

    int teamId() const;
    std::string name() const;

    void fromJSON(const Value& json, const ModelProvider& provider) override;
    const Fields& fields() const override;
};

}
