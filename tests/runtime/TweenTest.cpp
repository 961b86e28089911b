/*
 * Moves a Ball with tweens and timelines and checks where it is at exact moments. No real time
 * passes: each test advances the Loop by hand, and the expected values follow from the time
 * elapsed, usually with a linear ease. Callbacks append to a shared log, which shows their order
 * and number. The timeline tests build on the same fixture and add two nested phases that play one
 * after the other.
 */
#include "runtime/Tween.h"
#include "runtime/Loop.h"
#include "runtime/Timeline.h"

#include <gtest/gtest.h>

#include <string>

using namespace runtime;

namespace {

// A target with several kinds of properties: x and y behind a getter and setter, a plain number
// that is reached by its member pointer, a color and a flag.
struct Ball : Object {
    double x() const { return _x; }
    double y() const { return _y; }
    std::uint32_t color() const { return tint; }
    bool visible() const { return shown; }
    void setX(double x)
    {
        _x = x;
        ++sets;
    }
    void setY(double y) { _y = y; }
    void setColor(std::uint32_t color) { tint = color; }
    void setVisible(bool visible) { shown = visible; }

    double height = 0;
    std::uint32_t tint = 0xff0080;
    bool shown = true;
    // Counts calls of setX, so a test can tell a tween at rest from one that keeps writing the
    // same value.
    int sets = 0;

private:
    double _x = 0;
    double _y = 0;
};

struct TweenTest : testing::Test {
    // Returns what was noted since the last call.
    std::string heard() { return std::exchange(log, {}); }

    // The tweens are not handed a loop, yet they run on this one, so it has to exist before a test
    // makes any.
    Clock clock { 1'700'000'000'000 };
    Loop loop { clock };
    Scope scope;
    Ref<Ball> ball = make<Ball>();
    std::string log;
};

}

// The start value is read after the delay, not when the tween is made. At 1 s the tween is half
// done, so x is halfway between the 20 set meanwhile and 100, which is 60.
TEST_F(TweenTest, StartsFromWhatItFindsAfterItsDelay)
{
    tween(*ball, 1s).to(X, 100).to(&Ball::height, 8).ease(linear).delay(0.5s);
    loop.advance(499ms);
    EXPECT_EQ(ball->sets, 0);
    ball->setX(20);
    loop.advance(501ms);
    EXPECT_NEAR(ball->x(), 60, 1e-6);
    EXPECT_NEAR(ball->height, 4, 1e-6);
    loop.advance(500ms);
    EXPECT_EQ(ball->x(), 100);
    const int sets = ball->sets;
    loop.advance(1s);
    EXPECT_EQ(ball->sets, sets);
}

// With from() alone, the tween runs from the given value to the one it finds: x goes from 50 back
// to 10 and is at 30 halfway. Until the loop runs, the ball keeps its own value. A flag changes at
// the end.
TEST_F(TweenTest, StartValuesApplyAtTheStartAndFlagsAtTheEnd)
{
    ball->setX(10);
    tween(*ball, 1s).from(X, 50).from(Y, 3).to(Y, 5).to(COLOR, 0x00ff82).to(VISIBLE, false).ease(linear);
    EXPECT_EQ(ball->x(), 10);
    loop.advance(500ms);
    EXPECT_NEAR(ball->x(), 30, 1e-6);
    EXPECT_NEAR(ball->y(), 4, 1e-6);
    // Each channel is mixed by itself: ff to 00 and 00 to ff both give 127.5, rounded up to 80,
    // and 80 to 82 gives 81.
    EXPECT_EQ(ball->tint, 0x808081u);
    EXPECT_TRUE(ball->shown);
    loop.advance(500ms);
    EXPECT_EQ(ball->x(), 10);
    EXPECT_FALSE(ball->shown);
}

