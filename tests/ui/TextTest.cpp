/*
 * Checks how a text chooses between its bitmap font and the fallback settings, and how its box
 * grows, wraps and shrinks. The fixture registers a one-letter font with the shared fonts and
 * prepares settings that name it; some tests start from those settings, others build a text from
 * sizes or settings of their own. The last test sends extreme sizes through several widgets and
 * draws them in a window that targets memory.
 */
#include "ui/Image.h"
#include "ui/Input.h"
#include "ui/Scale3Image.h"
#include "ui/breakEvenly.h"

#include "runtime/Loop.h"
#include "runtime/display/Window.h"
#include "runtime/text/Fonts.h"

#include <gtest/gtest.h>

using namespace ui;

// A text whose bitmap font has only the letter "a".
struct ToolkitText : testing::Test {
    ToolkitText()
    {
        Fonts::shared().add("small",
            make<BitmapFont>(R"(<font><info size="-8"/><common lineHeight="9" base="8"/><chars>
                <char id="97" x="0" y="0" width="1" height="1" xoffset="0" yoffset="0" xadvance="5"/></chars></font>)",
                make<Texture>(make<Bitmap>(1, 1))));
        TextSettings fallback;
        fallback.size = 12;
        fallback.color = 0x00ff00;
        settings.font = "small";
        settings.color = 0xffffff;
        settings.width = 100;
        settings.height = 20;
        settings.fallback = std::make_shared<TextSettings>(fallback);
    }
    // The fonts are shared beyond this fixture, so the entry has to go before the next test adds
    // the same name.
    ~ToolkitText() override { Fonts::shared().remove("small"); }

    TextSettings settings;
};

TEST_F(ToolkitText, TakesTheFallbackForLettersThatItsFontLacks)
{
    const auto text = make<Text>(settings, "aa");
    EXPECT_TRUE(text->isBitmapFont());
    // One missing letter moves the whole text to the fallback: "a" has a glyph, yet size 12 and
    // green now apply to both letters.
    text->setText("ab");
    EXPECT_FALSE(text->isBitmapFont());
    EXPECT_EQ(text->format().size, 12);
    EXPECT_EQ(text->color(), 0x00ff00u);
    // An empty text lacks no letter, but it does not switch back either; that takes a text like
    // "a".
    text->setText("");
    EXPECT_FALSE(text->isBitmapFont());
    text->setText("a");
    EXPECT_TRUE(text->isBitmapFont());
    EXPECT_EQ(text->color(), 0xffffffu);

    text->setColor(0xff0000);
    text->setText("b");
    EXPECT_EQ(text->color(), 0xff0000u);
    // The text is still "b" here, so handing over settings starts with the bitmap font again,
    // whatever the letters are.
    text->setSettings(settings);
    EXPECT_TRUE(text->isBitmapFont());
}

TEST_F(ToolkitText, FillsABoxThenWrapsThenShrinks)
{
    TextSettings filling;
    filling.size = 20;
    filling.autoFill = true;
    filling.maxWidth = filling.maxHeight = 200;
    const auto text = make<Text>(filling, "Goal");
    EXPECT_LT(text->width(), 80);
    EXPECT_LT(text->height(), 40);

    // Wrapping comes first: the width stops at 200 and the box gains height at full scale. Only
    // when 100 repeated words overfill the height of 200 as well do the letters shrink.
    text->setText("The Bears win at home, and the crowd sings");
    EXPECT_EQ(text->width(), 200);
    EXPECT_GT(text->height(), 40);
    EXPECT_EQ(text->textScale(), 1);

    std::string story;
    for (int i = 0; i < 100; ++i)
        story += "touchdown ";
    text->setText(story);
    EXPECT_EQ(text->width(), 200);
    EXPECT_EQ(text->height(), 200);
    EXPECT_LT(text->textScale(), 1);

    text->setAutoFill(false);
    EXPECT_EQ(text->autoSize(), AutoSize::None);
    EXPECT_TRUE(text->autoScale());
}

TEST_F(ToolkitText, ABoxWithoutAHeightIsAsHighAsItsLetters)
{
    settings.height = 0;
    const auto text = make<Text>(settings, "a");
    // The height is 8 although the font's lineHeight is 9, and a size of 16 doubles it.
    EXPECT_EQ(text->height(), 8);
    EXPECT_EQ(text->textScale(), 1);
    settings.size = 16;
    text->setSettings(settings);
    EXPECT_EQ(text->height(), 16);
}

TEST_F(ToolkitText, OnlyABoxThatDoesNotFollowShrinksItsLetters)
{
    const auto text = make<Text>(100, 20, "Touchdown");
    text->setAutoSizeH(true);
    text->setAutoSizeV(true);
    EXPECT_EQ(text->autoSize(), AutoSize::Both);
    EXPECT_FALSE(text->autoScale());
    text->setAutoSizeH(false);
    EXPECT_EQ(text->autoSize(), AutoSize::Vertical);
    text->setAutoSizeV(false);
    EXPECT_TRUE(text->autoScale());
}

TEST_F(ToolkitText, LeavesNoWordAloneOnTheLastLine)
{
    const auto text = make<Text>(300, 0, "A bigger stadium brings more fans and new buildings. Upgrade it!");
    text->setAutoSizeV(true);
    double width = 300; // where the last line is shortest
    // The ratio compares the last line with the first. As least starts at 1, a last line as long
    // as the first never counts, and the width stays 300 if no shorter one turns up.
    for (double tried = 300, least = 1; tried < 400; ++tried) {
        text->setWidth(tried);
        const auto& lines = text->layout().lines();
        const double last = lines.back().width / lines.front().width;
        if (lines.size() > 1 && last < least) {
            least = last;
            width = tried;
        }
    }
    text->setWidth(width);
    const auto lines = text->layout().lines().size();
    breakEvenly(*text, width);
    EXPECT_EQ(text->layout().lines().size(), lines);
    EXPECT_GT(text->layout().lines().back().width, text->width() / 2);
}

TEST_F(ToolkitText, OddSizesAndLongWordsDoNoHarm)
{
    Window window("test", 100, 100, Gpu::Target::Memory);
    const std::string word(2000, 'W');
    for (const double size : { 0.0, -50.0, 1e-9, 1e9, std::nan("") }) {
        auto& text = window.stage().add<Text>(size, size, word);
        window.stage().add<Scale3Image>(Scale3Textures(make<Texture>(make<Bitmap>(9, 9)), 3, 3), size, size);
        auto& image = window.stage().add<Image>(make<Texture>(make<Bitmap>(9, 9)));
        image.setScale9Grid({ 3, 3, 3, 3 });
        image.setWidth(size);
        image.scaleInBounds(toUint(size));
        auto& input = window.stage().add<Input>(InputSettings());
        input.resize(size, size);
        input.setText(word);
        input.focus();
        // Nothing leaves the stage between rounds, so later draws include the widgets of earlier
        // sizes too.
        window.draw();
        text.setAutoFill(true);
        text.maxWidth = 1;
        text.setText(word + "!");
        text.setAutoSizeV(true);
        window.draw();
        EXPECT_EQ(text.text().size(), 2001u);
    }
}
