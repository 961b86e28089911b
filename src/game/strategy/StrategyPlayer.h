#pragma once

#include "game/strategy/StrategyBall.h"

namespace game {

// The way of one player in a play, in yards from the field's corner: the start, and the ends of up to two legs.
class StrategyPlayer : public Model {
public:
    StrategyPlayer() = default;
    explicit StrategyPlayer(const FieldPlayer& player);
    // The way has a single leg, which ends at (x + dx, y + dy).
    StrategyPlayer(double x, double y, double dx = 0, double dy = 0, Ref<StrategyBall> carried = {});

    double x0 = NAN;
    double y0 = NAN;
    // End of the first leg. For a player who stays, this is (x0, y0) or NaN.
    double xf = NAN;
    double yf = NAN;
    // End of the second leg. Without one, this is (xf, yf) or NaN.
    double xf2 = NAN;
    double yf2 = NAN;
    Ref<StrategyBall> ball; // the ball, if he carries it

    const Fields& fields() const override;
};

}
