#pragma once

namespace runtime {

// Returns how far a movement has come, from 0 at its start to 1 at its end, when a part of its time has passed.
using Ease = double (*)(double time);

double linear(double time);
double sineIn(double time);
double sineOut(double time);
double sineInOut(double time);
double quadIn(double time);
double quadOut(double time);
double quadInOut(double time);
double cubicIn(double time);
double cubicOut(double time);
double cubicInOut(double time);
double expoIn(double time);
// backIn() first moves back by a tenth of the way; backOut() overshoots by as much.
double backIn(double time);
double backOut(double time);
// Swings around the end twice.
double elasticOut(double time);
// Fast at both ends, slow and even for the middle half.
double slowMiddle(double time);

}
