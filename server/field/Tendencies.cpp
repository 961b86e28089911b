/*
 * Keeps running averages of how a side plays, by down and by distance to go, and turns them into a
 * flat list and back. The constructor must read the figures in the order in which describe()
 * writes them.
 */
#include "server/field/Tendencies.h"

#include "runtime/Numbers.h"

#include <algorithm>
#include <cmath>

namespace server {

// Weight of a new play. About three matches are remembered.
constexpr double NEWS = 0.05;

Tendencies::Tendencies(const Value& told)
{
    // A list of any other length, such as an empty one, leaves the initial values as they are.
    if (told.size() != 2 * DOWNS * std::size(TO_GO) + 1)
        return;
    std::size_t next = 0;
    for (auto& byDistance : _habits)
        for (Habit& each : byDistance) {
            each.passing = told[next++].number(0);
            each.wide = told[next++].number(0);
        }
    _pace = told[next].number(_pace);
}

Value Tendencies::describe() const
{
    Value told = Value::list();
    const auto tell = [&](double figure) { told.push(nearest(figure * 100) / 100); };
    for (const auto& byDistance : _habits)
        for (const Habit& each : byDistance) {
            tell(each.passing);
            tell(each.wide);
        }
    tell(_pace);
    return told;
}

void Tendencies::add(const Play& play, bool attacks)
{
    if (!play.down || play.isKick())
        return;
    // Moves the figure a twentieth of the way to the new one: from 0, two passes give 0.05, then
    // 0.0975.
    const auto learn = [](double& known, double seen) { known += NEWS * (seen - known); };
    const double toGo = std::abs(play.objective - play.start);
    // If two distances are equally near, the earlier one in TO_GO wins.
    const auto* const near = std::ranges::min_element(TO_GO, {}, [&](double each) { return std::abs(each - toGo); });
    Habit& habit = _habits[play.down - 1][near - TO_GO];
    // Without the ball, a side shows only how wide it defends.
    if (!attacks)
        return learn(habit.wide, widthOf(play.defence));
    learn(habit.passing, play.kind == Play::Pass ? 1 : -1);
    learn(_pace, play.pace);
}

}
