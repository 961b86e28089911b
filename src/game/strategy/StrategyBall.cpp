/*
 * Takes the ball's flight from the drawn field and converts it to and from JSON.
 */
#include "game/strategy/StrategyBall.h"

#include "core/Fields.h"
#include "game/C.h"
#include "game/field/FieldBall.h"

namespace game {

StrategyBall::StrategyBall(double startX, double startY, double endX, double endY)
    : x0(startX)
    , y0(startY)
    , xf(endX)
    , yf(endY)
{
}

StrategyBall::StrategyBall(const FieldBall& ball)
    : StrategyBall(ball.x, ball.y, ball.xf(), ball.yf())
{
    // A ball that lands beyond the field's width is a kick. With a width of 100, an end at 104 is
    // one, but an end at exactly 100 or at NAN leaves the type empty.
    if (xf > C::FIELD_WIDTH())
        type = TYPE_KICK;
}

Value StrategyBall::toJSON() const
{
    Value json = Model::toJSON();
    // An empty type is written as null, not as an empty text.
    if (type.empty())
        json.set("type", nullptr);
    return json;
}

const Fields& StrategyBall::fields() const
{
    static const Fields fields {
        { "type", &StrategyBall::type, WRITTEN },
        { "x0", &StrategyBall::x0, WRITTEN },
        { "y0", &StrategyBall::y0, WRITTEN },
        { "xf", &StrategyBall::xf, WRITTEN },
        { "yf", &StrategyBall::yf, WRITTEN },
    };
    return fields;
}

}
