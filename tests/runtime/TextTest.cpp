/*
 * Checks how text is shaped, broken into lines, measured and drawn. The tests give a TextBox a
 * text and a TextFormat, then ask the box or its TextLayout for lines, glyphs, carets and bounds;
 * three of them draw into a Window in memory and read the pixels back. Exact positions are checked
 * with a tiny bitmap font whose advances are known to the pixel, while the program's own font is
 * checked by order, line breaks and measured widths. Fonts are registered in one shared place, so
 * a name that a test adds must be removed again.
 */
#include "runtime/DataError.h"
#include "runtime/display/TextBox.h"
#include "runtime/display/Window.h"
#include "runtime/text/Characters.h"
#include "runtime/text/Fonts.h"

#include <gtest/gtest.h>

#include <set>

using namespace runtime;

static const TextFormat LEFT {
    .font = "tiny", .horizontalAlign = HorizontalAlign::Left, .verticalAlign = VerticalAlign::Top
};

// A font with a red "a" and a blue "€", each a pixel wide and two high.
static Ref<BitmapFont> tinyFont(const std::string& letters = "")
{
    // Column 0 is red and column 1 is blue, and each letter cuts out one column by its x. The "€"
    // hangs one row lower and is kerned one pixel towards an "a" before it, so "a€" advances by 2
    // - 1 + 2 = 3.
    const auto picture = make<Bitmap>(2, 2);
    for (int y = 0; y < 2; ++y) {
        picture->row(y)[0] = toPixel(0xff0000, 255);
        picture->row(y)[1] = toPixel(0x0000ff, 255);
    }
    // The extra letters go into the XML unescaped, so a caller can add characters, close and
    // reopen the chars element to add something beside it, or break the document. The sign of the
    // size does not matter for scaling: at size 4 this font comes out twice as large.
    return make<BitmapFont>(R"(<font><info size="-2"/><common lineHeight="3" base="2"/><chars>
        <char id="97" x="0" y="0" width="1" height="2" xoffset="0" yoffset="0" xadvance="2"/>
        <char id="8364" x="1" y="0" width="1" height="2" xoffset="0" yoffset="1" xadvance="2"/>
        <char id="32" x="0" y="0" width="0" height="0" xoffset="0" yoffset="0" xadvance="1"/>)"
            + letters + R"(</chars><kernings><kerning first="97" second="8364" amount="-1"/></kernings></font>)",
        make<Texture>(picture));
}

// Registers the tiny font anew for each test and takes it out afterwards, because the registry
// outlives the test.
struct TextTest : testing::Test {
    TextTest() { Fonts::shared().add("tiny", tinyFont()); }
    ~TextTest() override { Fonts::shared().remove("tiny"); }
};

// The first word is 2 + 2 - 1 + 2 = 5 wide. With the space (1) and the second word (5) the line
// would need 11 of 8 pixels, so it breaks. The space at the break does not count towards the
// bounds, which are 5 wide and two lines of 3 high.
TEST_F(TextTest, SetsABitmapFontInWordsAndLines)
{
    Window window("test", 12, 8, Gpu::Target::Memory);
    auto& text = window.stage().add<TextBox>(8, 8, "aa€ a€a", LEFT);
    const auto row = [&](int y) {
        window.draw();
        const auto picture = window.picture();
        std::string letters;
        // In the pixels read back, red is the lowest byte and blue the third, the reverse of the
        // 0xff0000 notation for red. The sum is therefore 1 for red, 2 for blue and 3 for both,
        // which shows as "?".
        for (int x = 0; x < 8; ++x)
            letters += ".rb?"[(picture->pixel(x, y) & 0xff ? 1 : 0) + (picture->pixel(x, y) >> 16 & 0xff ? 2 : 0)];
        return letters;
    };
    EXPECT_EQ(text.textBounds(), (Rectangle { 0, 0, 5, 6 }));
    EXPECT_EQ(row(0), "r.r.....");
    EXPECT_EQ(row(1), "r.rb....");
    EXPECT_EQ(row(4), "rb.r....");
    text.setText("a\na");
    text.setFormat({ .font = "tiny", .size = 4, .horizontalAlign = HorizontalAlign::Right });
    // Size 4 doubles the font: the "a" advances by 4 and two lines are 12 high. Aligned right, the
    // text starts at 8 - 4 = 4. The format names no vertical alignment, and the text is then
    // centred, so it begins at (8 - 12) / 2 = -2, above the box.
    EXPECT_EQ(text.textBounds(), (Rectangle { 4, -2, 4, 12 }));
}

