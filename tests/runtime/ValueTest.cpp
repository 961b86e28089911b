/*
 * Pins down how a dynamic value copies, grows when written to, keeps its keys in order and
 * converts, and how the number and text helpers treat extreme input. Values are built, changed
 * through at(), set(), push() and remove(), and then often compared whole. Conversions run through
 * tables of cases.
 */
#include "runtime/Value.h"

#include "SameHash.h"
#include "runtime/Numbers.h"
#include "runtime/Text.h"

#include <gtest/gtest.h>

#include <ctime>

using namespace runtime;

// NaN equals nothing, not even itself, so results that may be NaN are compared by their text.
static constexpr double NONE = std::numeric_limits<double>::quiet_NaN();

TEST(Value, CopiesAreIndependent)
{
    Value team = Value::record({ { "name", "Bears" }, { "players", Value::list({ 7, 12 }) } });
    const Value before = team;
    team.at("players").at(1) = 99;
    // The list takes in a copy of the record that holds it, made while the name is still there, so
    // the removal below can't reach it.
    team.at("players").push(team);
    team.remove("name");

    EXPECT_EQ(before, Value::record({ { "players", Value::list({ 7, 12 }) }, { "name", "Bears" } }));
    EXPECT_EQ(team["players"].size(), 3u);
    EXPECT_EQ(team["players"][1], 99);
    EXPECT_EQ(team["players"][2]["name"], "Bears");
    EXPECT_TRUE(team["name"].isUndefined());
}

TEST(Value, ACopyIgnoresLaterWritesThroughAReference)
{
    Value team = Value::record({ { "players", Value::list({ 7 }) } });
    // Taken before the copy: a copy that shared its list until the next at() would see the push.
    Value& players = team.at("players");
    const Value before = team;
    players.push(12);
    EXPECT_EQ(before["players"].size(), 1u);
    EXPECT_EQ(team["players"].size(), 2u);
}

TEST(Value, BecomesARecordOrAListWhenWrittenTo)
{
    Value value;
    value.at("scores").at(2) = 5;
    EXPECT_EQ(value, Value::record({ { "scores", Value::list({ {}, {}, 5 }) } }));
}

TEST(Value, KeepsTheOrderOfManyKeys)
{
    Value record;
    // 7 and 1000 have no common factor, so each key from 0 to 999 comes up once; i = 143 gives
    // 1001 % 1000 = 1.
    for (int i = 0; i < 1000; ++i)
        record.set(std::to_string(i * 7 % 1000), i);
    for (int i = 0; i < 1000; i += 2)
        EXPECT_TRUE(record.remove(std::to_string(i)));
    EXPECT_FALSE(record.remove("0"));
    record.set("0", "last");
    ASSERT_EQ(record.size(), 501u);
    EXPECT_EQ(record.entries()[0].key, "7");
    EXPECT_EQ(record.entries()[500].key, "0");
    for (const auto& [key, value] : record.entries().first(500))
        EXPECT_EQ(std::fmod(value.number() * 7, 1000), toNumber(key));
}

TEST(Value, RemovesOneKeyThatLiesInTheRecordItself)
{
    Value record = Value::record({ { "b", 1 }, { "aa", 2 }, { "a", 3 } });
    // The key lies in the entry that goes. Read again after the others had moved up, it would be
    // another key.
    EXPECT_TRUE(record.remove(record.entries()[0].key));
    EXPECT_EQ(record, Value::record({ { "aa", 2 }, { "a", 3 } }));
}

TEST(Value, KeysWithEqualHashesAreFoundFast)
{
    const auto fill = [](const std::vector<std::string>& keys) {
        const auto start = std::clock();
        Value record;
        for (const auto& key : keys)
            record.set(key, 1);
        EXPECT_EQ(record.size(), keys.size());
        return std::clock() - start;
    };
    const auto chosen = sameHash(5000);
    // Unless the keys really collide in this library's hash, the timing proves nothing.
    ASSERT_EQ(std::hash<std::string>()(chosen.front()), std::hash<std::string>()(chosen.back()));
    std::vector<std::string> harmless;
    for (std::size_t number = 0; number < chosen.size(); ++number)
        harmless.push_back("a harmless key " + std::to_string(number));
    const auto usual = fill(harmless);
    // Comparing each key with all earlier ones would take about 12.5 million steps for 5000 keys.
    // The 10 ms of slack matter when the usual time is close to zero.
    EXPECT_LT(fill(chosen), 8 * usual + CLOCKS_PER_SEC / 100);
}

TEST(Value, OfEqualKeysTheLastValueStays)
{
    for (int others : { 1, 40 }) {
        std::vector<Value::Entry> entries { { "a", 1 } };
        for (int i = 0; i < others; ++i)
            entries.push_back({ std::to_string(i), i });
        // The second "a" replaces the value but keeps place 0, so with one other key the size is
        // 3, not 4.
        entries.push_back({ "a", 2 });
        entries.push_back({ "z", 3 });
        const Value record(std::move(entries));
        EXPECT_EQ(record.size(), std::size_t(others + 2));
        EXPECT_EQ(record.entries()[0].value, 2);
        EXPECT_EQ(record["z"], 3);
    }
}

