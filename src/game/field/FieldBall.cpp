/*
 * Gives a ball its single leg from a play, with no second one.
 */
#include "game/field/FieldBall.h"

#include "game/field/Field.h"
#include "game/strategy/StrategyBall.h"

namespace game {

void FieldBall::setup(const StrategyBall& ball) { setWay({ ball.x0, ball.y0 }, { ball.xf, ball.yf }); }

bool FieldBall::arrow() const { return field->isStrategy(); }

}