TEST_F(TweenTest, RepeatsForthAndBack)
{
    tween(*ball, 1s).to(X, 100).ease(linear).yoyo().repeat(3, 0.5s).onRepeat([&] { log += "r"; }).onComplete([&] {
        log += "c";
    });
    // Three repeats make four passes of 1 s with three pauses of 0.5 s, 5.5 s in all. Each 100 or
    // 0 that appears twice in a row is a pause, except the last, which is read after the end. An
    // even number of passes ends where it began.
    const double expected[] { 50, 100, 100, 50, 0, 0, 50, 100, 100, 50, 0, 0 };
    for (const double x : expected) {
        loop.advance(500ms);
        EXPECT_NEAR(ball->x(), x, 1e-6);
    }
    EXPECT_EQ(log, "rrrc");
}

// A shake starts in the middle of its pause and ends itself.
TEST_F(TweenTest, ATweenWithoutDurationRepeatsAfterEachPause)
{
    auto& shakes = tween(scope, 0s).repeat(-1, 3s).onRepeat([&](Animation& shaking) {
        log += std::to_string(int(clock.elapsed().count())) + " ";
        // Each entry has five characters, so the length is 5, 10 and then 15, and the third call
        // ends the tween.
        if (log.size() > 10)
            shaking.end();
    });
    // Two of the three seconds of pause are skipped, so the first repeat comes after 1 s and the
    // others 3 s apart.
    shakes.seek(2s);
    loop.advance(20s);
    EXPECT_EQ(log, "1000 4000 7000 ");
}

TEST_F(TweenTest, AnEndlessTweenCanBeCompleted)
{
    // A delay that is not a number must not keep the tween from starting.
    const Ref<Animation> pulse
        = tween(*ball, 1s).to(X, 8).delay(Millis(NAN)).repeat(-1).yoyo().onComplete([&] { log += "c"; });
    loop.advance(1250ms);
    EXPECT_LT(ball->x(), 8);
    EXPECT_GT(ball->x(), 0);
    // An endless tween has no last pass, so it completes the pass that is under way. That is the
    // second one, on its way back, and thus x ends at 0 and not at 8.
    pulse->setProgress(1);
    EXPECT_EQ(ball->x(), 0);
    EXPECT_EQ(log, "c");
    EXPECT_FALSE(pulse->active());
}

TEST_F(TweenTest, CompletionsRunNewestFirstAndOnce)
{
    // The newer callback runs first. It completes the tween again and disposes of the ball, yet
    // the older one must still run, and each just once.
    const Ref<Animation> kept = tween(*ball, 1s).to(X, 9).onComplete([&] { log += "a"; }).onComplete([&] {
        log += "b";
        kept->complete();
        ball->dispose();
    });
    // A tween that the loop has not started yet is not active, but it can be completed at once.
    EXPECT_FALSE(kept->active());
    kept->complete();
    EXPECT_EQ(ball->x(), 9);
    EXPECT_EQ(heard(), "ba");
    loop.advance(2s);
    EXPECT_EQ(heard(), "");
}

TEST_F(TweenTest, PausesResumesAndRestarts)
{
    const Ref<Animation> kept = tween(*ball, 1s).to(X, 100).ease(linear).delay(100ms).onComplete([&] { log += "c"; });
    loop.advance(600ms);
    kept->pause();
    loop.advance(5s);
    EXPECT_NEAR(ball->x(), 50, 1e-6);
    kept->play();
    loop.advance(500ms);
    EXPECT_EQ(heard(), "c");
    // A finished tween completes again.
    kept->play();
    loop.advance(20ms);
    EXPECT_EQ(heard(), "c");
    // Restarting puts the ball back to the start value at once and waits for the delay again:
    // after 600 ms, 500 ms of the movement are done.
    kept->restart();
    EXPECT_EQ(ball->x(), 0);
    loop.advance(600ms);
    EXPECT_NEAR(ball->x(), 50, 1e-6);
    ball->setX(80);
    // Unlike a restart, this takes the present value as the new start, so halfway from 80 to 100
    // is 90.
    kept->renew();
    EXPECT_EQ(ball->x(), 80);
    loop.advance(600ms);
    EXPECT_NEAR(ball->x(), 90, 1e-6);
    // At half speed, 500 ms count as 250 ms, a quarter of the way from 80 to 100, which adds 5.
    kept->setTimeScale(0.5);
    loop.advance(500ms);
    EXPECT_NEAR(ball->x(), 95, 1e-6);
}

