#pragma once

#include "core/Forward.h"

namespace server {

using namespace runtime;

class Dice;
class Host;
class Office;
class Rules;
class Store;
struct Club;
struct Player;
struct Session;

// Durations in milliseconds. Points in time are milliseconds since 1970.
struct Time {
    static constexpr double SECOND = 1000, MINUTE = 60 * SECOND, HOUR = 60 * MINUTE, DAY = 24 * HOUR, WEEK = 7 * DAY;
};

}
