/*
 * Checks how dates and durations are written, how days are counted and how a countdown timer
 * signals its end. Tests that depend on local time share a fixture that fixes the zone, and the
 * timer tests run on the clock of a TestProgram, which moves when its loop is advanced. The
 * timer's signals are written to a log, so both their number and their order are checked.
 */
#include "core/TimeUtils.h"
#include "TestProgram.h"
#include "core/TimeListener.h"

#include <cmath>
#include <gtest/gtest.h>

using namespace core;

// Sets a time zone with summer time, whatever the zone of the machine is.
struct LocalTime : testing::Test {
    LocalTime()
    {
        // One hour ahead of UTC, with summer time from the last Sunday in March to the last Sunday
        // in October, which is March 27 for the start in 2016. The C library takes the variable
        // over at tzset.
        setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
        tzset();
    }
    ~LocalTime() override
    {
        unsetenv("TZ");
        tzset();
    }

    // Takes months from 1 and returns milliseconds since the epoch.
    static double at(int month, int day, int hour, int minute = 0)
    {
        std::tm local {};
        local.tm_year = 2016 - 1900;
        local.tm_mon = month - 1;
        local.tm_mday = day;
        local.tm_hour = hour;
        local.tm_min = minute;
        // Lets mktime find out whether summer time applies; with 0 the summer dates would be an
        // hour off.
        local.tm_isdst = -1;
        return double(std::mktime(&local)) * 1000;
    }
};

TEST_F(LocalTime, WritesDates)
{
    // The added 9005 ms show up as 09.005 seconds. NaN and dates out of range give an empty text.
    const struct {
        double date;
        const char* format;
        const char* text;
    } cases[] {
        { at(3, 5, 14, 7), "H:i", "14:07" },
        { at(3, 5, 14, 7), "d/m", "05/03" },
        { at(3, 5, 14, 7) + 9005, "j.n.y h:i:s.u A", "5.3.16 02:07:09.005 PM" },
        { at(7, 31, 0, 30), "d/m/Y h a", "31/07/2016 12 am" },
        { std::nan(""), "d/m/Y", "" },
        { 1e300, "d/m/Y", "" },
    };
    for (const auto& each : cases)
        EXPECT_EQ(TimeUtils::date(each.date, each.format), each.text);
}

TEST_F(LocalTime, CountsDaysByTheCalendar)
{
    // The last evening before the clocks go forward.
    const TestProgram program(at(3, 26, 23));
    EXPECT_EQ(TimeUtils::getDeltaDays(at(3, 26, 0)), 0);
    EXPECT_EQ(TimeUtils::getDeltaDays(at(3, 27, 0)), 1);
    // March 27 has 23 hours, so this midnight is just 24 hours after the program's time but two
    // calendar days ahead.
    EXPECT_EQ(TimeUtils::getDeltaDays(at(3, 28, 0)), 2);
    // Less than 24 hours back, yet on the day before.
    EXPECT_EQ(TimeUtils::getDeltaDays(at(3, 25, 23, 59)), -1);
    EXPECT_EQ(TimeUtils::getDeltaDays(at(11, 1, 12)), 220);
}

TEST(TimeUtils, WritesDurations)
{
    // Capital {H} and {M} give the whole duration in that unit, so 125 minutes are "125 2", while
    // small letters give the rest below the next unit. Unknown names and empty braces vanish, a
    // lone closing brace stays, and an unclosed "{s" still counts.
    const struct {
        Millis duration;
        const char* format;
        const char* text;
    } cases[] {
        { 1h + 2min + 3s, "{H}:{m}:{s}", "1:02:03" },
        { 25h + 1min + 1s, "{d}d {h}:{m}:{s}", "01d 01:01:01" },
        { -61s, "{m}:{s}", "-01:01" },
        { 125min, "{M} {H}", "125 2" },
        { 5min, "{M}", "05" },
        { 1050ms, "{cs} {ms}", "05 050" },
        { 7ms, "{ms}", "007" },
        { 5h, "a}{}b{what}{H}c{s", "a}b5c00" },
    };
    for (const auto& each : cases)
        EXPECT_EQ(TimeUtils::time(each.duration, each.format), each.text);

    EXPECT_EQ(TimeUtils::clock(26h + 3min + 4005ms), "1d 02:03:04");
    EXPECT_EQ(TimeUtils::clock(-4005ms, { .milliseconds = true }), "-00:04.005");
    EXPECT_EQ(TimeUtils::clock(24h, { .seconds = false }), "1d 00:00");
}

struct TimeListenerTest : testing::Test {
    TimeListenerTest()
    {
        timer->signalCompleted.listen(timer->life(), [this] { log += "end "; });
        timer->signalChanged.listen(timer->life(), [this] { log += "set "; });
    }

    // Declared before the timer, so the clock, which starts at 1000 ms, is there first and goes
    // last.
    TestProgram program { 1000 };
    Ref<TimeListener> timer = make<TimeListener>();
    std::string log;
};

TEST_F(TimeListenerTest, EndsOnceAndALittleLate)
{
    EXPECT_TRUE(std::isnan(timer->milliseconds()));
    timer->setSeconds(5);
    EXPECT_EQ(timer->date(), 6000);
    const auto promise = timer->promise();
    // The time is 10 ms past the end, but the end has not been signalled yet.
    program.loop.advance(5010ms);
    EXPECT_EQ(log, "set ");
    EXPECT_LT(timer->milliseconds(), 0);
    program.loop.advance(10s);
    EXPECT_EQ(log, "set end ");
    EXPECT_TRUE(promise.resolved());
    // A promise asked for after the end is already resolved.
    EXPECT_TRUE(timer->promise().resolved());
}

TEST_F(TimeListenerTest, ATimeOfZeroEndsOnlyARunningTimer)
{
    timer->setMilliseconds(0);
    EXPECT_EQ(log, "set ");
    timer->setDate(9000);
    // A running timer ends before it reports the new time, hence "end set" in this order.
    timer->setMilliseconds(0);
    EXPECT_EQ(log, "set set end set ");
    timer->setMilliseconds(-5);
    timer->setSeconds(1);
    // Stopping reports a change and drops the pending second, so no further "end" follows.
    timer->stop();
    program.loop.advance(10s);
    EXPECT_EQ(log, "set set end set set set ");
}