// In the picture a red square stands for the letter. When drawn, the letter is green with a blue rim.
TEST_F(TextTest, DrawsABitmapFontAnewForOtherSizes)
{
    Fonts::shared().add("drawn",
        make<BitmapFont>(R"(<font><info size="8"/><common lineHeight="8" base="8"/>
        <drawing size="8"><layer color="0x0000ff" alpha="1" rim="1"/><layer color="0x00ff00" alpha="1"/></drawing>
        <chars><char id="73" x="0" y="0" width="4" height="8" xoffset="0" yoffset="0" xadvance="4"/></chars></font>)",
            make<Texture>(make<Bitmap>(4, 8, toPixel(0xff0000, 255)))));
    Window window("test", 40, 80, Gpu::Target::Memory);
    auto& text = window.stage().add<TextBox>(4, 8, "I", TextFormat { .font = "drawn" });
    // Reads one row through the letter, row 5 at scale 1 and row 50 at scale 10, and collects its
    // colors without alpha. The window of 40 by 80 just holds the letter at scale 10.
    const auto colors = [&](double scale) {
        text.setScale(scale);
        window.draw();
        const auto picture = window.picture();
        std::set<Color> seen;
        for (int x = 0; x < int(4 * scale); ++x)
            seen.insert(picture->pixel(x, int(5 * scale)) & 0xffffff);
        return seen;
    };
    // These are pixel values with red in the lowest byte, so 0x0000ff is the red of the picture
    // and 0xff0000 is the blue of the rim. At scale 1 the picture itself is shown; at scale 10 the
    // letter is drawn from its layers and no red may be left.
    EXPECT_EQ(colors(1), std::set<Color> { 0x0000ff });
    const auto large = colors(10);
    EXPECT_TRUE(large.contains(0x00ff00) && large.contains(0xff0000));
    EXPECT_FALSE(large.contains(0x0000ff));
    // The fixture removes just "tiny", so this name has to be taken out here.
    Fonts::shared().remove("drawn");
}

TEST_F(TextTest, RefusesABrokenBitmapFont)
{
    // A line break counts as present although the font has no character for it, since it needs no
    // glyph.
    EXPECT_TRUE(tinyFont()->hasAll("a €\n"));
    EXPECT_FALSE(tinyFont()->hasAll("ab"));
    // In turn: a letter that reaches past the right edge of the 2 pixel wide picture (1 + 2 = 3),
    // an advance far out of range, a place left of the picture, a huge rim, and a tag that is
    // never closed.
    for (const char* letter : { R"(<char id="98" x="1" width="2" height="1"/>)",
             R"(<char id="98" x="0" width="1" height="1" xadvance="1e300"/>)", R"(<char id="98" x="-1" width="1"/>)",
             R"(</chars><drawing size="20"><layer rim="4096"/></drawing><chars>)", "<char" })
        EXPECT_THROW(tinyFont(letter), DataError) << letter;
    EXPECT_THROW(BitmapFont("<font/>", make<Texture>(make<Bitmap>(1, 1))), DataError);
    EXPECT_THROW(DeviceFont(DeviceFont::wrap(nullptr, 0), 0, {}), DataError);
    // The whole expression is under the check, so the error may come from reading the file or from
    // the font that is made of the result.
    EXPECT_THROW(DeviceFont(DeviceFont::read("/nothing"), 0, {}), DataError);
}

// The program's own font sets these words, so the test measures one word first and compares later
// sizes with that width and with the height of one line.
TEST_F(TextTest, TheBoxFollowsItsText)
{
    TextFormat format { .size = 20 };
    const auto text = make<TextBox>(200, 30, "Touchdown", format);
    const double width = text->textBounds().width;
    EXPECT_GT(width, 80);
    EXPECT_EQ(text->width(), 200);
    text->setAutoSize(AutoSize::Both);
    EXPECT_EQ(text->width(), width);
    text->setText("Touchdown Touchdown");
    EXPECT_GT(text->width(), 2 * width);
    const double line = text->height();

    text->setAutoSize(AutoSize::Vertical);
    // Wide enough for one word but not for two, so the text wraps and the box grows to two lines.
    text->setWidth(width + 1);
    EXPECT_DOUBLE_EQ(text->height(), 2 * line);
    // Without auto-size the box keeps the size that it had, and the letters shrink to it.
    text->setAutoSize(AutoSize::None);
    EXPECT_DOUBLE_EQ(text->height(), 2 * line);
    text->setAutoScale(true);
    EXPECT_EQ(text->textScale(), 1);
    // Two lines no longer fit the height at full size. The scale has to fall until the text fits
    // both ways, and it returns to 1 as soon as a shorter text is set.
    text->setHeight(line);
    EXPECT_LT(text->textScale(), 1);
    EXPECT_LE(text->textBounds().width, width + 1);
    text->setText("Hut");
    EXPECT_EQ(text->textScale(), 1);
    // A word is never cut to keep its size.
    text->setText("Touchdowns");
    // The box is one unit wider than "Touchdown", so the additional "s" overflows it. The letters
    // shrink instead of the word being broken over two lines.
    EXPECT_LT(text->textScale(), 1);
}

