#include "server/Tendencies.h"

#include "runtime/Numbers.h"

#include <cmath>

namespace server {

// Weight of a new play. About three matches are remembered.
constexpr double NEWS = 0.05;

Tendencies::Tendencies(const Value& told)
{
    for (std::size_t i = 0; i < SITUATIONS; ++i)
        _passing[i] = told[i].number(0);
}

Value Tendencies::describe() const
{
    Value told = Value::list();
    for (const double each : _passing)
        told.push(nearest(each * 100) / 100);
    return told;
}

void Tendencies::add(const Play& attack)
{
    if (!attack.down || attack.isKick())
        return;
    const double toGo = std::abs(attack.objective - attack.start);
    double& known = _passing[attack.down == 1 ? First : toGo > (MANY + FEW) / 2 ? Far : Near];
    known += NEWS * ((attack.kind == Play::Pass ? 1 : -1) - known);
}

}
