/*
 * Plays animations on a clock that starts at 0 and moves just when a test advances the loop, so
 * places can be checked to the millisecond. The tests share one quad on a stage and read its
 * properties, or those of objects they add, between the steps. Besides the course of an animation
 * they check what it leaves behind when it ends, is paused or is stopped, and what happens if its
 * targets move or vanish meanwhile.
 */
#include "runtime/Loop.h"
#include "runtime/display/Quad.h"
#include "runtime/display/Stage.h"
#include "spare/Together.h"
#include "ui/Container.h"
#include "ui/ProgressBar.h"
#include "ui/Room.h"
#include "ui/Text.h"
#include "ui/animations/CycledAnimation.h"
#include "ui/animations/OnceAnimationFlyTo.h"
#include "ui/animations/OnceAnimationShake.h"

#include <gtest/gtest.h>

using namespace spare;

namespace {

struct Animations : testing::Test {
    // With its size of 20 by 10, the quad has its middle at (110, 5), which is where the flights
    // begin.
    Animations() { quad.setX(100); }

    // Returns the farthest places that are reached in turn, up to the end.
    std::vector<double> turns(const std::function<double()>& place)
    {
        std::vector<double> found { place() };
        double last = found[0], step = 0;
        // Steps of 1 ms over 2 s, which must outlast the animation, or the last place would not be
        // its end.
        for (int i = 0; i < 2000; ++i) {
            loop.advance(1ms);
            const double now = place();
            // A rest is no turn. Skipping it also keeps the last real step, so a turn after a rest
            // is still noticed.
            if (now == last)
                continue;
            // The product is negative when the direction changes. For 129, 130, 129 the steps are
            // 1 and -1, so 130 is noted.
            if (step * (now - last) < 0)
                found.push_back(last);
            step = now - last;
            last = now;
        }
        found.push_back(last);
        return found;
    }

    // The order matters: the loop takes the clock, and the quad is made on the stage.
    Clock clock { 0 };
    Loop loop { clock };
    Ref<Stage> stage = make<Stage>();
    Quad& quad = stage->add<Quad>(20, 10);
};

}

TEST_F(Animations, AShakeDiesDownAndEndsWhereItBegan)
{
    const auto shake = make<OnceAnimationShake>(&quad);
    Animation& first = shake->play();
    // Playing it again while it runs gives the running animation and doesn't start a second one.
    EXPECT_EQ(&shake->play(), &first);
    EXPECT_NEAR(first.duration().count(), 548, 1);
    const auto seen = turns([&] { return quad.x(); });
    // The start, ten turns and the end. The swings to both sides shrink as 30 divided by 1, 4, 9,
    // 16 and 25, so the second is 7.5 and the fifth 1.2. A step of 1 ms can miss a peak slightly,
    // hence the tolerance.
    const double expected[] { 100, 130, 70, 107.5, 92.5, 103.3, 96.7, 101.9, 98.1, 101.2, 98.8, 100 };
    ASSERT_EQ(seen.size(), std::size(expected));
    for (std::size_t i = 0; i < seen.size(); ++i)
        EXPECT_NEAR(seen[i], expected[i], 0.4) << i;
    EXPECT_EQ(quad.x(), 100);
    EXPECT_FALSE(shake->playing());

    // The second shake must return to 50, so the place is read at each play and not kept from the
    // first.
    quad.setX(50);
    shake->play();
    loop.advance(1s);
    EXPECT_EQ(quad.x(), 50);
}

TEST_F(Animations, RockingTurnsAViewAboutItsMiddle)
{
    auto& view = stage->add<Container>();
    view.resize(101, 51);
    view.setX(10);
    view.setY(20);
    make<OnceAnimationPivotShake>(&view)->play();
    loop.advance(50ms);
    // Half of 101 by 51, rounded down. The place moves by the same amount, 10 + 50 = 60 and 20 +
    // 25 = 45, so the view doesn't jump when its pivot changes.
    EXPECT_EQ(view.pivotX(), 50);
    EXPECT_EQ(view.pivotY(), 25);
    EXPECT_EQ(view.x(), 60);
    EXPECT_EQ(view.y(), 45);
    EXPECT_GT(view.rotation(), 0);
    place(view, { 30, 70, 101, 51 }); // its page may be laid out meanwhile
    // The new place has the pivot added to it as well: 30 + 50 and 70 + 25. The end must take off
    // the pivot rather than restore the old place, or the view would go back to 10 and 20.
    EXPECT_EQ(view.x(), 80);
    EXPECT_EQ(view.y(), 95);
    loop.advance(1s);
    EXPECT_EQ(view.pivotX(), 0);
    EXPECT_EQ(view.x(), 30);
    EXPECT_EQ(view.y(), 70);
    EXPECT_EQ(view.rotation(), 0);
}

TEST_F(Animations, ObjectsFlyOneAfterTheOther)
{
    std::vector<Ref<DisplayObject>> coins;
    for (int i = 0; i < 5; ++i) {
        coins.push_back(make<Quad>(10, 10));
        stage->addChild(coins.back());
    }
    int landed = 0;
    OnceAnimationFlyToOptions options;
    options.interval = 50ms;
    options.onFlightComplete = [&] { ++landed; };
    const auto flight = make<OnceAnimationFlyTo>(coins, quad, Point { 300, 200 }, options);
    // One flight of 1000 ms and four intervals of 50 ms. The fifth coin starts at 200 ms, so it is
    // still hidden at 199 ms.
    EXPECT_NEAR(flight->play().duration().count(), 1200, 1e-6);
    EXPECT_FALSE(coins[0]->visible());
    loop.advance(199ms);
    EXPECT_TRUE(coins[3]->visible());
    EXPECT_FALSE(coins[4]->visible());
    // This makes 1001 ms, when the first coin has just landed and the second has 49 ms to go.
    loop.advance(802ms);
    EXPECT_EQ(landed, 1);
    // The middle of the coin arrives there, not its corner.
    EXPECT_EQ(coins[0]->x(), 295);
    EXPECT_EQ(coins[0]->y(), 195);
    EXPECT_FALSE(coins[0]->visible());

    // Stopping puts all coins back to the quad's middle and makes them transparent, including the
    // one that has landed.
    flight->stop();
    for (const auto& coin : coins) {
        EXPECT_EQ(coin->x(), 110);
        EXPECT_EQ(coin->y(), 5);
        EXPECT_EQ(coin->alpha(), 0);
    }
}