// Each side serves as width, height and font size at once, and includes NaN, infinity and extreme
// magnitudes. The texts include bytes that are not UTF-8, a sequence cut off after two of three
// bytes, control characters, combining marks and mixed directions.
TEST_F(TextTest, SurvivesAnyBoxAndText)
{
    for (const double side : { 0.0, -5.0, std::nan(""), HUGE_VAL, 1e-300, 1e300 }) {
        for (const char* words :
            { "", " ", "\n\n", "a word", "\xff\xfe\xe2\x82", "\t\x01", "ก็", "\xd7\x90 a \xd7\x91" }) {
            const auto text = make<TextBox>(side, side, words, TextFormat { .size = side });
            text->setAutoScale(true);
            text->textBounds();
            text->setAutoSize(AutoSize::Both);
            // Written as "not below zero" because a width of NaN passes this check, whereas a
            // comparison with >= would fail for it.
            EXPECT_FALSE(text->width() < 0);
        }
    }
}

// Returns the drawn letters from left to right.
static std::u32string seen(const std::string& text, double width = 1000, bool rightToLeft = false)
{
    const auto box = make<TextBox>(width, 30, text, TextFormat { .size = 20, .rightToLeft = rightToLeft });
    std::vector<std::pair<double, char32_t>> letters;
    const TextLayout& layout = box->layout();
    for (const auto& line : layout.lines()) {
        // Glyphs without an advance, such as combining marks, are left out. The sort key puts the
        // line before the place in it: at place 50, a glyph of a line with top 24 gets 24050 and
        // so follows a first line at top 0, as long as places stay below 1000.
        for (const auto& glyph : layout.glyphs(line))
            if (glyph.advance > 0)
                letters.emplace_back(line.top * 1000 + glyph.place, layout.text()[glyph.character]);
    }
    std::ranges::sort(letters, {}, &std::pair<double, char32_t>::first);
    std::u32string order;
    for (const auto& letter : letters)
        order += letter.second;
    return order;
}

// The expected strings hold the letters in the order in which they are drawn, from left to right.
// An editor that reorders Hebrew itself may show them differently from how they are stored.
TEST_F(TextTest, ReadsRightToLeftWhereItMust)
{
    // The text begins with Latin letters and so runs left to right. A number after Hebrew still
    // belongs to the right-to-left stretch, which puts the 12 to the left of the Hebrew word.
    EXPECT_EQ(seen("ab אבג 12"), U"ab 12 גבא");
    // Here the first letter is Hebrew, so the whole line runs right to left and the closing "!" is
    // drawn at the far left.
    EXPECT_EQ(seen("אב ab!"), U"!ab בא");
    // A name stays on its side of a score.
    EXPECT_EQ(seen(isolated("אב") + " 21-7 ab"), U"בא 21-7 ab");
    // Without the isolation the score would be drawn to the left of the name, as the 12 is in the
    // first case.
    EXPECT_EQ(seen("ab " + isolated("אב") + " 21-7"), U"ab בא 21-7");
    // A player's post stays behind his name, also within another text.
    EXPECT_EQ(seen(isolated(isolated("אב") + " (QB)") + " 7 ab"), U"בא (QB) 7 ab");
    // Each line is ordered by itself.
    EXPECT_EQ(seen("אבגדה וזחטי", 60), U" הדגבאיטחזו");
    // The format may set the direction, whatever the text begins with.
    for (const auto& [text, order] :
        { std::pair("abc 123 שלום", U"םולש abc 123"), { "ab!", U"!ab" }, { "12-3 ab", U"ab 12-3" }, { "", U"" } })
        EXPECT_EQ(seen(text, 1000, true), order);
}

