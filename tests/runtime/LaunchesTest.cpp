/*
 * Tests that the first program started on a folder hears the arguments of later ones. The first
 * lives on the test's thread and is served by the loop, while later starts run on threads of their
 * own and block until their role is decided. The loop therefore has to advance while the test
 * waits for them.
 */
#include "runtime/Launches.h"
#include "Scratch.h"

#include <fstream>
#include <future>
#include <gtest/gtest.h>

using namespace runtime;

namespace {

TEST(LaunchesTest, TheFirstProgramGetsTheArgumentsOfTheOthers)
{
    const Scratch scratch;
    Clock clock { 0 };
    Loop loop { clock };
    std::vector<std::string> heard;
    // Optional, so that the test can end the first program while another start is still waiting.
    std::optional<Launches> first(scratch);
    EXPECT_TRUE(first->isFirst({}));
    Scope scope;
    first->listen(scope, [&](const std::vector<std::string>& arguments) {
        heard.insert(heard.end(), arguments.begin(), arguments.end());
        heard.emplace_back("|");
    });
    // Starts the program again.
    const auto start = [&](const std::vector<std::string>& arguments) {
        return std::async(std::launch::async, [&scratch, arguments] {
            return Launches(scratch).isFirst(arguments);
        }).share();
    };
    // A message that breaks off inside its string must not spoil the ones that follow.
    std::ofstream(scratch.path() / "launches") << "[\"cut off\n";
    for (const auto& arguments :
        { std::vector<std::string> { "game://match?matchId=7" }, { "m", "1\n", "c", "\"2" } }) {
        const auto next = start(arguments);
        // Alternates a short real wait with a step of the loop, since the other thread gets its
        // answer only while the loop runs.
        while (next.wait_for(1ms) != std::future_status::ready)
            loop.advance(100ms);
        EXPECT_FALSE(next.get());
    }
    const std::vector<std::string> told { "game://match?matchId=7", "|", "m", "1\n", "c", "\"2", "|" };
    EXPECT_EQ(heard, told);

    // A program that is about to end accepts no more launches.
    scope.end();
    const auto last = start({ "game://match?matchId=8" });
    // With no listener left the start stays undecided, until the reset below lets it become the
    // first itself.
    EXPECT_EQ(last.wait_for(300ms), std::future_status::timeout);
    first.reset();
    EXPECT_TRUE(last.get());
    EXPECT_EQ(heard, told);
}

// As on some network folders.
TEST(LaunchesTest, StartsWhereNoPipeCanBeMade)
{
    const Scratch scratch;
    // A link to a target that does not exist occupies the name.
    std::filesystem::create_symlink("nowhere", scratch.path() / "launches");
    EXPECT_TRUE(Launches(scratch).isFirst({}));
}

}