TEST(Value, ConvertsToTextNumberAndTruth)
{
    // Empty lists and records count as true, the empty text doesn't. Null inside a list is spelled
    // out, where JavaScript's join leaves a gap.
    const struct {
        Value value;
        std::string text;
        double number;
        bool set;
    } cases[] {
        { {}, "undefined", NONE, false },
        { nullptr, "null", 0, false },
        { true, "true", 1, true },
        { -0.0, "0", 0, false },
        { NONE, "NaN", NONE, false },
        { 12.5, "12.5", 12.5, true },
        { "", "", 0, false },
        { " 7\n", " 7\n", 7, true },
        { "7 cm", "7 cm", NONE, true },
        { Value::list({ 1, nullptr, "a" }), "1,null,a", NONE, true },
        { Value::list(), "", 0, true },
        { Value::record(), "[object Object]", NONE, true },
        { Bytes { 'h', 'i' }, "hi", NONE, true },
    };
    for (const auto& [value, text, number, set] : cases) {
        EXPECT_EQ(value.toText(), text);
        EXPECT_EQ(toText(value.toNumber()), toText(number)) << text;
        EXPECT_EQ(bool(value), set) << text;
    }
}

TEST(Numbers, HaveTheShortestText)
{
    // An exponent appears from 1e21 up and below 1e-6. 9007199254740993 is 2^53 + 1, which no
    // double can hold, so the literal is rounded before the test begins.
    const std::pair<double, const char*> cases[] {
        { 0.1, "0.1" },
        { 1 / 3.0, "0.3333333333333333" },
        { -1234.5678, "-1234.5678" },
        { 123456789012345680000.0, "123456789012345680000" },
        { 1e21, "1e+21" },
        { -1.5e300, "-1.5e+300" },
        { 0.000001, "0.000001" },
        { 0.00000123, "0.00000123" },
        { 1e-7, "1e-7" },
        { 5e-324, "5e-324" },
        { 9007199254740993.0, "9007199254740992" },
        { -INFINITY, "-Infinity" },
    };
    for (const auto& [number, text] : cases) {
        EXPECT_EQ(toText(number), text);
        EXPECT_EQ(toNumber(text), number);
    }
}

TEST(Numbers, AreReadFromTheStartOfAText)
{
    // parseInt stops at the e of 1e999 and wraps to 32 signed bits, so 4294967295 gives -1.
    // Without leading digits it gives 0.
    const struct {
        const char* text;
        int whole;
        double number;
    } cases[] {
        { "42px", 42, 42 },
        { "\t -12.7e1x", -12, -127 },
        { "+5", 5, 5 },
        { "4294967295", -1, 4294967295 },
        { "", 0, NONE },
        { "px", 0, NONE },
        { "-", 0, NONE },
        { ".5", 0, 0.5 },
        { "inf", 0, NONE },
        { "1e999", 1, INFINITY },
        { "-1e-999", -1, -0.0 },
    };
    for (const auto& [text, whole, number] : cases) {
        EXPECT_EQ(parseInt(text), whole) << text;
        EXPECT_EQ(toText(parseFloat(text)), toText(number)) << text;
    }
}

TEST(Numbers, AreRoundedToWholeNumbers)
{
    // Halves go up, towards plus infinity. Adding 0.5 to 0.49999999999999994 yields 1 in a double,
    // so flooring that sum would be wrong.
    EXPECT_EQ(nearest(2.5), 3);
    EXPECT_EQ(nearest(-2.5), -2);
    EXPECT_EQ(nearest(0.49999999999999994), 0);
    EXPECT_EQ(toInt(-2.9), -2);
    // The fraction goes first, then the rest wraps: 4294967295 - 4294967296 = -1.
    EXPECT_EQ(toInt(4294967295.5), -1);
    EXPECT_EQ(toInt(-2147483649.0), 2147483647);
    EXPECT_EQ(toInt(NONE), 0);
    EXPECT_EQ(toInt(INFINITY), 0);
    EXPECT_EQ(toUint(-1), 4294967295);
    EXPECT_EQ(half(-5.9), -3);
}

TEST(Text, CountsAndCutsIn16BitUnits)
{
    // The ball takes units 2 and 3, and b is unit 4. A cut through the ball drops it on either
    // side instead of leaving half a character.
    const std::string text = "aé🏈b";
    EXPECT_EQ(length16(text), 5u);
    EXPECT_EQ(slice16(text, 1), "é🏈b");
    EXPECT_EQ(slice16(text, 0, 3), "aé");
    EXPECT_EQ(slice16(text, 3), "b");
    EXPECT_EQ(slice16(text, 3, 4), "");
    EXPECT_EQ(slice16(text, 9), "");
}

TEST(Text, ReadsDamagedBytesOneByOne)
{
    for (const char* damaged : { "\xC3", "\xC0\xAF", "\xED\xA0\x80", "\xF4\x90\x80\x80", "\xE2\x82", "\x80" })
        EXPECT_EQ(length16(damaged), std::string_view(damaged).size());
}

TEST(Text, TrimsAndChangesCase)
{
    EXPECT_EQ(trim("\n\u00A0 a b\u2003\t"), "a b");
    EXPECT_EQ(trim(" \n"), "");
    EXPECT_EQ(toUpper("élan 7 я"), "ÉLAN 7 Я");
    EXPECT_EQ(toLower("ÀB Σ"), "àb σ");
}
