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
// Like now(), but does not jump when the clock of the device is set.
double now2();

// A duration as text: {d} days; {h} hours of the day, {H} all hours; {m} minutes of the hour, {M} all minutes; {s}
// seconds of the minute, {cs} hundredths and {ms} thousandths of the second. All have at least two digits, but {H} one
// and {ms} three.
std::string time(Millis duration, std::string_view format = "{H}:{m}:{s}");
// Returns a function that formats durations, for repeated use.
Fn<std::string(Millis)> createTimeFormatter(std::string_view format = "{H}:{m}:{s}");

// Writes a date in local time, or nothing for NaN. The first of each of these letters is replaced, even inside a word:
// d and m by the day and the month with two digits, j and n by the same without a leading zero; Y by the year, y by its
// last two digits; H by the hour from 00 to 23, h by that from 01 to 12, a by am or pm, A by AM or PM; i by the
// minutes, s by the seconds, u by the milliseconds.
std::string date(double timestamp, std::string_view format = "d/m/Y H:i");
std::tm localTime(double timestamp);
// Returns the number of calendar days from today to the date, negative for a past one and 0 for NaN.
int getDeltaDays(double timestamp);

// The parts that clock() shows of a duration, as in 1d 02:03:04. Leading days and hours of 0 are left out.
struct ClockParts {
    bool milliseconds = false; // left out at 0; shows the seconds, too
    bool seconds = true;
    bool minutes = true;
    bool hours = true;
    bool days = true;
};
std::string clock(Millis duration, ClockParts parts = {});

}
