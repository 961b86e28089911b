/*
 * Checks the helpers that compare, patch, merge, flatten and walk loosely typed values. Most tests
 * are tables of JSON texts, parsed with readJson and compared again as text, so a failing row can
 * be read directly. diff and applyPatch are tested as a pair: a patch made from two states must
 * turn the former into the later one. Further cases apply patches to values that have moved on
 * since, or that cannot take them.
 */
#include "core/ObjectUtils.h"
#include "runtime/DataError.h"
#include "runtime/Json.h"

#include <gtest/gtest.h>

using namespace core;

TEST(ObjectUtils, PatchesWhatDiffers)
{
    // A patch holds just what differs. "--delete" removes a key, and "--l" marks a patch for the
    // items of a list, so [1,2,3] to [1,2] gives {"2":"--delete","--l":1}. Where a list turns into
    // a record or a plain value into either, the new value stands in the patch whole and without
    // "--l".
    const struct {
        const char* former;
        const char* now;
        const char* patch;
    } cases[] {
        { R"({"a":{"b":[1,{"c":2}]}})", R"({"a":{"b":[1,{"c":2}]}})", "null" },
        { R"({"a":1})", R"({"a":1,"b":null})", "null" },
        { R"({"a":{"x":1,"y":2}})", R"({"a":{"x":1}})", R"({"a":{"y":"--delete"}})" },
        { "[1,2,3]", "[1,2]", R"({"2":"--delete","--l":1})" },
        { "[1,2,3]", "[1,2,3,4]", R"({"3":4,"--l":1})" },
        { "[1,[2],3]", "[1,[5],3]", R"({"1":{"0":5,"--l":1},"--l":1})" },
        { R"({"a":5})", R"({"a":{"x":1}})", R"({"a":{"x":1}})" },
        { R"({"a":{"x":1}})", R"({"a":5})", R"({"a":5})" },
        { R"({"a":[1]})", R"({"a":{"0":1}})", R"({"a":{"0":1}})" },
        { R"({"length":1})", R"({"length":2})", R"({"length":2})" },
        { "null", R"({"a":1})", R"({"a":1})" },
        { R"({"a":1})", "null", R"("--delete")" },
        { "null", "null", "null" },
        { R"({"a":null})", R"({"a":[7]})", R"({"a":[7]})" },
    };
    for (const auto& [former, now, patch] : cases) {
        // A patch of null means no difference. A key that holds null counts as missing, so adding
        // "b":null yields no patch.
        EXPECT_EQ(writeJson(ObjectUtils::diff(readJson(former), readJson(now))), patch) << former << now;
        Value value = readJson(former);
        ObjectUtils::applyPatch(value, readJson(patch));
        // Compared by diff and not by text, because the patched value may lack a key that is null
        // in the other one.
        EXPECT_TRUE(ObjectUtils::diff(value, readJson(now)).isNull()) << writeJson(value) << now;
    }
}

TEST(ObjectUtils, PatchesWhatChangedSinceOrIsGone)
{
    // Deletions of what is not there are skipped and missing containers are made:
    // {"x":"--delete","y":1} on an empty record leaves {"y":1}. With "--l" the container made is a
    // list, even in place of the number 7. A plain list in a patch replaces the old list, so
    // [1,2,3] becomes [4].
    const struct {
        const char* value;
        const char* patch;
        const char* patched;
    } cases[] {
        { "{}", R"({"a":{"x":"--delete","y":1}})", R"({"a":{"y":1}})" },
        { "{}", R"({"a":{"0":5,"2":"--delete","--l":1}})", R"({"a":[5]})" },
        { R"({"a":7})", R"({"a":{"0":{"x":"--delete","y":1},"--l":1}})", R"({"a":[{"y":1}]})" },
        { R"({"a":[1]})", R"({"a":{"x":{}}})", R"({"a":{"x":{}}})" },
        { R"({"a":[1,2,3]})", R"({"a":[4]})", R"({"a":[4]})" },
    };
    for (const auto& [value, patch, patched] : cases) {
        Value target = readJson(value);
        ObjectUtils::applyPatch(target, readJson(patch));
        EXPECT_EQ(writeJson(target), patched) << value << patch;
    }
}

TEST(ObjectUtils, RefusesAPatchFarBeyondAList)
{
    // The first position would need a list of four billion items, and the other two are no
    // positions at all. All three throw instead of growing the list.
    for (const char* position : { "4000000000", "x", "-1" }) {
        Value value = Value::list({ 1 });
        EXPECT_THROW(
            ObjectUtils::applyPatch(value, Value::record({ { position, 1 }, { "--l", 1 } })), runtime::DataError);
    }
}

