/*
 * Puts callouts and side panels on a stage of known size and compares their places with numbers
 * that follow from the layout. Both fixtures inherit a root at half size, so a length in the root
 * is twice its length on the stage, and the tests convert between the two. Animations and
 * following move on when a test advances the loop, so the order of change, advance and check
 * matters.
 */
#include "ui/Callout.h"
#include "runtime/Loop.h"
#include "runtime/display/Quad.h"
#include "runtime/display/Stage.h"
#include "runtime/display/TouchInput.h"
#include "ui/Button.h"
#include "ui/SidePanel.h"

#include <gtest/gtest.h>

#include <cmath>

using namespace ui;

namespace {

// A root at half size, so the screen is 1000 x 800 units large.
struct Floating : testing::Test {
    Floating()
    {
        stage->resize({ 500, 400 });
        stage->addChild(root);
        root->setScale(0.5);
    }

    // The loop is built from the clock, so the clock must stay declared before it.
    Clock clock { 0 };
    Loop loop { clock };
    Ref<Stage> stage = make<Stage>();
    Ref<Container> root = make<Container>();
};

struct Callouts : Floating {
    Callouts()
    {
        callout->addBackground(make<Quad>(10, 10));
        callout->addArrow(make<Quad>(20, 12));
        // The tip keeps 15 units from the callout's corner: with the corner at 10 it stops at 25,
        // though the target's middle is at 20.
        callout->settings.arrowPadding = 15;
        // The layer's offset makes places in the callout's parent differ from places in the root:
        // a corner at 420 is a callout at x 413.
        layer->setX(7);
        layer->addChild(callout);
        root->addChild(target);
        root->addChild(layer);
        target->resize(40, 20);
    }
    // The tip of the arrow in the root view.
    Point tip() const { return callout->arrow()->matrixTo(*root) * Point { 10, 12 }; }

    Ref<Callout> callout = make<Callout>();
    Ref<Container> layer = make<Container>();
    Ref<Container> target = make<Container>();
};

TEST_F(Callouts, ACalloutStaysOnTheScreenAndPointsAtItsTarget)
{
    struct Case {
        Placement asked;
        Point target;
        Point corner;
        Point tip;
    };
    // The callout is 200 x 100, the arrow 12 high, the target 40 x 20. The first case centres on
    // 520, so the corner is at 520 - 100 = 420 and 400 - 12 - 100 = 288. In the second the same
    // sum gives 100 - 112 = -12, above the screen, so the callout goes below: 100 + 20 + 12 = 132.
    // A margin of 10 is kept at the edges, as in 1000 - 200 - 10 = 790.
    const Case cases[] {
        { Placement::Auto, { 500, 400 }, { 420, 288 }, { 520, 400 } },
        { Placement::Auto, { 500, 100 }, { 420, 132 }, { 520, 120 } },
        { Placement::N, { 50, 400 }, { 10, 288 }, { 70, 400 } },
        { Placement::N, { 0, 400 }, { 10, 288 }, { 25, 400 } }, // the arrow can go no further
        { Placement::S, { 940, 400 }, { 790, 432 }, { 960, 420 } },
        { Placement::E, { 500, 10 }, { 552, 10 }, { 540, 25 } },
        { Placement::W, { 500, 400 }, { 288, 360 }, { 500, 410 } },
    };
    callout->resize(200, 100);
    for (const auto& [asked, place, corner, end] : cases) {
        callout->settings.placement = asked;
        target->setX(place.x);
        target->setY(place.y);
        callout->setTarget(target);
        callout->position();
        SCOPED_TRACE(testing::Message() << int(asked) << " at " << place.x << ", " << place.y);
        EXPECT_EQ(callout->x() + layer->x(), corner.x);
        EXPECT_EQ(callout->y(), corner.y);
        EXPECT_NEAR(tip().x, end.x, 1e-9);
        EXPECT_NEAR(tip().y, end.y, 1e-9);
    }
    callout->settings.placement = Placement::N;
    callout->setTarget(Point { 30, 500 });
    callout->position();
    EXPECT_EQ(callout->x() + layer->x(), 10);
    EXPECT_EQ(callout->y(), 388);
}

TEST_F(Callouts, ACalloutTakesTheSizeOfItsContentAndFollowsItsTarget)
{
    callout->addContent(make<Quad>(100, 30));
    callout->setTarget(target);
    target->setX(500);
    target->setY(500);
    callout->show();
    // Right after show() nothing is visible yet; the loop has to run first.
    EXPECT_FALSE(callout->visible());
    loop.advance(400ms);
    // The content of 100 x 30 gets 20 units on each side.
    EXPECT_EQ(callout->w(), 140);
    EXPECT_EQ(callout->h(), 70);
    EXPECT_EQ(tip().y, 500);

    callout->setFollow(true);
    target->setY(600);
    loop.advance(20ms);
    EXPECT_EQ(tip().y, 600);
    target->dispose();
    loop.advance(20ms);

    // The callout is shown again 100ms after hide(). It must still end fully opaque and with its
    // pivot at 0, whatever the hiding had begun.
    callout->hide();
    loop.advance(100ms);
    callout->show();
    EXPECT_FALSE(callout->follow());
    loop.advance(400ms);
    EXPECT_EQ(callout->alpha(), 1);
    EXPECT_EQ(callout->pivotY(), 0);
    // Whoever waits for the end of the animation is notified.
    bool gone = false;
    // No time passes between hide() and dispose(), so the notice can come from the disposal alone.
    static_cast<Tween<Callout>&>(callout->hide()).onComplete([&] { gone = true; });
    callout->dispose();
    EXPECT_TRUE(gone);
}

TEST_F(Callouts, ACalloutGrowsWithItsTextUpToTheLargestSize)
{
    TextSettings filling;
    filling.size = 20;
    filling.autoFill = true;
    filling.maxWidth = filling.maxHeight = 200;
    callout->addLabel(make<Text>(filling));
    callout->setText("Goal");
    EXPECT_LT(callout->w(), 120);
    std::string story;
    for (int i = 0; i < 100; ++i)
        story += "touchdown ";
    callout->setText(story);
    EXPECT_EQ(callout->w(), 240);
    EXPECT_EQ(callout->h(), 240);
}

struct SidePanels : Floating {
    SidePanels()
    {
        handle->resize(40, 60);
        handle->addChild(make<Quad>(40, 60));
        panel->addButton(handle);
        root->addChild(panel);
        for (auto* signal : { &panel->signalOpen, &panel->signalClose })
            signal->listen(panel->life(), [this] { ++changes; });
        panel->resize(300, 800);
    }
    // The signals' listeners write to this fixture. Disposing the panel here ends it while the
    // members still exist.
    ~SidePanels() override { panel->dispose(); }
    // Drags the handle by that many units.
    void drag(double way, int steps = 4)
    {
        Point at = handle->toStage({ 20, 30 });
        input.press(0, at);
        input.dispatch(0);
        for (int i = 0; i < steps; ++i) {
            // The way is given in units of the root, which are half a pixel on the stage.
            at.x += way / 2 / steps;
            input.move(0, at);
            input.dispatch(0);
        }
        input.release(0, at);
        input.dispatch(0);
    }

