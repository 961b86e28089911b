/*
 * Maps the passed part of a movement's time to the part of the way covered. Most curves are
 * written as a slow start, from which mirrored() and both() derive the variants that slow down at
 * the end or at both ends.
 */
#include "runtime/Ease.h"

#include <cmath>
#include <numbers>

namespace runtime {

constexpr double QUARTER_TURN = std::numbers::pi / 2;

// Reverses a curve, so that it ends as the given one begins.
template <class In> static double mirrored(In in, double time) { return 1 - in(1 - time); }

// Runs the curve at half size, then its mirror image: quadIn gives 0.125 at time 0.25 and 0.875 at
// 0.75.
template <class In> static double both(In in, double time)
{
    return time < 0.5 ? in(2 * time) / 2 : 1 - in(2 - 2 * time) / 2;
}

double linear(double time) { return time; }

double sineIn(double time) { return 1 - std::cos(time * QUARTER_TURN); }
double sineOut(double time) { return std::sin(time * QUARTER_TURN); }
double sineInOut(double time) { return both(sineIn, time); }

double quadIn(double time) { return time * time; }
double quadOut(double time) { return time * (2 - time); }
double quadInOut(double time) { return both(quadIn, time); }

double cubicIn(double time) { return time * time * time; }
double cubicOut(double time) { return mirrored(cubicIn, time); }
double cubicInOut(double time) { return both(cubicIn, time); }

// The power is still about 0.001 at time 0, so the start is set to 0.
double expoIn(double time) { return time > 0 ? std::exp2(10 * (time - 1)) : 0; }

double backIn(double time)
{
    constexpr double OVERSHOOT = 1.70158;
    return time * time * ((OVERSHOOT + 1) * time - OVERSHOOT);
}
double backOut(double time) { return mirrored(backIn, time); }

double elasticOut(double time)
{
    // At time 1 the swing would still be 1/1024 short of the end.
    return time < 1 ? 1 - std::exp2(-10 * time) * std::cos(time * 4 * std::numbers::pi) : 1;
}

double slowMiddle(double time)
{
    constexpr double SPEED = 0.3, AHEAD = (1 - SPEED) / 2;
    // The even line runs from 0.35 to 0.65. The fourth powers bend its ends to 0 and 1, and vanish
    // at 0.25 and 0.75, so the pieces join smoothly.
    const double even = AHEAD + SPEED * time;
    if (time < 0.25)
        return even - AHEAD * std::pow(1 - 4 * time, 4);
    return time > 0.75 ? even + AHEAD * std::pow(4 * time - 3, 4) : even;
}

}
