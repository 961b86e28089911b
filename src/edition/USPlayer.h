#pragma once

#include "edition/Forward.h"
#include "game/player/Player.h"

namespace edition {

class USPlayer : public Player {
public:
    Value positions = Value::record(); // place by type of formation, such as "A1"; missing or BENCH if on the bench

    // Skills, whose highest possible value grows with the club's league level; NaN while unknown.
    double speed = NAN;
    double endurance = NAN;
    double attackSpeed = NAN;
    double defenseSpeed = NAN;
    double acceleration = NAN;
    double accelerationWithBall = NAN;
    double passForce = NAN;
    double passPrecision = NAN;
    double passDistancePrecision = NAN;
    double passReception = NAN;
    double passReceptionRange = NAN;
    double kickForce = NAN;
    double kickPrecision = NAN;
    double kickReception = NAN;
    double kickReceptionRange = NAN;
    double fumble = NAN;
    double antiFumble = NAN;
    double dodge = NAN;
    double antiDodge = NAN;
    double block = NAN;
    double dribble = NAN;
    double tackle = NAN;
    double strength = NAN;
    double toughness = NAN;

    static constexpr int BENCH = -1;
    // Returns the player's place in a type of formation, from 0, or BENCH.
    int getPosition(std::string_view type) const;
    void setPosition(std::string_view type, int slot) { positions.set(type, slot); }

    std::string title() const override { return name; }
    std::string replayName() const override; // the name with the short form of the post

    const Fields& fields() const override;
};

}
