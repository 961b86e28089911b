#pragma once

#include "game/field/FieldElement.h"

namespace game {

class FieldBall : public FieldElement {
public:
    using FieldElement::FieldElement;

    double z = 0; // above the ground
    FieldPlayer* player = nullptr; // who carries it
    double t = 0; // on his way in a play: up to 1 on the first leg, up to 2 on the second

    void setup(const StrategyBall& ball);

    bool arrow() const override;
    bool arrow2() const override { return false; }

protected:
    double margin() const override { return 4; }
};

}