    Ref<SidePanel> panel = make<SidePanel>();
    Ref<Button> handle = make<Button>();
    std::vector<Ref<Stage>> stages { stage };
    TouchInput input { stages };
    int changes = 0;
};

TEST_F(SidePanels, TheHandleOpensAndClosesIt)
{
    // Closed means a pivot of the whole width: the panel lies left of its place, and the handle at
    // its right edge sticks out.
    EXPECT_EQ(panel->pivotX(), 300);
    EXPECT_EQ(handle->x(), 300);
    panel->toggle(false);
    EXPECT_EQ(changes, 0);
    // A drag of no length is a tap on the handle.
    drag(0);
    EXPECT_TRUE(panel->open());
    loop.advance(500ms);
    EXPECT_EQ(panel->pivotX(), 0);
    drag(-40);
    EXPECT_FALSE(panel->open());
    EXPECT_NEAR(panel->pivotX(), 40, 1e-9);
    loop.advance(500ms);
    EXPECT_EQ(panel->pivotX(), 300);
    drag(10);
    EXPECT_TRUE(panel->open());
    EXPECT_EQ(changes, 3);
    panel->setOpen(true);
    EXPECT_EQ(changes, 3);
}

TEST_F(SidePanels, ANewWidthKeepsHowFarItIsOut)
{
    panel->setW(400);
    EXPECT_EQ(panel->pivotX(), 400);
    // The share that is out is kept: 200 of 400 becomes 150 of 300.
    panel->setPivotX(200);
    panel->setW(300);
    EXPECT_EQ(panel->pivotX(), 150);
    panel->toggle(true, false);
    panel->setW(500);
    EXPECT_EQ(panel->pivotX(), 0);
    // A width of 0 has no share to compute, yet the open panel must still be open afterwards.
    panel->setW(0);
    panel->setW(300);
    EXPECT_EQ(panel->pivotX(), 0);
    panel->setHAlign(HorizontalAlign::Right);
    EXPECT_EQ(panel->pivotX(), 300);
    EXPECT_EQ(handle->x(), 0);
}

}
