#pragma once

#include "core/Model.h"
#include "game/Forward.h"

namespace game {

// One side of a match. The server sends the club and its result in the match as one record.
class MatchTeam : public Model {
public:
    Ref<Team> team; // has the id 0 if the server made up the opponent
    std::vector<Ref<Gear>> matchGears;
    unsigned score = 0;
    unsigned spectatorsStart = 0; // number of fans before the match
    int spectatorsEarned = 0; // negative if fans left
    int moneyEarned = 0;
    // As sent; not used.
    bool offensiveBonus = false;
    bool defensiveBonus = false;

    unsigned replayScore = 0; // score at the point of the match that is being watched

    int teamId() const;
    std::string name() const;

    void fromJSON(const Value& json, const ModelProvider& provider) override;
    const Fields& fields() const override;
};

}
