#include "server/Tendencies.h"

#include "runtime/Numbers.h"

#include <algorithm>
#include <cmath>

namespace server {

// What a play counts beside all that were seen before: those of some three matches are remembered.
constexpr double NEWS = 0.05;
// Yards by which a defence stands further apart than usual that only thinks of passes.
constexpr double WIDE = 2;

Tendencies::Tendencies(const Value& told)
{
    for (std::size_t i = 0; i < SITUATIONS; ++i) {
        _passing[i] = told[i].number(0);
        _wide[i] = told[SITUATIONS + i].number(0);
    }
}

Value Tendencies::describe() const
{
    Value told = Value::list();
    for (const auto& side : { _passing, _wide })
        for (std::size_t i = 0; i < SITUATIONS; ++i)
            told.push(nearest(side[i] * 100) / 100);
    return told;
}

void Tendencies::follow(const Play& play, bool attacks)
{
    if (!play.down || play.isKick())
        return;
    const double toGo = std::abs(play.objective - play.start);
    const auto situation = play.down == 1 ? First : toGo > (MANY + FEW) / 2 ? Far : Near;
    const double now = !attacks   ? std::clamp(extraWidth(play.defence) / WIDE, -1.0, 1.0)
        : play.kind == Play::Pass ? 1
                                  : -1;
    double& known = (attacks ? _passing : _wide)[situation];
    known += NEWS * (now - known);
}

}
