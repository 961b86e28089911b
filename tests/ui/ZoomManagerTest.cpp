/*
 * Checks how a map is moved and scaled inside a viewport by direct calls, fingers and the wheel.
 * The fixture puts a map of 2000 by 1600 into a screen of 1000 by 800, so at scale 1 half of it
 * shows in each direction. Gestures are played frame by frame against a clock that stands still
 * otherwise, since glides and animations depend on the time between reports. Tests then let the
 * loop run on and compare the map's scale and place with worked numbers.
 */
#include "ui/ZoomManager.h"
#include "runtime/Loop.h"
#include "runtime/display/Quad.h"
#include "runtime/display/Stage.h"
#include "runtime/display/TouchInput.h"
#include "ui/Container.h"

#include <gtest/gtest.h>

using namespace ui;

namespace {

struct Zooms : testing::Test {
    Zooms()
    {
        stage->resize({ 1000, 800 });
        stage->addChild(screen);
        screen->add<Quad>(1000, 800);
        map->addChild(make<Quad>(2000, 1600));
        screen->addChild(map);
        // Comes last, when the map already has its content and a parent to measure.
        zoom->setTarget(map.get());
    }
    // Input goes out before time passes, so what was reported since the last frame carries the
    // time at which this one starts.
    void frame()
    {
        input.dispatch(clock.elapsed().count());
        loop.advance(Millis(1000.0 / 60));
    }
    // Moves the finger by one step each frame, which the device reports in that many parts.
    void drag(Point from, Point step, int steps, bool rests = false, int reports = 1)
    {
        input.press(0, from);
        frame();
        // With a step of -10 and 10 reports, the finger moves by 1 each time and a frame follows
        // every tenth report.
        for (int i = 1; i <= steps * reports; ++i) {
            input.move(0, { from.x + step.x * i / reports, from.y + step.y * i / reports });
            // Without a rest the last step gets no frame of its own, so it arrives together with
            // the release, as in a fling.
            if (i % reports == 0 && (i < steps * reports || rests))
                frame();
        }
        if (rests)
            loop.advance(100ms);
        input.release(0, { from.x + step.x * steps, from.y + step.y * steps });
        frame();
    }
    void pinch(double from, double to, int steps)
    {
        // Step 0 puts the fingers down and later steps move them. The distance is split evenly
        // around x 500: 200 apart means 400 and 600. With no steps at all, the divisor of at least
        // 1 avoids 0 / 0.
        for (int step = 0; step <= steps; ++step) {
            const double apart = from + (to - from) * step / std::max(1, steps);
            for (const int finger : { 0, 1 }) {
                const Point at { 500 + (finger ? apart : -apart) / 2, 400 };
                step ? input.move(finger, at) : input.press(finger, at);
            }
            frame();
        }
        loop.advance(100ms);
        input.release(0, { 500 - to / 2, 400 });
        input.release(1, { 500 + to / 2, 400 });
        frame();
    }