TEST_F(TextTest, BracketsOfABitmapFontOpenTowardsTheirText)
{
    // The two brackets give nothing but an advance. The other attributes may be absent, and such a
    // letter takes up room without a picture.
    const auto font = tinyFont(R"(<char id="40" xadvance="1"/><char id="41" xadvance="1"/>)");
    std::vector<Font::Glyph> read, turned;
    font->shape(U"(a)", 0, 3, false, read);
    font->shape(U")a(", 0, 3, true, turned);
    for (std::size_t at = 0; at < 3; ++at)
        EXPECT_EQ(turned[at].id, read[at].id);
    // Keeps the comparison above from passing merely because both brackets gave the same glyph.
    EXPECT_NE(read[0].id, read[2].id);
}

// The tiny font knows just "a", "€" and the space, so the other letters must come from fallback
// fonts. Glyph 0 is what a font gives for a letter that it lacks.
TEST_F(TextTest, FindsLettersOfAnyScript)
{
    for (const char* words :
        { "Łódź", "Ελλάδα", "Россия", "العربية", "ภาษาไทย", "日本語", "हिन्दी", "e\u0301a\u0323", "🏈🎉💪" }) {
        const auto box = make<TextBox>(1000, 30, words, TextFormat { .font = "tiny", .size = 20 });
        for (const auto& line : box->layout().lines()) {
            for (const auto& glyph : box->layout().glyphs(line))
                EXPECT_NE(glyph.id, 0) << words;
        }
    }
}

TEST_F(TextTest, BreaksLinesWhereTheScriptAllows)
{
    const auto lines = [](const std::string& text, double width, HorizontalAlign align = HorizontalAlign::Left) {
        const auto box = make<TextBox>(width, 30, text, TextFormat { .size = 20, .horizontalAlign = align });
        std::vector<std::u32string> all;
        // A line covers the characters from "from" up to but not including "to". The space at
        // which it was broken still belongs to it, a line break does not.
        for (const auto& line : box->layout().lines())
            all.push_back(box->layout().text().substr(line.from, line.to - line.from));
        return all;
    };
    using Lines = std::vector<std::u32string>;
    EXPECT_EQ(lines("first-down pass", 60), (Lines { U"first-", U"down ", U"pass" }));
    // Three full-width characters fit, as the second line shows. Yet the first line stops after
    // two, because otherwise the comma would begin the next line.
    EXPECT_EQ(lines("日本語、日本", 62), (Lines { U"日本", U"語、日", U"本" }));
    // Thai puts no spaces between words, so the break has to be found from the words themselves.
    EXPECT_EQ(lines("ภาษาไทย", 45), (Lines { U"ภาษา", U"ไทย" }));
    // A word too long for the box is cut between its letters when the text may not shrink: no two
    // of the three fit side by side.
    EXPECT_EQ(lines("WWW", 25).size(), 3);
    // A break at the very end opens one more, empty line.
    EXPECT_EQ(lines("a\n\nb\n", 25), (Lines { U"a", U"", U"b", U"" }));
    // When centred, no word stands alone below a long line.
    EXPECT_EQ(lines("pass pass pass pass", 140), (Lines { U"pass pass pass ", U"pass" }));
    EXPECT_EQ(lines("pass pass pass pass", 140, HorizontalAlign::Center), (Lines { U"pass pass ", U"pass pass" }));
}

TEST_F(TextTest, AnUnknownFontNameGivesTheProgramsOwnFont)
{
    const auto font = [](const char* name, bool bold) {
        return Fonts::shared().fontFor(TextFormat { .font = name, .bold = bold });
    };
    EXPECT_EQ(font("Arial", false), font("unknown", false));
    EXPECT_NE(font("Arial", true), font("Arial", false));
    // The name alone asks for the heavy weight, so the bold font comes back although the format is
    // not bold.
    EXPECT_EQ(font("Arial Black", false), font("Arial", true));
    EXPECT_NE(font("tiny", false), font("Arial", false));
}

