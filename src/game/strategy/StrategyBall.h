#pragma once

#include "core/Model.h"
#include "game/Forward.h"

#include <cmath>

namespace game {

// The ball in a play: where the ball leaves its carrier, and where it flies.
class StrategyBall : public Model {
public:
    static constexpr auto TYPE_KICK = "kick";

    StrategyBall() = default;
    StrategyBall(double startX, double startY, double endX, double endY);
    explicit StrategyBall(const FieldBall& ball);

    std::string type; // empty, or TYPE_KICK
    // In field units: (x0, y0) is where it leaves its carrier, and (xf, yf) where its flight ends.
    double x0 = NAN;
    double y0 = NAN;
    double xf = NAN;
    double yf = NAN;

    Value toJSON() const override;
    const Fields& fields() const override;
};

}
