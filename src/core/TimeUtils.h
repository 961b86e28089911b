#pragma once

#include "core/Forward.h"
#include "runtime/Clock.h"
#include "runtime/Fn.h"

#include <ctime>
#include <string>
#include <string_view>

// Dates are milliseconds since 1970 on this device's clock.
namespace core::TimeUtils {

double now();
// Goes on evenly, also when the device's time is set.
double now2();

// A duration as text: {d} days; {h} hours of the day, {H} all hours; {m} minutes of the hour, {M} all minutes; {s}
// seconds, {cs} hundredths and {ms} thousandths of what is left.
std::string time(Millis duration, std::string_view format = "{H}:{m}:{s}");
// For a format that is used often.
Fn<std::string(Millis)> createTimeFormatter(std::string_view format = "{H}:{m}:{s}");

// A date in local time. Each of these letters stands for a part of it once: d and j the day, m and n the month, Y and y
// the year, a and A before or after noon, h and H the hour, i minutes, s seconds, u milliseconds.
std::string date(double timestamp, std::string_view format = "d/m/Y H:i");
std::tm localTime(double timestamp);
// From today to the day of the date.
int getDeltaDays(double timestamp);

// 1d 02:03:04, without the parts in front that are 0.
struct ClockParts {
    bool milliseconds = false;
    bool seconds = true;
    bool minutes = true;
    bool hours = true;
    bool days = true;
};
std::string clock(Millis duration, ClockParts parts = {});

}
