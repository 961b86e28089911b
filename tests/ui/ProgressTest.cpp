/*
 * Checks how progress values are limited and rounded, and how a bar, a pie and a slider turn them
 * into geometry. The plain value and the pie are driven by tables of cases, while the bar and the
 * slider are carried through one sequence in which later checks build on the state left by earlier
 * ones. The slider sits in a scrolling list, so strokes also show which of the two takes the
 * finger. Animation and delayed signals are reached by advancing the loop by hand.
 */
#include "ui/ProgressBar.h"
#include "ui/ProgressCircle.h"
#include "ui/Scroller.h"
#include "ui/Slider.h"

#include "Finger.h"

using namespace ui;

namespace {

using Progresses = Finger;

TEST_F(Progresses, AValueSnapsToAStepAndStaysInRange)
{
    // With step 5, 52 goes down to 50 and 53 up to 55, and half a step goes up. A step wider than
    // the range leaves 1 as it is, and NaN ends at the minimum.
    const struct {
        double min, max, step, value, result;
    } cases[] {
        { 0, 100, 5, 52, 50 },
        { 0, 100, 5, 53, 55 },
        { 0, 4, 5, 1, 1 },
        { 0, 2, 1, 0.5, 1 },
        { 0, 2, 1, 7, 2 },
        { 0, 1, -1, -0.2, 0 },
        { 0, 1, -1, NAN, 0 },
        { 3, 3, 1, 3, 3 },
    };
    for (const auto& [min, max, step, value, result] : cases) {
        const auto progress = make<Progress>();
        progress->min = min;
        progress->max = max;
        progress->step = step;
        // The limits and the step must be in place first, so that this row's rounding applies.
        progress->setValue(value);
        EXPECT_DOUBLE_EQ(progress->value(), result);
    }
}

TEST_F(Progresses, TheBarShowsAsFarAsItGoes)
{
    const auto bar = make<ProgressBar>();
    bar->spacingBar.marginL = bar->spacingBar.marginR = 2;
    bar->addBar(make<Quad>(10, 10));
    bar->resize(100, 20);
    const Group& clip = *bar->bar()->parent();
    bar->update();
    EXPECT_FALSE(clip.visible());
    bar->setProgress(0.5);
    // The margins leave 100 - 2 - 2 = 96, and half of that is 48. At full progress the mask is
    // gone altogether.
    EXPECT_EQ(clip.mask()->getBounds(), Rectangle(2, 0, 48, 20));
    bar->setProgress(1);
    EXPECT_EQ(clip.mask(), nullptr);
    // A size smaller than the margins must leave no trace once the bar is large again.
    bar->resize(-5, 0);
    bar->resize(100, 20);
    EXPECT_EQ(clip.getBounds(), Rectangle(2, 0, 96, 20));

    bar->addLabel(make<Text>(10, 10));
    bar->setProgress(0);
    bar->tweenTo(0.5, 1s, linear, "half");
    loop.advance(500ms);
    EXPECT_NEAR(bar->progress(), 0.25, 0.02);
    // The tween's text appears only at its end, so halfway through the label is still unchanged.
    EXPECT_EQ(bar->label()->text(), "");
    loop.advance(600ms);
    EXPECT_EQ(bar->progress(), 0.5);
    EXPECT_EQ(bar->label()->text(), "half");
}

TEST_F(Progresses, ThePieFillsTheRectangle)
{
    const auto pie = make<RadialQuad>(20, 10);
    const struct {
        // A quarter takes four vertices besides the center, hence 1 + 4 * 4 = 17 for the full pie.
        // Ratio 0 leaves just the center.
        double ratio, read;
        std::size_t vertices;
    } cases[] { { 0.25, 0.25, 5 }, { 1, 1, 17 }, { 1.5, 1, 17 }, { 0, 0, 1 }, { NAN, 0, 1 } };
    for (const auto& [ratio, read, vertices] : cases) {
        pie->setRatio(ratio);
        EXPECT_EQ(pie->ratio(), read);
        EXPECT_EQ(pie->vertices().size(), vertices);
        EXPECT_EQ(pie->width(), 20);
    }
    // From the middle of the bottom over its left corner to the middle of the left side.
    pie->setRatio(0.25);
    // The list isn't in drawing order along the edge: after the center, the corner comes before
    // the bottom middle and again after the left middle.
    const Point places[] { { 10, 5 }, { 0, 10 }, { 10, 10 }, { 0, 5 }, { 0, 10 } };
    for (std::size_t i = 0; i < 5; ++i) {
        EXPECT_NEAR(pie->vertices()[i].place.x, places[i].x, 1e-9);
        EXPECT_NEAR(pie->vertices()[i].place.y, places[i].y, 1e-9);
    }

    // It may fill another rectangle, from another point.
    pie->rect = { 100, 50, 20, 10 };
    pie->center = { 105, 60 };
    pie->setRatio(0.5);
    EXPECT_EQ(pie->vertices()[0].place, pie->center);
    // The part is the place relative to the rectangle: (105 - 100) / 20 = 0.25 and (60 - 50) / 10
    // = 1.
    EXPECT_EQ(pie->vertices()[0].part, (Point { 0.25, 1 }));
    EXPECT_NEAR(pie->vertices()[1].place.x, 100, 1e-9);
    EXPECT_NEAR(pie->vertices()[1].place.y, 60, 1e-9);
}

TEST_F(Progresses, TheCursorFollowsTheFinger)
{
    const auto list = make<Scroller>();
    list->resize(100, 30);
    list->content().resize(100, 300);
    stage->addChild(list);
    const auto slider = make<Slider>();
    list->addChild(slider);
    slider->addBackground(make<Quad>(1, 1));
    slider->resize(100, 30);
    slider->addCursor(make<Quad>(30, 30), 4);
    Scope scope;
    std::vector<double> changes;
    int rests = 0;
    const auto onChange = slider->signalChange.listen(scope, [&](double progress) { changes.push_back(progress); });
    const auto onChanged = slider->signalChanged.listen(scope, [&] { ++rests; });

    tap({ 11, 10 });
    // The cursor centers on the finger, 11 - 15 = -4, and may overhang each end by 4. Its other
    // limit is 100 - 30 + 4 = 74, reached with the finger at 89.
    EXPECT_EQ(slider->cursor()->x(), -4);
    loop.advance(900ms);
    stroke({ { 50, 10 }, { 89, 10 }, { 89, 25 } });
    EXPECT_EQ(slider->cursor()->x(), 74);
    EXPECT_EQ(changes.back(), 1);
    // The stroke ended with a move of 15 downwards, which the slider keeps from the list.
    EXPECT_EQ(list->content().y(), 0);
    loop.advance(900ms);
    // signalChanged waits for the value to rest: nothing after 900ms, then one call for the whole
    // series of changes.
    EXPECT_EQ(rests, 0);
    loop.advance(2s);
    EXPECT_EQ(rests, 1);

    slider->setW(10); // narrower than its cursor
    // The travel would be 10 - 30 + 2 * 4 = -12, and progress must still come out as 0.
    tap({ 5, 10 });
    EXPECT_EQ(slider->progress(), 0);

    slider->enabled = false;
    // A disabled slider lets the stroke through, so now the list scrolls.
    stroke({ { 5, 25 }, { 5, -25 } });
    EXPECT_EQ(changes.size(), 5);
    EXPECT_LT(list->content().y(), 0);
}

}
