/*
 * Checks what the log writes, keeps and hides. The fixture collects finished lines through the
 * listener and sets the program's clock by hand, so whole lines can be compared. The log also
 * keeps a trace of limited length and the last uncaught error, which its report begins with.
 * Redaction and the choice of errors to ignore are tested directly, without a program.
 */
#include "TestProgram.h"
#include "core/Deferred.h"
#include "core/Err.h"
#include "core/Redaction.h"

#include <gtest/gtest.h>

using namespace core;

namespace {

// The log takes its names from these types, so renaming one changes the expected lines.
struct CTeam { };
struct MiniGameAuthentificator { };

struct LogTest : testing::Test {
    LogTest()
    {
        Log::settings().logListener = [this](const std::string& line) { lines.push_back(line); };
    }

    TestProgram program;
    std::vector<std::string> lines;
};

// Nothing is compared here: the test passes if an object that the program keeps can still log
// while it is destroyed with the program.
TEST(ProgramTest, WhatItKeepsMayLogUntilTheEnd)
{
    struct Late {
        ~Late() { Log::using_("Late").info("the end"); }
    };
    TestProgram program;
    program.shared<Late>();
    Log::using_("Late").info("the start");
}

TEST_F(LogTest, WritesTimeLevelNameAndValues)
{
    // 3725 seconds are 1:02:05, of which the log shows minutes and seconds.
    program.clock.moveTo(3'725'000ms);
    const auto& log = Log::using_<CTeam>();
    log.debug("dropped");
    log.info("handleError:", 42, true, nullptr, 0.1);
    log.warn(Value::record({ { "money", 5 } }), Value::list({ 1, "b" }));
    log.telemetry(Err(Err::LOAD_FILE_MISSING, "a.png"), Failure("cancelled"));
    // Names fill 15 places. This one has 23 letters, so its first seven and last six remain around
    // two dots.
    Log::using_<MiniGameAuthentificator>().error("x");
    Log::using_("fifteen letters").info();
    EXPECT_EQ(lines,
        std::vector<std::string>({
            "02:05   CTeam           handleError: 42 true null 0.1",
            "02:05 ! CTeam           {\"money\":5} 1,b",
            "02:05 T CTeam           Err: load.fileMissing\na.png cancelled",
            "02:05 ERROR  MiniGam..icator x",
            "02:05   fifteen letters",
        }));
    // No error has been recorded yet, so the report begins with "null".
    EXPECT_TRUE(Log::logs().starts_with("null\n" + std::string(28, '-') + "\n"));
    EXPECT_TRUE(Log::traces().ends_with(lines.back() + "\n"));
}

TEST_F(LogTest, AVeryLongTraceLosesItsMiddle)
{
    const auto& log = Log::using_("x");
    log.info("first");
    // Each line has about 43 characters, so all of them come to over four million and the middle
    // has to go. The cut falls between whole lines, with [...] on a line of its own.
    for (int line = 0; line < 100'000; ++line)
        log.info("line", line, "of many");
    const auto& traces = Log::traces();
    EXPECT_LE(traces.size(), 1'000'000u);
    EXPECT_NE(traces.find("first\n"), std::string::npos);
    EXPECT_NE(traces.find(" 100 of many\n"), std::string::npos);
    EXPECT_NE(traces.find("of many\n[...]\n00:00"), std::string::npos);
    EXPECT_EQ(traces.find(" 50000 of many\n"), std::string::npos);
    EXPECT_TRUE(traces.ends_with(" 99999 of many\n"));
}

TEST_F(LogTest, TimesFromTheFirstStart)
{
    const auto& log = Log::using_("boot");
    EXPECT_EQ(log.timeEnd("ready"), 0);
    log.time("ready");
    program.clock.moveTo(1500ms);
    // A second start under the same name changes nothing, so the result is 2000 ms and not 500.
    log.time("ready");
    program.clock.moveTo(2s);
    EXPECT_EQ(log.timeEnd("ready"), 2000);
    EXPECT_EQ(lines, std::vector<std::string>({ "00:02 T boot            Time: ready 2000ms" }));
}

TEST_F(LogTest, RulesSilenceAllButErrors)
{
    const auto& team = Log::using_<CTeam>();
    const auto& other = Log::using_<Resolver>();
    // Gives the last letter of each written line, so "toe" means that all three came through.
    const auto written = [&] {
        lines.clear();
        team.info("t");
        other.info("o");
        team.error("e");
        std::string last;
        for (const auto& line : lines)
            last += line.back();
        return last;
    };
    EXPECT_EQ(written(), "toe");
    Log::except({ LogRestriction::of<CTeam>() });
    EXPECT_EQ(written(), "oe");
    Log::only({ "core.*" });
    EXPECT_EQ(written(), "oe");
    // The spaces around the name don't matter. The earlier rules still hold, so "t" stays silent
    // as well, and the error is written in spite of them all.
    Log::except({ " Resolver       " });
    EXPECT_EQ(written(), "e");
}

TEST_F(LogTest, ShowsNothingThatIsHidden)
{
    Log::hide("4f1c-9d");
    Log::using_("boot").info("4f1c-9d is", Value::record({ { "id", "4f1c-9d" } }));
    EXPECT_TRUE(lines.back().ends_with(R"( *** is {"id":"***"})")) << lines.back();
}

TEST_F(LogTest, RecordsAndReportsUncaughtErrors)
{
    std::string heard;
    Log::logUncaughtErrors([&](const Failure& failure) { heard += failure.code() + ";"; });
    program.loop.after(0ms, [] { throw std::runtime_error("broken"); });
    program.loop.runUntilIdle();
    // A standard exception is recorded as "Error" and a Failure as "Unknown error". The listener
    // gets the message of the first as its code.
    EXPECT_EQ(Log::errorMessage(), "Error: broken");
    program.loop.after(0ms, [] { throw Failure("notReady"); });
    program.loop.runUntilIdle();
    EXPECT_EQ(heard, "broken;notReady;");
    EXPECT_TRUE(Log::logs().starts_with("Unknown error: notReady\n---"));
    EXPECT_TRUE(lines.front().ends_with("Uncaught Error: broken"));

    // A listener that throws must not stop the loop. Its own failure is logged after the one it
    // was told about.
    Log::logUncaughtErrors([] { throw Failure("listener"); });
    program.loop.after(0ms, [] { throw Failure("notReady"); });
    program.loop.runUntilIdle();
    EXPECT_TRUE(lines.back().ends_with("listener"));
}

TEST(Redaction, HidesSecretsWhereverTheyStand)
{
    // Keys match as a whole, so "c" is hidden but "code", "music" and "basic" are not. A hidden
    // object ends at its own brace and not at one inside a string, JSON within a string keeps its
    // escapes, and an unfinished string is hidden to its end.
    const struct {
        const char* text;
        const char* shown;
    } cases[] = {
        { R"({"c":"x1","code":"x","sid": 12})", R"({"c":***,"code":"x","sid": ***})" },
        { R"({"a":{"receipt":{"id":[1,"}"]}},"b":1})", R"({"a":{"receipt":***},"b":1})" },
        { R"({"data":"{\"verif\":\"a\\\"b\",\"d\":1}"})", R"({"data":"{\"verif\":***,\"d\":1}"})" },
        { "https://a.b/me?access_token=abc&fields=id", "https://a.b/me?access_token=***&fields=id" },
        { "sid=1 token", "sid=*** token" },
        { R"("password":"unfinished)", R"("password":***)" },
        { "sid:", "sid:" },
        { "music=1, basic: 2", "music=1, basic: 2" },
    };
    for (const auto& [text, shown] : cases)
        EXPECT_EQ(redact(text), shown);
}

TEST(ErrTest, CancelledRequestsAreIgnoredButNotOtherErrors)
{
    // The code alone doesn't decide: "cancelled" is ignored as a plain failure, but not as an Err
    // or with the kind Cancelled.
    const std::pair<Failure, bool> cases[] = {
        { "cancelled", true },
        { "request.failed", false },
        { "Error NSURLErrorDomain -1009", true },
        { Err("cancelled"), false },
        { { Failure::Kind::Cancelled, "cancelled" }, false },
    };
    for (const auto& [failure, ignored] : cases)
        EXPECT_EQ(Err::isIgnored(failure), ignored) << failure.toString();
}

}
