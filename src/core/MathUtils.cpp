/*
 * Provides random numbers, powers and logarithms, and plane geometry. The random functions draw
 * from one generator per thread through random(). The segment functions share one projection, and
 * angularDistance() builds on normalizeAngle(). Angles are in radians.
 */
#include "core/MathUtils.h"

#include "runtime/Numbers.h"

#include <random>

namespace core::MathUtils {

static std::mt19937_64& generator()
{
    // Each thread seeds its own generator at first use, so seedRandom() makes only the calling
    // thread repeatable.
    static thread_local std::mt19937_64 generator { std::random_device {}() };
    return generator;
}

// The shift leaves 53 bits, as many as a double holds exactly, so the result can be 0 but never 1.
double random() { return double(generator()() >> 11) * 0x1p-53; }
void seedRandom(std::uint64_t seed) { generator().seed(seed); }

double randomNumber(double low, double high) { return random() * (high - low) + low; }

std::int32_t randomInt(std::int32_t low, std::int32_t high)
{
    // Both ends can come up: for 1 to 6, the floor gives 0 to 5 before low is added. Counting in
    // double keeps wide ranges from overflowing.
    return runtime::toInt(std::floor(random() * (1 + double(high) - low)) + low);
}

int randomSign() { return random() < 0.5 ? -1 : 1; }

double mod(double number, double m)
{
    const double rest = std::fmod(number, m);
    // For a positive m, -1 mod 5 gives 4. The second fmod is for multiples: -5 leaves 0, and
    // adding m would give 5.
    return number < 0 ? std::fmod(rest + m, m) : rest;
}

double pow(double base, int exponent)
{
    double power = 1;
    // Squares the base for each bit of the exponent: 5 is binary 101, so the base and its fourth
    // power are multiplied.
    for (; exponent > 0; exponent >>= 1, base *= base)
        if (exponent & 1)
            power *= base;
    return power;
}

std::uint32_t nextPowerOf2(double number)
{
    // 5 gives 8, while 8 stays 8.
    return runtime::toUint(std::floor(std::exp2(std::ceil(std::log2(number)))));
}

double log10(double value) { return std::log(value) * std::numbers::log10e; }
// std::log2 is exact for powers of 2, where callers need whole numbers.
double log2(double value) { return std::log2(value); }

double distance(Point from, Point to)
{
    const Point way = to - from;
    return std::sqrt(way.x * way.x + way.y * way.y);
}

bool distanceInRange(Point from, Point to, double range)
{
    const Point way = to - from;
    return way.x * way.x + way.y * way.y <= range * range;
}

double distanceToLine(Point point, Point first, Point second)
{
    const Point line = second - first, way = point - first;
    // The cross product divided by the line's length, so the two points of the line must differ.
    return std::abs(line.y * way.x - line.x * way.y) / distance(first, second);
}

double distanceToSegment(Point point, Point first, Point second)
{
    return distance(point, nearestPointOnSegment(point, first, second));
}

Point nearestPointOnSegment(Point point, Point first, Point second)
{
    const Point line = second - first, way = point - first;
    const double length = line.x * line.x + line.y * line.y;
    // The place along the segment, 0 at first and 1 at second. `length` is squared. If both ends
    // are the same point, 0 avoids a division by zero and first is returned.
    const double part = length > 0 ? (way.x * line.x + way.y * line.y) / length : 0;
    if (part <= 0)
        return first;
    return part >= 1 ? second : Point { first.x + part * line.x, first.y + part * line.y };
}

double angle(Point from, Point to) { return std::atan2(to.y - from.y, to.x - from.x); }

double normalizeAngle(double angle)
{
    constexpr double TURN = 2 * std::numbers::pi;
    angle = std::fmod(angle, TURN);
    if (angle > std::numbers::pi)
        return angle - TURN;
    return angle < -std::numbers::pi ? angle + TURN : angle;
}

double angularDistance(double first, double second)
{
    const double between = std::abs(normalizeAngle(first) - normalizeAngle(second));
    // Goes the short way round: 170 and -170 degrees are 340 apart, which becomes 20.
    return between > std::numbers::pi ? 2 * std::numbers::pi - between : between;
}

}
