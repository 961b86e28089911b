#include "runtime/Launches.h"
#include "Scratch.h"

#include <fstream>
#include <gtest/gtest.h>

using namespace runtime;

namespace {

TEST(LaunchesTest, TheFirstHearsOfTheOthers)
{
    const Scratch scratch;
    Clock clock { 0 };
    Loop loop { clock };
    std::vector<std::string> heard;
    std::optional<Launches> first(scratch);
    EXPECT_TRUE(first->isFirst({}));
    Scope scope;
    first->listen(scope, [&](const std::vector<std::string>& arguments) {
        heard.insert(heard.end(), arguments.begin(), arguments.end());
        heard.emplace_back("|");
    });
    std::ofstream(scratch.path() / "launches") << "[\"cut off\n";
    for (const auto& arguments :
        { std::vector<std::string> { "game://match?matchId=7" }, { "m", "1\n", "c", "\"2" } }) {
        Launches next(scratch);
        EXPECT_FALSE(next.isFirst(arguments));
    }
    loop.advance(1s);
    const std::vector<std::string> told { "game://match?matchId=7", "|", "m", "1\n", "c", "\"2", "|" };
    EXPECT_EQ(heard, told);

    scope.end();
    first.reset();
    EXPECT_TRUE(Launches(scratch).isFirst({}));
}

}
