/*
 * Tests JSON in both directions: text that survives a round trip unchanged, text that is read
 * although the writer would put it differently, damaged text that must raise DataError, and values
 * that have no JSON form.
 */
#include "runtime/Json.h"
#include "runtime/DataError.h"

#include <cmath>
#include <gtest/gtest.h>

using namespace runtime;

TEST(Json, ReadsWhatItHasWritten)
{
    // These texts are already in the writer's own form, such as 1e+21 with its plus sign, so they
    // must come back byte for byte.
    for (const char* text : { R"({"name":"Bears","players":[{"id":7,"rate":0.1},{}],"cup":null,"live":true})", "[]",
             "-12.5", R"("a\"\\\nb\u0001é🏈")", "false", "null", R"([1e+21,1e-7,0])", R"({"":{"":[[]]}})" })
        EXPECT_EQ(writeJson(readJson(text)), text);
}

TEST(Json, ReadsFormsThatItNeverWrites)
{
    const std::pair<const char*, Value> cases[] {
        { " [ 1.50 , -0 ] \n", Value::list({ 1.5, 0 }) },
        { "\uFEFF[]", Value::list() },
        { R"("\u00e9\ud83c\udfc8\/")", "é🏈/" },
        { R"({"a":1,"b":2,"a":3})", Value::record({ { "a", 3 }, { "b", 2 } }) },
        { "123456789012345678901234567890", 123456789012345678901234567890.0 },
        { "18446744073709551615", 18446744073709551615.0 },
    };
    for (const auto& [text, value] : cases)
        EXPECT_EQ(readJson(text), value) << text;
}

TEST(Json, RefusesWhatIsDamaged)
{
    // Nesting of 100000 levels must end in an exception, whether or not the brackets are closed,
    // and not exhaust the stack.
    const std::string deep(100000, '[');
    for (const std::string& text : { std::string(), std::string(" "), std::string("{"), std::string("[1,]"),
             std::string("[1 2]"), std::string("{\"a\" 1}"), std::string("{a:1}"), std::string("1 2"),
             std::string("[] []"), std::string("{} x"), std::string("\"a"), std::string("\"\xFF\""), std::string("nul"),
             std::string("nullx"), std::string("[nulx]"), std::string("[01]"), std::string("\"\\x\""),
             std::string("<html>"), std::string("\"a\" \"b\""), std::string("true false"), std::string("1e999"), deep,
             deep + std::string(100000, ']') })
        EXPECT_THROW(readJson(text), DataError) << text.substr(0, 20);
}

TEST(Json, ReplacesValuesThatJsonLacks)
{
    // An empty value drops out of a record but becomes null in a list, where leaving it out would
    // shift the items behind it. A byte that is not UTF-8 becomes the replacement character.
    const Value value = Value::record({ { "gone", {} }, { "list", Value::list({ {}, NAN, INFINITY }) },
        { "date", Value::date(1000) }, { "damaged", "a\xFF" } });
    EXPECT_EQ(writeJson(value), "{\"list\":[null,null,null],\"date\":1000,\"damaged\":\"a\uFFFD\"}");
}
