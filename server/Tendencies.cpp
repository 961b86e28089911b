/*
 * Keeps a running figure for each down and distance, which starts at 0 and which each play moves
 * towards 1 for a pass or -1 for anything else.
 */
#include "server/Tendencies.h"

#include "runtime/Numbers.h"

#include <algorithm>
#include <cmath>

namespace server {

// Weight of a new play. About three matches are remembered.
constexpr double NEWS = 0.05;

Tendencies::Tendencies(const Value& told)
{
    if (told.size() != SITUATIONS)
        return;
    for (std::size_t next = 0; auto& byDistance : _passing)
        for (double& each : byDistance)
            each = told[next++].number(0);
}

Value Tendencies::describe() const
{
    Value told = Value::list();
    for (const auto& byDistance : _passing)
        for (const double each : byDistance)
            told.push(nearest(each * 100) / 100);
    return told;
}

void Tendencies::add(const Play& attack)
{
    if (!attack.down || attack.isKick())
        return;
    const double toGo = std::abs(attack.objective - attack.start);
    // Of two equally near distances the first wins: 4 yards count as 2, not 6.
    const auto* const near = std::ranges::min_element(TO_GO, {}, [&](double each) { return std::abs(each - toGo); });
    double& known = _passing[attack.down - 1][near - TO_GO];
    // From 0, one pass gives 0.05 and a second 0.0975.
    known += NEWS * ((attack.kind == Play::Pass ? 1 : -1) - known);
}

}
