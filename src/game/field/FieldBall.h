#pragma once

#include "game/field/FieldElement.h"

namespace game {

class FieldBall : public FieldElement {
public:
    using FieldElement::FieldElement;

    double z = 0; // height above the ground; at 50 the ball is drawn twice as large
    FieldPlayer* player = nullptr; // player who carries the ball, or null
    // Where on his way in a play the carrier passes the ball: 0 to 1 on the first leg, 1 to 2 on the second. Only
    // the editors of plays set it.
    double t = 0;

    // Sets where the ball leaves its carrier and where it flies, but neither `player` nor `t`.
    void setup(const StrategyBall& ball);

    bool arrow() const override; // only on the field of a game plan, not in a match
    bool arrow2() const override { return false; }

protected:
    double margin() const override { return 4; } // yards that the ball may go beyond the lines
};

}
