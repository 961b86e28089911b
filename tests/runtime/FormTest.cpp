/*
 * Tests that form text is escaped and read back, and that malformed percent escapes raise
 * DataError.
 */
#include "runtime/Form.h"
#include "runtime/DataError.h"

#include <gtest/gtest.h>

using namespace runtime;

TEST(Form, WritesTextFormsAndReadsThemBack)
{
    const auto fields
        = Value::record({ { "a b", "x&y=z+é" }, { "n", 12 }, { "list", Value::list({ 1, 2 }) }, { "none", "" } });
    const auto form = writeForm(fields);
    EXPECT_EQ(form, "a%20b=x%26y%3Dz%2B%C3%A9&n=12&list=1%2C2&none=");
    // Reading yields only text, so the number and the list come back as strings.
    EXPECT_EQ(
        readForm(form), Value::record({ { "a b", "x&y=z+é" }, { "n", "12" }, { "list", "1,2" }, { "none", "" } }));
    // A plus is a blank, the empty part between two ampersands is skipped, and the last of two
    // equal names wins.
    EXPECT_EQ(readForm("a=1+2&&b&a=3"), Value::record({ { "a", "3" }, { "b", "" } }));
}

TEST(Form, RefusesBrokenEscapes)
{
    for (const auto* broken : { "%", "%1", "%g0", "a%-1" })
        EXPECT_THROW(decodeUri(broken), DataError) << broken;
}
