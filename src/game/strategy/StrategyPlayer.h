#pragma once

#include "game/strategy/StrategyBall.h"

namespace game {

// The way of one player in a play, in field units: the start, and the ends of up to two legs.
class StrategyPlayer : public Model {
public:
    StrategyPlayer() = default;
    explicit StrategyPlayer(const FieldPlayer& player);
    // The way has a single leg, which ends at (x + dx, y + dy).
    StrategyPlayer(double x, double y, double dx = 0, double dy = 0, Ref<StrategyBall> carried = {});

    double x0 = NAN;
    double y0 = NAN;
    double xf = NAN; // (xf, yf) is (x0, y0) for a player who stays
    double yf = NAN;
    double xf2 = NAN; // NaN without a second leg
    double yf2 = NAN;
    Ref<StrategyBall> ball; // the ball, if he carries it

    const Fields& fields() const override;
};

}
