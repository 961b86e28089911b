/*
 * Checks that font descriptions are shifted and scaled by whole numbers into new XML, and compares
 * the text of the results with the attributes expected.
 */
#include "runtime/Xml.h"
#include "ui/BitmapFontUtils.h"

#include <gtest/gtest.h>

using namespace ui;

TEST(BitmapFontUtils, ShiftsAndScalesACopy)
{
    const Xml font(R"(<font><common lineHeight="33" base="9"/><char id="32" xadvance="7" yoffset="0"/>)"
                   R"(<char id="97" x="5" xoffset="-3" xadvance="25" yoffset="2"/><char id="98" xadvance=""/></font>)");
    const auto has
        = [](const Ref<Xml>& xml, const std::string& part) { return xml->toText().find(part) != std::string::npos; };
    // The space keeps its advance of 7 unless ignoreWhiteSpaces is off, but its yoffset moves like
    // the others.
    const auto shifted = BitmapFontUtils::adjustXML(font, { .xadvance = -2, .yoffset = 3 });
    EXPECT_TRUE(has(shifted, R"(id="32" xadvance="7" yoffset="3")"));
    EXPECT_TRUE(has(shifted, R"(xadvance="23" yoffset="5")"));
    const auto wider = BitmapFontUtils::adjustXML(font, { .xadvance = 2, .ignoreWhiteSpaces = false });
    // A yoffset of 0 shows that the first call left the source as it was.
    EXPECT_TRUE(has(wider, R"(id="32" xadvance="9" yoffset="0")"));
    EXPECT_TRUE(has(shifted, R"(id="98" xadvance="")"));
    EXPECT_TRUE(has(BitmapFontUtils::adjustXML(font, { .spaceWidth = 11 }), R"(id="32" xadvance="11")"));

    // Halves are rounded down, also below zero: 33 gives 16, and -3 gives -2. The base keeps its
    // 9.
    const auto half = BitmapFontUtils::scaleFontXML(font, 0.5);
    EXPECT_TRUE(has(half, R"(lineHeight="16" base="9")"));
    EXPECT_TRUE(has(half, R"(id="97" x="2" xoffset="-2" xadvance="12" yoffset="1")"));
    EXPECT_NE(font.toText(), half->toText());
}
