#include "game/field/Field.h"

#include "core/MathUtils.h"
#include "game/C.h"
#include "game/field/FieldBall.h"
#include "game/field/FieldTeam.h"

namespace game {

double Field::clampX(double x, double margin) { return MathUtils::clamp(x, -margin, C::FIELD_WIDTH() + margin); }
double Field::clampY(double y, double margin) { return MathUtils::clamp(y, -margin, C::FIELD_HEIGHT() + margin); }

double Field::getX(double value, int period) { return sidesInverted(period) ? C::FIELD_WIDTH() - value : value; }

void Field::init()
{
    const auto ball = make<FieldBall>(*this);
    ball->x = C::FIELD_WIDTH() / 2;
    ball->y = C::FIELD_HEIGHT() / 2;
    addBall(ball);
    teams = { make<FieldTeam>(*this), make<FieldTeam>(*this) };
}

void Field::addBall(Ref<FieldBall> ball)
{
    ball->field = this;
    balls.push_back(std::move(ball));
}

void Field::setPhase(int down, double startX, double objectiveX)
{
    const double shown = getX(objectiveX, period);
    if (down == phase && (MathUtils::isNaN(objectiveX) || shown == objective))
        return;
    phase = down;
    start = getX(startX, period);
    objective = shown;
    signalPhase.dispatch(phase, start, objective);
}

void Field::showPhase(const MatchPhase& told)
{
    period = told.period;
    setPhase(told.phase, told.x0, told.xObjective);
}

}