TEST_F(TextTest, ReadsSimpleMarkup)
{
    const auto text = make<TextBox>(1000, 30, "", TextFormat { .size = 20, .color = 0x111111 });
    // A "<" that begins no tag, an unknown tag and an unknown entity stay in the text as they are.
    // A paragraph stands on lines of its own, and attribute values may have double, single or no
    // quotes.
    text->setMarkup("1 < 2 &amp; <b>bold</b><p>next <a href=\"https://a.b/?c=1\">link</a></p>"
                    "<font color='#ff0000' size=30>red</font><script>x</script>&#65;&bad;");
    const TextLayout& layout = text->layout();
    EXPECT_EQ(layout.text(), U"1 < 2 & bold\nnext link\nred<script>x</script>A&bad;");
    // Finds the format through the glyph that was made from a character. A character without a
    // glyph of its own yields a default format.
    const auto formatAt = [&](std::size_t character) {
        for (const auto& line : layout.lines()) {
            for (const auto& glyph : layout.glyphs(line)) {
                if (glyph.character == character)
                    return layout.span(layout.run(glyph)).format;
            }
        }
        return TextFormat();
    };
    // Places in the resulting text, not in the markup: 8 is the "b" of "bold", 18 the "l" of
    // "link", 23 the "r" of "red", and 30 lies in the script tag that was kept as text, where the
    // font tag has ended.
    EXPECT_FALSE(formatAt(0).bold);
    EXPECT_TRUE(formatAt(8).bold);
    EXPECT_TRUE(formatAt(18).underline);
    EXPECT_EQ(formatAt(23).color, 0xff0000);
    EXPECT_EQ(formatAt(23).size, 30);
    EXPECT_EQ(formatAt(30).size, 20);
}

// A text that grows is laid out as if it had been there at once.
TEST_F(TextTest, GrowsAtItsEnd)
{
    const auto grown = make<TextBox>(200, 30), whole = make<TextBox>(200, 30);
    std::string text;
    // The pieces end within a word, at a line break and after Hebrew, so a new piece can change
    // how the last line before it was broken or ordered. Reading the bounds in each round makes
    // sure that a layout exists before the text grows.
    for (const char* more : { "First\nsec", "ond line that is too long for the box\n", "\nאב third", " end" }) {
        text += more;
        grown->setText(text);
        grown->textBounds();
    }
    whole->setText(text);
    EXPECT_EQ(grown->textBounds(), whole->textBounds());
    ASSERT_EQ(grown->layout().lines().size(), whole->layout().lines().size());
    for (std::size_t at = 0; at < grown->layout().text().size(); ++at)
        EXPECT_EQ(grown->layout().caret(at), whole->layout().caret(at)) << at;
}

// The carets of the first line follow from the advances: 2 + 2 + 1 + 2 - 1 + 2 = 8 before the line
// break, which is character 5. Place 8 is the end of the text and is valid too.
TEST_F(TextTest, PutsTheCaretBetweenLetters)
{
    const auto text = make<TextBox>(100, 100, "aa a€\naa", LEFT);
    const TextLayout& layout = text->layout();
    EXPECT_EQ(layout.caret(0), (Rectangle { 0, 0, 0, 3 }));
    EXPECT_EQ(layout.caret(5), (Rectangle { 8, 0, 0, 3 }));
    EXPECT_EQ(layout.caret(8), (Rectangle { 4, 3, 0, 3 }));
    // The nearest gap wins: 2.4 lies closer to the caret at 2 than to that at 4. Beside or below
    // the text, the end of the nearest line is taken.
    EXPECT_EQ(layout.characterAt({ 2.4, 1 }), 1);
    EXPECT_EQ(layout.characterAt({ 90, 1 }), 5);
    EXPECT_EQ(layout.characterAt({ 90, 90 }), 8);
    EXPECT_EQ(layout.caretBehind(5), 6);
    EXPECT_EQ(layout.caretBefore(6), 5);
    // Combining marks belong to their letter.
    const auto thai = make<TextBox>(100, 30, "กี่a");
    // The consonant, its vowel and its tone mark are three characters but one step for the caret.
    EXPECT_EQ(thai->layout().caretBehind(0), 3);
    EXPECT_EQ(thai->layout().caretBefore(3), 0);
    const auto hebrew = make<TextBox>(100, 30, "אב");
    // In Hebrew the caret moves left as the place in the text grows.
    EXPECT_GT(hebrew->layout().caret(0).x, hebrew->layout().caret(1).x);
    EXPECT_GT(hebrew->layout().caret(1).x, hebrew->layout().caret(2).x);
}

TEST_F(TextTest, LooksTheSameAfterALostContext)
{
    Window window("test", 200, 40, Gpu::Target::Memory);
    window.stage().add<TextBox>(200, 40, "Touchdown", TextFormat { .size = 20 });
    const auto before = window.picture();
    window.restoreContext();
    const auto after = window.picture();
    EXPECT_TRUE(std::equal(before->data(), before->data() + 200 * 40, after->data()));
    // Two empty pictures would be equal as well, so the text must also have left at least one
    // white pixel.
    EXPECT_TRUE(std::any_of(after->data(), after->data() + 200 * 40, [](Pixel pixel) { return pixel == 0xffffffff; }));
}