TEST_F(TweenTest, ACallbackMayCompleteItsTween)
{
    // Completing from within a callback happens in the middle of the tween's own step. The step
    // must not go on afterwards and complete a second time, so "c" is heard once.
    for (const auto event : { Animation::Event::Start, Animation::Event::Update }) {
        ball->setX(0);
        auto& moved = tween(*ball, 1s).to(X, 5).onComplete([&] { log += "c"; });
        moved.on(event) = [](Animation& running) { running.complete(); };
        loop.advance(2s);
        EXPECT_EQ(ball->x(), 5);
        EXPECT_EQ(heard(), "c");
    }
}

// A ball whose setter ends the tween that moves it, and with that its last reference.
struct Mine : Ball {
    // This hides the setter of Ball, which is not virtual, so it is reached where the tween knows
    // its target as Mine.
    void setX(double) { endTweensOf(*this); }
};

TEST_F(TweenTest, ASetterMayEndItsTween)
{
    // The reference from make is gone after this statement, so the tween alone keeps the ball
    // alive. After the setter has ended the tween, the step under way must stop without reporting
    // an update.
    tween(scope, *make<Mine>(), 1s).along({ { 5, 5 } }).to(X, 3).onUpdate([&] { log += "u"; });
    loop.advance(50ms);
    EXPECT_EQ(log, "");
}

TEST_F(TweenTest, EndsByTargetByPropertyAndWithItsScope)
{
    auto& both = tween(*ball, 1s).to(X, 100).to(Y, 100).ease(linear).onComplete([&] { log += "c"; });
    EXPECT_EQ(both.endOf(X), 100);
    loop.advance(500ms);
    endTweensOf(*ball, X);
    loop.advance(250ms);
    EXPECT_NEAR(ball->x(), 50, 1e-6);
    EXPECT_NEAR(ball->y(), 75, 1e-6);
    // A tween that moves nothing has no property X, so ending the tweens of X leaves it running.
    tween(*ball, 100ms).onComplete([&] { log += "p"; });
    endTweensOf(*ball, X);
    loop.advance(100ms);
    EXPECT_EQ(heard(), "p");
    tween(*ball, 100ms).onComplete([&] { log += "p"; });
    // Without a property, all tweens of the ball end, including the one still moving y. It has run
    // for 850 ms, so y stays at 85 and "c" is not heard.
    endTweensOf(*ball);
    const auto other = make<Ball>();
    tween(*other, 1s).to(X, 100);
    tween(scope, *ball, 1s).to(X, 0).onComplete([&] { log += "s"; });
    other->dispose();
    scope.end();
    loop.advance(2s);
    EXPECT_NEAR(ball->y(), 85, 1e-6);
    EXPECT_EQ(other->x(), 0);
    EXPECT_EQ(log, "");
}

TEST_F(TweenTest, ADelayedCallNeverRunsInsideAndCanBePutOff)
{
    Handle save;
    for (int i = 0; i < 3; ++i) {
        // Assigning a new handle ends the call that the old one stood for, so three calls 50 ms
        // apart leave one, due 100 ms after the last. When it runs, its own handle is no longer
        // live.
        save = delayedCall(scope, 100ms, [&] { log += save.live() ? "live " : "saved "; });
        loop.advance(50ms);
    }
    EXPECT_EQ(log, "");
    loop.advance(50ms);
    EXPECT_EQ(heard(), "saved ");
    // Even without a delay, the call waits for the next turn of the loop, and a call made within
    // it waits for the turn after that.
    delayedCall(scope, 0s, [&] {
        log += "1";
        delayedCall(scope, 0s, [&] { log += "2"; });
    });
    EXPECT_EQ(log, "");
    loop.turn();
    EXPECT_EQ(log, "1");
    loop.turn();
    EXPECT_EQ(log, "12");
    delayedCall(scope, 72h, [&] { log += "3"; });
    // Ends the waiting call too, so passing its 72 hours has no effect.
    loop.ticker().endAll();
    clock.moveTo(100h);
    loop.turn();
    EXPECT_EQ(log, "12");
}