    Clock clock { 0 };
    Loop loop { clock };
    Ref<Stage> stage = make<Stage>();
    std::vector<Ref<Stage>> stages { stage };
    TouchInput input { stages };
    Ref<Container> screen = make<Container>();
    Ref<Container> map = make<Container>();
    Ref<ZoomManager> zoom = make<ZoomManager>();
};

TEST_F(Zooms, TheMapAlwaysCoversTheViewport)
{
    // Without a duration the map jumps, and there is no animation to return.
    EXPECT_EQ(zoom->centerAt(1000, 800), nullptr);
    EXPECT_EQ(zoom->centerX(), 1000);
    EXPECT_EQ(zoom->getViewport(), (Rectangle { 500, 400, 1000, 800 }));
    // The centre is held where the map still fills the viewport: x at 500 and y at 1600 - 400 =
    // 1200, which makes the corner 0, 800.
    zoom->centerAt(0, 5000);
    EXPECT_EQ(zoom->getViewport(), (Rectangle { 0, 800, 1000, 800 }));
    // The place asked for is limited in the same way, so -9 becomes 500 and the distance is 0.
    // From there, 800, 800 is 300 and 400 away, hence 500.
    EXPECT_EQ(zoom->distanceFromCenter(-9, 1200), 0);
    EXPECT_EQ(zoom->distanceFromCenter(800, 800), 500);
    zoom->centerAt(1000, 800, 9);
    EXPECT_EQ(map->scale(), 2);
    zoom->centerAt(std::nan(""), 800);
    EXPECT_EQ(zoom->centerX(), 1000);

    // A map that is too small stands at the start.
    zoom->updateTargetSize(Rectangle { 0, 0, 400, 1600 });
    zoom->centerAt(100, 100, 1);
    EXPECT_EQ(map->toStage({ 0, 0 }), Point());
}

TEST_F(Zooms, TheMapCoversTheViewportOnItsWay)
{
    // Both places lie against the map's right edge. Place and scale change together, and no gap
    // may open there on the way.
    zoom->centerAt(2000, 800, 0.6);
    zoom->centerAt(1500, 800, 1, 500ms);
    loop.advance(150ms);
    EXPECT_GE(map->getBounds(*screen).right(), 1000);
}

TEST_F(Zooms, TheLeastScaleCoversAndTheLargestIsNoLess)
{
    zoom->setScaleMin(0.57);
    zoom->setScaleMax(0.7);
    // Covering 1000 by 800 takes max(1000 / 2000, 800 / 1000) = 0.8. This overrides the wished
    // minimum of 0.57 and also the maximum of 0.7.
    zoom->updateTargetSize(Rectangle { 0, 0, 2000, 1000 });
    map->setScale(0.6);
    zoom->updateScaleMin();
    EXPECT_EQ(zoom->scaleMin(), 0.8);
    EXPECT_EQ(map->scale(), 0.8);
    zoom->centerAt(500, 500, 3);
    EXPECT_EQ(map->scale(), 0.8);
    // An empty size gives nothing to cover, so the wished minimum holds again.
    zoom->updateTargetSize(Rectangle());
    zoom->updateScaleMin();
    EXPECT_EQ(zoom->scaleMin(), 0.57);
}

TEST_F(Zooms, AFlingGlidesAndARestingFingerDoesNot)
{
    zoom->centerAt(1000, 800);
    drag({ 500, 400 }, { -10, 0 }, 5);
    loop.advance(1s);
    // The finger accounts for 50 and the glide for 60. The next drag rests before it lifts, so it
    // takes back only its own 50.
    EXPECT_EQ(zoom->centerX(), 1000 + 50 + 60);
    drag({ 500, 400 }, { 10, 0 }, 5, true);
    loop.advance(1s);
    EXPECT_EQ(zoom->centerX(), 1060);
    // A tap may tremble.
    drag({ 500, 400 }, { -10, 0 }, 2);
    loop.advance(1s);
    EXPECT_EQ(zoom->centerX(), 1080);
    drag({ 100, 400 }, { 90, 0 }, 10);
    loop.advance(1s);
    EXPECT_EQ(zoom->getViewport().x, 0);

    // A mouse that reports each pixel throws the map as far, even if it lifts a moment later.
    zoom->centerAt(1000, 800);
    drag({ 500, 400 }, { -10, 0 }, 5, false, 10);
    loop.advance(1s);
    EXPECT_EQ(zoom->centerX(), 1000 + 50 + 60);

    zoom->elastic = true;
    zoom->centerAt(500, 800);
    input.press(0, { 100, 400 });
    input.move(0, { 200, 400 });
    frame();
    // While the finger holds on, an elastic map may be pulled past its edge by the full 100; it
    // springs back after the release.
    EXPECT_EQ(zoom->getViewport().x, -100);
    input.release(0, { 200, 400 });
    frame();
    loop.advance(300ms);
    EXPECT_EQ(zoom->getViewport().x, 0);
}

TEST_F(Zooms, TheMapStaysUnderAFingerThatMovesByLessThanAPoint)
{
    // One point on the stage is now half a unit on the map, so rounding the map's place would show
    // as drift within these 100 frames.
    screen->setScale(2);
    zoom->centerAt(1000, 800);
    const Point held = map->fromStage({ 500, 400 });
    input.press(0, { 500, 400 });
    for (int x = 500; x > 400; --x) {
        input.move(0, { double(x), 400 });
        frame();
        EXPECT_NEAR(map->toStage(held).x, x, 1e-9);
    }
}

TEST_F(Zooms, AMapEnlargedForANarrowViewportShrinksBackWithIt)
{
    zoom->centerAt(1000, 800, 1);
    // A height of 3200 needs 3200 / 1600 = 2 and 2400 needs 1.5. Back at 800 the least would be
    // 0.5, but the map returns to 1, the scale it had before it was enlarged.
    for (const auto& [width, height, scale] :
        { std::tuple(1000.0, 800.0, 1.0), { 1000.0, 3200.0, 2.0 }, { 1000.0, 2400.0, 1.5 }, { 1000.0, 800.0, 1.0 } }) {
        zoom->updateParentSize(Rectangle { 0, 0, width, height });
        zoom->updateScaleMin();
        EXPECT_EQ(map->scale(), scale) << height;
    }
}

TEST_F(Zooms, TwoFingersZoomAboutTheirMiddle)
{
    zoom->centerAt(1000, 800);
    pinch(200, 300, 10);
    loop.advance(1s);
    // The distance grows from 200 to 300, a factor of 1.5. The next pinch asks for nine times as
    // much and stops at the limit of 2.
    EXPECT_NEAR(map->scale(), 1.5, 1e-9);
    EXPECT_NEAR(zoom->centerX(), 1000, 1);
    pinch(100, 900, 10);
    EXPECT_EQ(map->scale(), 2);
    // A tap of two fingers changes nothing.
    pinch(100, 100, 0);
    loop.advance(1s);
    EXPECT_EQ(map->scale(), 2);

    // A finger that moves on alone lets the map return to its limits, too.
    zoom->elastic = true;
    input.press(0, { 450, 400 });
    input.press(1, { 550, 400 });
    frame();
    input.move(1, { 750, 400 });
    frame();
    // The fingers went from 100 to 300 apart, three times the scale of 2, and the elastic map goes
    // past its limit while they hold on.
    EXPECT_EQ(map->scale(), 6);
    input.release(0, { 450, 400 });
    frame();
    input.move(1, { 700, 400 });
    frame();
    input.release(1, { 700, 400 });
    // The release is handed on only by the frame after this second; the map then has another
    // second to return to 2.
    loop.advance(1s);
    frame();
    loop.advance(1s);
    EXPECT_EQ(map->scale(), 2);
}

TEST_F(Zooms, ThumbsThatTapInTurnZoomNothing)
{
    const double scale = map->scale();
    const Point places[] { { 400, 400 }, { 600, 400 }, { 100, 400 }, { 900, 400 } };
    for (int tap = 0; tap < 4; ++tap) {
        // Each finger lands before the previous one lifts, so two are down for a frame. The pairs
        // are 200, 500 and 800 apart, and comparing one pair with the next would zoom.
        input.press(tap, places[tap]);
        frame();
        if (tap)
            input.release(tap - 1, places[tap - 1]);
        frame();
    }
    loop.advance(1s);
    EXPECT_EQ(map->scale(), scale);
}

TEST_F(Zooms, TheWheelZoomsAboutThePointer)
{
    zoom->centerAt(1000, 800);
    const Point under = map->fromStage({ 700, 300 });
    input.turnWheel({ 700, 300 }, 5);
    // Each unit of the wheel multiplies the scale by 1.02. The 150 units that follow would give
    // about 19 times as much, so the limit of 2 applies.
    EXPECT_DOUBLE_EQ(map->scale(), std::pow(1.02, 5));
    EXPECT_NEAR(map->fromStage({ 700, 300 }).x, under.x, 1);
    EXPECT_NEAR(map->fromStage({ 700, 300 }).y, under.y, 1);
    for (int i = 0; i < 50; ++i)
        input.turnWheel({ 700, 300 }, 3);
    EXPECT_EQ(map->scale(), 2);
}

TEST_F(Zooms, AFingerTakesOverFromAnAnimation)
{
    Animation* const moves = zoom->centerAt(1500, 800, 2, 500ms);
    ASSERT_NE(moves, nullptr);
    loop.advance(250ms);
    // A move without a scale keeps the one that the running animation is heading for.
    zoom->centerAt(600, 800, 0, 500ms);
    loop.advance(600ms);
    EXPECT_EQ(map->scale(), 2);
    EXPECT_EQ(zoom->centerX(), 600);

    zoom->centerAt(1500, 800, 1, 500ms);
    loop.advance(250ms);
    // The touch stops the animation halfway. The scale must neither jump to its end value of 1 nor
    // go on changing later.
    drag({ 500, 400 }, { 1, 0 }, 2, true);
    const double scale = map->scale();
    EXPECT_GT(scale, 1.1);
    loop.advance(1s);
    EXPECT_EQ(map->scale(), scale);

    input.press(0, { 500, 400 });
    frame();
    // The map vanishes under a finger that is still down. There is nothing to compare afterwards;
    // the later move and the animated call just have to run through.
    map->removeFromParent(true);
    input.move(0, { 550, 400 });
    frame();
    zoom->centerAt(0, 0, 1, 1s);
    loop.advance(2s);
}

}
