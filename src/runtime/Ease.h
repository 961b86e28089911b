#pragma once

namespace runtime {

// How far a movement has come, 0 to 1, when this part of its time has passed.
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
// These two go beyond their end by a tenth.
double backIn(double time);
double backOut(double time);
// Swings twice about its end.
double elasticOut(double time);
// Fast at both ends, slow and even for the middle half.
double slowMiddle(double time);

}
