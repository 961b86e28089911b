/*
 * Tests how AMF data is written and read. Values that are written and read back show that both
 * directions agree, and bytes given as hex text check the reader against the format itself,
 * without the writer. The last two tests feed it damaged or excessive data, which has to end in a
 * DataError and not in a crash or endless work.
 */
#include "runtime/Amf.h"
#include "runtime/DataError.h"

#include <cmath>
#include <gtest/gtest.h>

using namespace runtime;

// Turns hex text into bytes. A blank moves on by one character and a pair of digits by two, so
// blanks may stand anywhere between pairs but not inside one: "04 FF" and "04FF" give the same two
// bytes.
static Bytes bytes(std::string_view hex)
{
    Bytes result;
    for (std::size_t i = 0; i < hex.size(); i += hex[i] == ' ' ? 1 : 2)
        if (hex[i] != ' ')
            result.push_back(std::uint8_t(std::stoi(std::string(hex.substr(i, 2)), nullptr, 16)));
    return result;
}

TEST(Amf, ReadsWhatItHasWritten)
{
    // Just 200 of the 300 texts differ, so from the 201st on each text repeats an earlier one,
    // which AMF can write as a reference.
    Value many;
    for (int i = 0; i < 300; ++i)
        many.push("text " + std::to_string(i % 200));
    const Value player = Value::record({ { "name", "Mike" }, { "rate", 0.5 }, { "team", {} } });
    // The integers lie on both sides of the limits where the AMF form gets a byte longer, 127 and
    // 128 for example, and where a number no longer fits into 29 bits with a sign. The player
    // appears several times to try repeated objects and names.
    const Value cases[] { nullptr, true, 0, 127, 128, 16383, 16384, 2097151, 2097152, 268435455, 268435456, -1,
        -268435456, -268435457, 1e300, "", "Königstein 🏈", Value::date(1386633600000), Bytes { 0, 255 }, Value::list(),
        Value::record(), Value::list({ player, player, Value::list({ player }) }), many,
        Value::list({ player, Value::record({ { "", 1 }, { "a", "Mike" } }), player }) };
    for (const Value& value : cases)
        EXPECT_EQ(readAmf(writeAmf(value)), value) << value.toText();
    // Needs its own check: -0.0 equals 0.0, so the comparison above would not notice a lost sign.
    EXPECT_TRUE(std::signbit(readAmf(writeAmf(-0.0)).number()));
}

TEST(Amf, ReadsEveryMarker)
{
    const struct {
        const char* data;
        Value value;
    } cases[] {
        { "00", {} },
        { "04 FF FF FF FF", -1 },
        { "04 C0 80 80 00", -268435456 },
        { "07 05 3C 61", "<a" },
        { "0B 05 3C 61", "<a" },
        // A list with names beside its positions.
        { "09 03 03 61 04 05 01 04 06", Value::record({ { "a", 5 }, { "0", 6 } }) },
        { "0D 05 00 00000001 FFFFFFFF", Value::list({ 1, -1 }) },
        { "0E 03 00 FFFFFFFF", Value::list({ 4294967295.0 }) },
        { "0F 03 01 3FF8000000000000", Value::list({ 1.5 }) },
        { "10 05 00 03 41 01 06 03 62", Value::list({ nullptr, "b" }) },
        { "11 05 00 04 07 02 06 03 61 03", Value::record({ { "7", false }, { "a", true } }) },
        // A typed object with a fixed and a free member, and a second object of its class.
        { "09 05 01 0A 1B 03 54 03 61 04 01 03 62 04 02 01 0A 01 04 03 01",
            Value::list({ Value::record({ { "a", 1 }, { "b", 2 } }), Value::record({ { "a", 3 } }) }) },
        // A text, a list and a date, each of which is referred to a second time.
        { "09 0B 01 06 03 61 06 00 09 01 01 09 02 08 01 0000000000000000",
            Value::list({ "a", "a", Value::list(), Value::list(), Value::date(0) }) },
    };
    for (const auto& [data, value] : cases)
        EXPECT_EQ(readAmf(bytes(data)), value) << data;
}

TEST(Amf, RefusesWhatIsDamaged)
{
    // Each text is a case of its own and is printed if it fails. An exception of another type than
    // DataError fails the test too.
    for (const char* data : { "", "12", "05 00", "06 07 61", "06 00", "09 00", "0A 01", "0A 07 03 41",
             "09 FF FF FF FF 01", "0C FF FF FF FF", "0F 81 01 00 0000000000000000", "11 FF FF FF FF 00",
             // A list that contains itself.
             "09 03 01 09 00" })
        EXPECT_THROW(readAmf(bytes(data)), DataError) << data;

    // Opens 100000 lists inside each other and never finishes them. A reader that calls itself for
    // each level without a limit could run out of stack before it reaches the end.
    Bytes deep;
    for (int i = 0; i < 100000; ++i)
        deep.insert(deep.end(), { 9, 3, 1 });
    EXPECT_THROW(readAmf(deep), DataError);
}

// Each list holds the list before it twice.
TEST(Amf, RefusesToGrowWithoutEnd)
{
    // The outer list has 41 entries: an empty list and the 40 that the loop adds. Each of these
    // doubles the one before, so 286 bytes would unfold to 2^40 empty lists in the last entry
    // alone.
    Bytes data { 9, 3 + 40 * 2, 1, 9, 1, 1 };
    for (std::uint8_t i = 1; i <= 40; ++i)
        data.insert(data.end(), { 9, 5, 1, 9, std::uint8_t(i * 2), 9, std::uint8_t(i * 2) });
    EXPECT_THROW(readAmf(data), DataError);
}
