/*
 * Checks how an icon and a label share a box, and how a timer writes the time into a text. The
 * stage, finger and clock come from the shared fixture, though the alignment cases need none of
 * them. The timer tests move the clock by hand and then read the text, the progress and the number
 * of completions.
 */
#include "ui/IconLabel.h"
#include "runtime/display/Quad.h"
#include "ui/Timer.h"

#include "Finger.h"

using namespace ui;

namespace {

using IconLabels = Finger;
constexpr auto LEFT = HorizontalAlign::Left, CENTER = HorizontalAlign::Center, RIGHT = HorizontalAlign::Right;

TEST_F(IconLabels, StandsInItsBoxAsAligned)
{
    // A stretched label gets what the icon and the gap leave: 200 - 20 - 4 = 176. An empty label
    // of its own size leaves 24 to centre, so the icon stands at (100 - 24) / 2 = 38 and the label
    // at 62. In a box of 19 the same sum gives -2.5, which is rounded down to -3.
    const struct {
        double icon, label, box; // widths; without a box width the label is measured
        bool autoSize; // the label is as wide as its text, and not stretched
        HorizontalAlign align, iconAlign;
        double iconX, labelX, labelWidth;
    } cases[] {
        { 20, 50, 200, false, LEFT, LEFT, 0, 24, 176 },
        { 20, 50, 200, false, RIGHT, RIGHT, 180, 0, 176 },
        { 20, 0, 100, true, LEFT, LEFT, 0, 24, 0 },
        { 20, 0, 100, true, CENTER, LEFT, 38, 62, 0 },
        { 20, 0, 100, true, RIGHT, RIGHT, 80, 76, 0 },
        { 20, 0, 19, true, CENTER, LEFT, -3, 21, 0 },
        { 20, 50, -1, false, CENTER, LEFT, 0, 24, 50 },
        { 20, 50, -1, false, RIGHT, RIGHT, 54, 0, 50 },
    };
    for (const auto& [icon, label, box, autoSize, align, iconAlign, iconX, labelX, labelWidth] : cases) {
        SCOPED_TRACE(testing::Message() << box << " " << int(align) << " " << int(iconAlign));
        const auto both = make<IconLabel>();
        both->gap = 4;
        both->addLabel(make<Text>(label, 10));
        both->label()->setAutoSizeH(autoSize);
        both->addIcon(make<Quad>(icon, 20));
        both->setHorizontalAlign(align);
        both->setIconAlign(iconAlign);
        // The side chosen just before must survive this call, as the expected places show.
        both->setIconAlign(CENTER); // no side
        if (box >= 0)
            both->setW(box);
        EXPECT_EQ(both->getBounds().height, 20);
        EXPECT_EQ(both->icon()->x(), iconX);
        EXPECT_EQ(both->label()->x(), labelX);
        EXPECT_EQ(both->label()->width(), labelWidth);
        // The label is 10 high beside an icon of 20, so it is centred at 5.
        EXPECT_EQ(both->label()->y(), 5);
        EXPECT_EQ(both->w(), box < 0 ? icon + label + 4 : box);
    }
}

TEST_F(IconLabels, KeepsALongTextInsideItsBox)
{
    TextSettings settings;
    settings.size = 20;
    settings.height = 24;
    settings.setAutoSizeH(true);
    const auto both = make<IconLabel>(IconLabelSettings { .textSettings = settings, .gap = 4 });
    both->addIcon(make<Quad>(20, 20));
    both->setW(120);
    const auto letters = [&](const std::string& text) {
        both->setText(text);
        both->getBounds();
        return both->label()->textBounds().width;
    };
    // The label has 120 - 20 - 4 = 96 units. The short text is measured before and after the long
    // one, to show that the long one's smaller scale isn't kept.
    const double all = letters("12,345");
    EXPECT_LT(all, 96);
    EXPECT_LE(letters("A name that nobody can pronounce"), 96);
    EXPECT_LT(both->label()->textScale(), 1);
    EXPECT_EQ(letters("12,345"), all);
    EXPECT_EQ(both->label()->textScale(), 1);
}

TEST_F(IconLabels, ATimerCountsWhatTheClockSays)
{
    const auto text = make<Text>(100, 20);
    stage->addChild(text);
    const auto timer = make<Timer>(text, "over");
    Scope scope;
    int ends = 0;
    const auto onComplete = timer->signalComplete.listen(scope, [&] { ++ends; });

    timer->setTime(1h + 2min + 5s);
    EXPECT_EQ(text->text(), "1:02:05");
    loop.advance(5s);
    EXPECT_EQ(text->text(), "1:02:00");
    // While the text is off the stage it isn't rewritten, but the time runs on: 31 seconds after
    // 1:02:00 it shows 1:01:29.
    stage->removeChild(*text);
    loop.advance(30s);
    EXPECT_EQ(text->text(), "1:02:00");
    stage->addChild(text);
    loop.advance(1s);
    EXPECT_EQ(text->text(), "1:01:29");

    // The second time is where the count ends, so 4 of the 10 seconds between 20 and 10 make 0.4.
    // With an end above the start, as further below, it counts up.
    timer->setTime(20s, 10s);
    loop.advance(4s);
    EXPECT_NEAR(timer->progress(), 0.4, 1e-6);
    timer->signalUpdate.listen(scope, [&] { EXPECT_LE(timer->progress(), 1); });
    // The second of advance goes far beyond the 101ms; progress must still not exceed 1.
    timer->setTime(101ms);
    loop.advance(1s);
    EXPECT_EQ(text->text(), "over");
    EXPECT_EQ(ends, 1);
    // A count of no length is complete at once, and doesn't signal completion again.
    timer->setTime(0ms);
    EXPECT_EQ(timer->progress(), 1);
    loop.advance(1s);
    EXPECT_EQ(ends, 1);

    timer->setTime(0s, 10s);
    loop.advance(4s);
    EXPECT_EQ(text->text(), "0:00:04");
    loop.advance(7s);
    EXPECT_EQ(ends, 2);
}

TEST_F(IconLabels, ATimerMayStartAnewOrEndWhenItIsOver)
{
    const auto text = make<Text>(100, 20);
    stage->addChild(text);
    auto timer = make<Timer>(text);
    Scope scope;
    // The timer is restarted from within its own signal, and the end of the old count must not
    // overwrite the new time.
    auto onComplete = timer->signalComplete.listen(scope, [&] { timer->setTime(1min); });
    timer->setTime(990ms);
    loop.advance(1s);
    EXPECT_EQ(text->text(), "0:01:00");

    // The listener disposes the timer and drops the test's reference while the signal is still
    // being delivered.
    onComplete = timer->signalComplete.listen(scope, [&] {
        timer->dispose();
        timer = nullptr;
    });
    loop.advance(2min);
    EXPECT_EQ(text->text(), "0:00:00");
}

}