TEST(ObjectUtils, ComparesLoosely)
{
    // Follows the == of JavaScript: undefined equals null but null does not equal 0, and a list is
    // compared through its joined text, so [1,2] equals "1,2". Two texts are compared as they are,
    // which is why "5 " differs from "5" while "" equals 0.
    const struct {
        Value one, other;
        bool equal;
    } cases[] {
        { {}, nullptr, true },
        { nullptr, 0, false },
        { 5, "5", true },
        { "", 0, true },
        { "5 ", "5", false },
        { false, 0, true },
        { true, "1", true },
        { Value::list({ 1, 2 }), "1,2", true },
        { Value::list({ 5 }), 5, true },
        { Value::list(), Value::record(), false },
        { std::numeric_limits<double>::quiet_NaN(), std::numeric_limits<double>::quiet_NaN(), false },
    };
    for (const auto& [one, other, equal] : cases) {
        EXPECT_EQ(ObjectUtils::equalLoosely(one, other), equal) << one.toText() << " " << other.toText();
        // The order of the operands must not matter, so each row runs both ways.
        EXPECT_EQ(ObjectUtils::equalLoosely(other, one), equal) << one.toText() << " " << other.toText();
    }
}

TEST(ObjectUtils, MergesDeeplyOrOnTheFirstLevelOnly)
{
    // The deep merge goes into lists by position, so [1,2,3] with [9] gives [9,2,3], where the
    // shallow one takes [9] whole. A key that is no position turns the list into a record: [5]
    // with "x" becomes {"0":5,"x":7}. A null inside the source overwrites, but a null source
    // changes nothing.
    const struct {
        const char* target;
        const char* source;
        const char* deep;
        const char* shallow;
    } cases[] {
        { R"({"a":[1,2,3]})", R"({"a":[9]})", R"({"a":[9,2,3]})", R"({"a":[9]})" },
        { R"({"a":1,"b":2})", R"({"a":null})", R"({"a":null,"b":2})", R"({"a":null,"b":2})" },
        { "null", R"({"a":1})", R"({"a":1})", R"({"a":1})" },
        { R"({"a":5})", R"({"a":{"b":1}})", R"({"a":{"b":1}})", R"({"a":{"b":1}})" },
        { R"({"a":[5,6]})", R"({"a":{"1":7}})", R"({"a":[5,7]})", R"({"a":{"1":7}})" },
        { R"({"a":[5]})", R"({"a":{"x":7}})", R"({"a":{"0":5,"x":7}})", R"({"a":{"x":7}})" },
        { R"({"a":1})", "null", R"({"a":1})", R"({"a":1})" },
    };
    for (const auto& [target, source, deep, shallow] : cases) {
        EXPECT_EQ(writeJson(ObjectUtils::extendDeep(readJson(target), readJson(source))), deep);
        EXPECT_EQ(writeJson(ObjectUtils::extend(readJson(target), readJson(source))), shallow);
    }
    // Sources are applied from left to right, so the last one wins.
    EXPECT_EQ(ObjectUtils::extend({}, Value::record({ { "a", 1 } }), Value::record({ { "a", 2 } }))["a"], 2);
}

TEST(ObjectUtils, FlattensNestedRecordsToPaths)
{
    // Lists and nulls are leaves and stay whole, and the empty record "e" leaves no path behind.
    EXPECT_EQ(writeJson(ObjectUtils::flatten(readJson(R"({"a":{"b.png":3,"c":{"d":[1]},"e":{}},"f":null})"))),
        R"({"a/b.png":3,"a/c/d":[1],"f":null})");
    // A plain value has no path of its own and lands under the key "null".
    EXPECT_EQ(writeJson(ObjectUtils::flatten(5)), R"({"null":5})");
    // The separator is followed by the record to add to and a prefix for the new paths; the "a"
    // that was there gets no prefix.
    EXPECT_EQ(writeJson(ObjectUtils::flatten(readJson(R"({"b":{"c":2}})"), ".", readJson(R"({"a":1})"), "x")),
        R"({"a":1,"x.b.c":2})");
}

TEST(ObjectUtils, VisitsItemsUntilTheFunctionReturnsFalse)
{
    const struct {
        const char* input;
        const char* all;
        const char* untilThree;
    } cases[] {
        { "[1,2,3,4]", "1234", "123" },
        { R"({"a":5,"b":3,"c":1})", "531", "53" },
        { "7", "7", "7" },
        { "null", "null", "null" },
    };
    for (const auto& [input, all, untilThree] : cases) {
        std::string visited;
        // A function without a result cannot stop the walk. A value that is no container is
        // visited once as itself, even null.
        ObjectUtils::forEach(readJson(input), [&](const Value& item) { visited += item.toText(); });
        EXPECT_EQ(visited, all);
        visited.clear();
        ObjectUtils::forEach(readJson(input), [&](const Value& item) {
            visited += item.toText();
            // The item that returns false has been visited already, so the walk over 1 to 4 leaves
            // "123".
            return item != 3;
        });
        EXPECT_EQ(visited, untilThree);
    }
}
