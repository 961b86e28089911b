/*
 * Checks when a player has to choose a server or confirm a test account, and what each choice
 * yields. chosen() runs the loop, taps the answer if there is one and returns the value, so a call
 * without an answer expects that no question was needed.
 */
#include "spare/StartChoices.h"

#include "Tap.h"
#include "TestProgram.h"

#include <gtest/gtest.h>

using namespace spare;

namespace {

struct StartChoicesTest : testing::Test {
    // The servers are static and would otherwise reach the next test.
    ~StartChoicesTest() override { StartChoices::servers = Value(); }
    // Returns what was chosen; with an answer, only after it was tapped.
    template <class T> T chosen(const Promise<T>& choice, const std::string& answer = {})
    {
        program.loop.advance(1s);
        if (!answer.empty()) {
            EXPECT_FALSE(choice.completed());
            tap(*stage, answer);
            program.loop.advance(1s);
        }
        return choice.value();
    }

    TestProgram program;
    Ref<Stage> stage = make<Stage>();
};

TEST_F(StartChoicesTest, AsksForAServerOnlyIfThereAreSeveral)
{
    const auto select = [this](int forced = -1) { return StartChoices::serverSelection(*stage, forced); };
    const Value one { { "name", "one" } }, two { { "name", "two" } };
    EXPECT_FALSE(chosen(select()));
    StartChoices::servers = Value::list({ one });
    // The forced index counts from 0. 1 names no server here, but the only one is taken without a
    // question. With two servers 1 gives the second, while -1 and 2 lie outside the list and lead
    // to the question.
    EXPECT_EQ(chosen(select(1)), one);
    StartChoices::servers = Value::list({ one, two });
    EXPECT_EQ(chosen(select(1)), two);
    for (const int none : { -1, 2 })
        EXPECT_EQ(chosen(select(none), "two"), two);
}

TEST_F(StartChoicesTest, AsksOnlyForTestAccounts)
{
    const auto settings = make<Settings>();
    const auto select = [&](const char* c) { return StartChoices::accountSelection(*stage, c, *settings); };
    EXPECT_EQ(chosen(select("test-1")), "") << "without a prefix, no account is for tests";
    settings->testAccountPrefix = "test-";
    EXPECT_EQ(chosen(select("real")), "");
    EXPECT_EQ(chosen(select("test-1"), "Yes"), "test-1");
    EXPECT_EQ(chosen(select("test-1"), "No"), "");
}

}