TEST_F(Animations, AFlightGoesOnWithoutDisposedObjects)
{
    std::vector<Ref<DisplayObject>> coins { make<Quad>(10, 10), make<Quad>(10, 10) };
    for (const auto& coin : coins)
        stage->addChild(coin);
    OnceAnimationFlyToOptions options;
    options.speed = 500;
    bool over = false;
    const auto end = [] { return Point { 150, 0 }; };
    Animation& flight = make<OnceAnimationFlyToCloud>(coins, Point { 150, 250 }, end, options)->play();
    TweenUtils::onComplete(&flight, [&] { over = true; });
    EXPECT_NEAR(flight.duration().count(), 600, 1e-6);
    // The flight must still complete and bring the other coin's middle to 150, which puts its
    // corner at 145.
    coins[0]->dispose();
    loop.advance(601ms);
    EXPECT_TRUE(over);
    EXPECT_NEAR(coins[1]->x(), 145, 1e-6);

    // One flight has nobody to fly, the other one has nowhere to go.
    make<OnceAnimationFlyTo>(std::vector<Ref<DisplayObject>>(), quad, quad)->play();
    // The options still carry a speed, and a way of length 0 takes no time at that speed. The quad
    // must stay where it is.
    make<OnceAnimationFlyTo>(quad, quad, quad, options)->play();
    loop.advance(1s);
    EXPECT_EQ(quad.x(), 100);
}

TEST_F(Animations, ACycleGoesBackAndForthUntilItIsStopped)
{
    const auto pulse = make<CycledAnimationScale>(&quad, 0.8, 1);
    // The first value is applied when the animation is made, before it plays.
    EXPECT_EQ(quad.scale(), 0.8);
    EXPECT_FALSE(pulse->playing());
    pulse->play();
    loop.advance(1500ms);
    // One way takes 1 s, so this is halfway back. The easing stands at three quarters there: 0.8 +
    // 0.2 * 0.75 = 0.95.
    EXPECT_NEAR(quad.scaleY(), 0.95, 1e-6);
    pulse->pause();
    loop.advance(1s);
    EXPECT_NEAR(quad.scaleY(), 0.95, 1e-6);
    // Goes on from where it paused, so the 500 ms that were left bring it back to 0.8.
    pulse->play();
    loop.advance(500ms);
    EXPECT_NEAR(quad.scaleY(), 0.8, 1e-6);
    loop.advance(1s);
    pulse->stop();
    EXPECT_EQ(quad.scale(), 0.8);

    // The colour has to reach the quad inside a nested group and the text beside it, not just the
    // group's direct children.
    auto& group = stage->add<Group>();
    auto& inner = group.add<Group>().add<Quad>(1, 1);
    auto& label = group.add<Text>(10, 10, "x");
    const auto glow = make<CycledAnimationColor>(group, 0xffffff, 0x000000);
    glow->play();
    loop.advance(1s);
    EXPECT_EQ(inner.color(), 0u);
    EXPECT_EQ(label.color(), 0u);
}

TEST_F(Animations, BarsFillTogether)
{
    const std::vector<Ref<DisplayObject>> bars { make<ProgressBar>(), make<ProgressBar>() };
    const auto filled = [&](int i) { return dynamic_cast<ProgressBar&>(*bars[std::size_t(i)]).progress(); };
    const auto from = Setting::of<Progress>(PROGRESS, 0.2), to = Setting::of<Progress>(PROGRESS, 1);
    const auto cycle = make<Together<CycledAnimation>>(bars, Properties { from }, Properties { to });
    EXPECT_EQ(filled(1), 0.2);
    cycle->play();
    // Progress runs evenly here: 0.2 + 0.8 / 2 = 0.6 after half a second, 1 after a whole one,
    // then back. Both bars must show the same value at each step.
    for (const double progress : { 0.6, 1.0, 0.6 }) {
        loop.advance(500ms);
        EXPECT_NEAR(filled(0), progress, 1e-6);
        EXPECT_NEAR(filled(1), progress, 1e-6);
    }
    cycle->stop();
    loop.advance(1s);
    EXPECT_EQ(filled(1), 0.2);
}

TEST_F(Animations, TheDotsOfALabelComeOneByOne)
{
    auto& label = stage->add<Text>(200, 20, "Searching...");
    const auto dots = make<CycleAnimationText>(label, "Searching", "Searching...", 1s, linear);
    EXPECT_EQ(label.text(), "Searching");
    dots->play();
    std::string seen;
    // Each second is split evenly among the four lengths from 9 to 12. The first step of 125 ms
    // puts each sample in the middle of its 250 ms, away from the changes. The label turns at its
    // full length, so 12 is seen twice.
    for (int i = 0; i < 8; ++i) {
        loop.advance(i ? 250ms : 125ms);
        seen += std::to_string(label.text().size()) + " ";
    }
    EXPECT_EQ(seen, "9 10 11 12 12 11 10 9 ");
}
