#pragma once

#include "runtime/Geometry.h"

#include <cstdint>
#include <numbers>

// Angles are in radians.
namespace core::MathUtils {

using runtime::Point;

inline constexpr double B_TO_MB = 0x1p-20; // megabytes in a byte
inline constexpr double PI_2 = std::numbers::pi / 2; // half of pi

double random(); // from 0 to less than 1
void seedRandom(std::uint64_t seed); // makes the random numbers of this thread the same in every run

double randomNumber(double low, double high); // from `low` to less than `high`
// The result may be either end.
std::int32_t randomInt(std::int32_t low, std::int32_t high);
int randomSign(); // -1 or 1

// NaN stays NaN.
constexpr double clamp(double value, double min, double max) { return value < min ? min : value > max ? max : value; }
// min() and max() return the second number if either is NaN.
constexpr double min(double a, double b) { return a <= b ? a : b; }
constexpr double max(double a, double b) { return a >= b ? a : b; }
constexpr double abs(double value) { return value < 0 ? -value : value; }
constexpr int signOf(double value) { return value == 0 ? 0 : value < 0 ? -1 : 1; }
constexpr bool isNaN(double value) { return value != value; }
// Returns the remainder, from 0 to less than m, for a negative number, too.
double mod(double number, double m);
// The exponent must not be negative.
double pow(double base, int exponent);
// Returns the smallest power of 2 that is not below the number, or 0 for 0.5 or less.
std::uint32_t nextPowerOf2(double number);
double log10(double value);
double log2(double value);
constexpr double toDegrees(double radians) { return 180 * (radians / std::numbers::pi); }
constexpr double toRadians(double degrees) { return std::numbers::pi * (degrees / 180); }

double distance(Point from, Point to);
// Returns whether two points are no further apart than the range. Faster than distance(), as it takes no square root.
bool distanceInRange(Point from, Point to, double range);
// Returns the distance of a point from the endless line through two others, or NaN if these are the same.
double distanceToLine(Point point, Point first, Point second);
double distanceToSegment(Point point, Point first, Point second);
Point nearestPointOnSegment(Point point, Point first, Point second);

// Returns the direction from one point to another, from -pi to pi: 0 is to the right, and pi / 2 down the screen.
double angle(Point from, Point to);
// Returns the same angle between -pi and pi.
double normalizeAngle(double angle);
// Returns the smaller angle between two directions.
double angularDistance(double first, double second);

}
