#include "server/Tendencies.h"

#include "runtime/Numbers.h"

namespace server {

// Weight of a new play. About three matches are remembered.
constexpr double NEWS = 0.05;

Tendencies::Tendencies(const Value& told)
{
    for (std::size_t i = 0; i < DOWNS; ++i)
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
    double& known = _passing[attack.down - 1];
    known += NEWS * ((attack.kind == Play::Pass ? 1 : -1) - known);
}

}
