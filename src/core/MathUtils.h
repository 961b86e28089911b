#pragma once

#include "runtime/Geometry.h"

#include <cstdint>
#include <numbers>

// Angles are in radians.
namespace core::MathUtils {

using runtime::Point;

inline constexpr double B_TO_MB = 0x1p-20;
inline constexpr double PI_2 = std::numbers::pi / 2;

// The program's one source of chance, from 0 up to but not 1. After seeding, it gives the same numbers in every run.
double random();
void seedRandom(std::uint64_t seed);

double randomNumber(double low, double high);
// Both ends included.
std::int32_t randomInt(std::int32_t low, std::int32_t high);
int randomSign();

// The lower end wins when they are in the wrong order; not a number stays so.
constexpr double clamp(double value, double min, double max) { return value < min ? min : value > max ? max : value; }
// Of not a number and a number, these give the second.
constexpr double min(double a, double b) { return a <= b ? a : b; }
constexpr double max(double a, double b) { return a >= b ? a : b; }
constexpr double abs(double value) { return value < 0 ? -value : value; }
constexpr int signOf(double value) { return value == 0 ? 0 : value < 0 ? -1 : 1; }
constexpr bool isNaN(double value) { return value != value; }
// From 0 up to m, for a negative number too.
double mod(double number, double m);
// For exponents from 0.
double pow(double base, int exponent);
std::uint32_t nextPowerOf2(double number);
double log10(double value);
double log2(double value);
constexpr double toDegrees(double radians) { return 180 * (radians / std::numbers::pi); }
constexpr double toRadians(double degrees) { return std::numbers::pi * (degrees / 180); }

double distance(Point from, Point to);
// Without a square root.
bool distanceInRange(Point from, Point to, double range);
// To the endless line through two points.
double distanceToLine(Point point, Point first, Point second);
double distanceToSegment(Point point, Point first, Point second);
Point nearestPointOnSegment(Point point, Point first, Point second);

// The direction from one point to another.
double angle(Point from, Point to);
// Within half a turn either way.
double normalizeAngle(double angle);
// The smaller way round between two directions.
double angularDistance(double first, double second);

}