TEST_F(TweenTest, ACurvePassesEachPoint)
{
    ball->setX(10);
    // The path starts where the ball is, at (10, 0), so four points make four legs. Each takes 1 s
    // of the 4 s, and the ball is on a point at every full second.
    tween(*ball, 4s).along({ { 10, 10 }, { 20, 10 }, { 20, 20 }, { 10, 20 } }).ease(linear);
    const Point corners[] { { 10, 10 }, { 20, 10 }, { 20, 20 }, { 10, 20 } };
    for (const Point& corner : corners) {
        loop.advance(1s);
        EXPECT_NEAR(ball->x(), corner.x, 1e-6);
        EXPECT_NEAR(ball->y(), corner.y, 1e-6);
    }
}

TEST_F(TweenTest, EasesBeginAndEndWhereTheyShould)
{
    const Ease eases[] { linear, sineIn, sineOut, sineInOut, quadIn, quadOut, quadInOut, cubicIn, cubicOut, cubicInOut,
        expoIn, backIn, backOut, elasticOut, slowMiddle };
    // Each ease must begin at 0 and end at 1, or a tween would jump at its start or miss its
    // target. In steps of a thousandth, a change of up to 0.03 leaves room for steep curves but
    // not for a break.
    for (const Ease ease : eases) {
        EXPECT_NEAR(ease(0), 0, 1e-9);
        EXPECT_NEAR(ease(1), 1, 1e-9);
        // The curve has no leap.
        for (double time = 0; time < 1; time += 0.001)
            EXPECT_NEAR(ease(time), ease(time + 0.001), 0.03);
    }
    // The middle half of the time covers just 0.15 of the way. The two checks below expect the
    // curves to swing back below 0 and out above 1.
    EXPECT_NEAR(slowMiddle(0.75) - slowMiddle(0.25), 0.15, 1e-9);
    EXPECT_LT(backIn(0.4), -0.05);
    EXPECT_GT(backOut(0.6), 1.05);
}

// Builds a match of two phases of 1 s. The ball waits 0.1 s, reaches 10 at 0.5 s and 15 at 1 s,
// then waits again and reaches 20 at 1.5 s and 25 at 2 s. The log gets the name of a phase for
// each update of its first movement, a comment in its middle, and "|" for each update of the
// whole.
struct TimelineTest : TweenTest {
    TimelineTest()
    {
        phase("1", 10);
        phase("2", 20);
        match.onUpdate([&] { log += "|"; });
    }
    // Moves the ball to x in 0.5 s, then as much further in 0.5 s, with a comment between.
    void phase(std::string name, double x)
    {
        auto& steps = timeline(scope);
        // The name is captured by copy, because the callbacks run long after phase has returned.
        steps.append(tween(*ball, 0.4s).to(X, x).ease(linear).delay(0.1s).onUpdate([this, name] { log += name; }));
        steps.append(tween(*ball, 0.5s).to(X, x + 5).ease(linear));
        auto& whole = timeline(scope).insert(0s, steps).call(0.5s, [this, name] { log += "comment" + name; });
        match.append(whole);
    }

    // Initialized before the body of the constructor, which already appends to it. The reference
    // in kept holds the timeline for tests that end or clear it.
    Timeline& match = timeline(scope);
    Ref<Timeline> kept = &match;
};

TEST_F(TimelineTest, PlaysItsPartsInOrder)
{
    EXPECT_EQ(match.duration(), 2s);
    loop.advance(50ms);
    EXPECT_EQ(heard(), "|||");
    loop.advance(200ms);
    // 0.15 s of the 0.4 s movement are done after its delay, so x is 10 * 0.375. One second later
    // the second phase is at the same point on its way from 15 to 20.
    EXPECT_NEAR(ball->x(), 3.75, 1e-6);
    loop.advance(1s);
    EXPECT_NEAR(ball->x(), 15 + 5 * 0.375, 1e-6);
    heard();
    match.complete();
    // The jump to the end updates the parts that are not finished, makes the comment that was
    // still due, and reports the whole last.
    EXPECT_EQ(heard(), "2comment2|");
    EXPECT_EQ(ball->x(), 25);
}

// Setting the progress moves the parts but makes no comment calls, and each part that changes
// updates once. 0.875 of 2 s is 1.75 s, halfway from 20 to 25; 0.4 is 0.8 s, which gives 10 + 5 *
// 0.6 = 13.
TEST_F(TimelineTest, SeeksBothWaysThroughPartsThatNeverRan)
{
    match.pause();
    match.setProgress(0.875);
    EXPECT_NEAR(ball->x(), 22.5, 1e-6);
    EXPECT_EQ(heard(), "12|");
    match.setProgress(0.4);
    EXPECT_NEAR(ball->x(), 13, 1e-6);
    EXPECT_EQ(heard(), "2|");
    match.setProgress(1);
    EXPECT_EQ(heard(), "2|");
    match.setProgress(0);
    EXPECT_EQ(ball->x(), 0);
    // Going back, the later phase is undone before the earlier one, so the ball ends at the start
    // value of the first.
    EXPECT_EQ(heard(), "21|");
    // With Calls::Make, the comments that are passed on the way are called as well.
    match.seek(1s, Animation::Calls::Make);
    EXPECT_EQ(heard(), "1comment1|");
    loop.advance(1s);
    EXPECT_EQ(heard(), "");
    match.setTimeScale(4);
    match.play();
    // At four times the speed, 125 ms count as 0.5 s, which leads from 1 s to 1.5 s.
    loop.advance(125ms);
    EXPECT_EQ(ball->x(), 20);
}

TEST_F(TimelineTest, RunsAgainFromItsBeginning)
{
    match.repeat(1);
    loop.advance(2100ms);
    heard();
    // 2.25 s in all, so the second run is at 0.25 s and x is where it was at that time in the
    // first.
    loop.advance(150ms);
    EXPECT_NEAR(ball->x(), 3.75, 1e-6);
    loop.advance(2s);
    EXPECT_EQ(ball->x(), 25);

    match.clear();
    heard();
    // The cleared timeline has already finished, yet it plays the new parts from its beginning
    // without a restart.
    match.repeat(0).insert(0.2s, tween(*ball, 0.1s).to(X, 1)).call([&] { log += "end"; });
    loop.advance(300ms);
    EXPECT_EQ(ball->x(), 1);
    EXPECT_NE(log.find("end"), log.npos);
}

TEST_F(TimelineTest, AnEndlessPartRunsOn)
{
    match.clear();
    match.append(tween(*ball, 1s).to(X, 8).ease(linear).repeat(-1));
    // Ten full passes and a quarter of the next: 8 * 0.25 = 2.
    loop.advance(10'250ms);
    EXPECT_NEAR(ball->x(), 2, 1e-6);
    EXPECT_TRUE(match.active());
}

TEST_F(TimelineTest, APartOutlivesItsTimeline)
{
    const Ref<Timeline> part = timeline(scope);
    match.insert(0s, *part);
    kept->end();
    // Drops the fixture's own reference, so match must not be used from here on. The part must
    // remain usable after its timeline has ended.
    kept = nullptr;
    loop.turn();
    part->append(tween(*ball, 1s).to(X, 8));
    EXPECT_EQ(part->duration(), 1s);
}

TEST_F(TimelineTest, APartMayClearItsTimeline)
{
    match.clear();
    // The first call empties the list of parts while the timeline is going through it. The second
    // is due at the same moment but has been removed, so it must not run.
    match.call(0s, [&] { match.clear(); }).call(0s, [&] { log += "late"; });
    loop.advance(100ms);
    EXPECT_EQ(log.find("late"), log.npos);
}
