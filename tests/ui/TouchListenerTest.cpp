/*
 * Feeds simulated fingers, wheel turns and mouse buttons to listeners on a button and checks what
 * they report. Callbacks append words to one string, so an expectation covers both which callbacks
 * ran and in which order. Presses, moves and releases reach the listeners through dispatch, and
 * several tests depend on whether two events share one dispatch or have a dispatch between them.
 */
#include "runtime/display/Quad.h"
#include "spare/MouseListener.h"
#include "ui/Container.h"
#include "ui/FrameListener.h"
#include "ui/NextTap.h"

#include "Finger.h"

using namespace spare;

namespace {

struct Touches : Finger {
    Touches() { stage->addChild(button); }

    Ref<Quad> button = make<Quad>(100, 100);
    std::string heard;

    // The word is captured by value because the callback runs long after note has returned. It
    // also holds this, so it must not run once the fixture is gone.
    auto note(std::string text)
    {
        return [this, text] { heard += text; };
    }
};

TEST_F(Touches, ThePathDecidesBetweenTapAndDrag)
{
    const auto touch = make<TouchListener>(button.get());
    touch->click = note("click");
    touch->dragStart = note("start ");
    touch->dragStop = note("stop");
    // The results fit the length of the path, not the distance from its start: 30 in one go is
    // still a click, while 20 out and 20 back make 40 and a drag, though the finger ends where it
    // began.
    const struct {
        std::vector<Point> path;
        const char* result;
    } cases[] {
        { { { 10, 10 }, { 40, 10 } }, "click" },
        { { { 10, 10 }, { 30, 10 }, { 10, 10 } }, "start stop" },
        { { { 10, 10 }, { 900, 10 } }, "start stop" },
    };
    for (const auto& [path, result] : cases) {
        heard.clear();
        stroke(path);
        EXPECT_EQ(heard, result);
    }
}

TEST_F(Touches, AFailingCallbackLeavesTheNextTouchAlone)
{
    const auto touch = make<TouchListener>(button.get());
    // The callback up runs before click, so its exception also costs this tap its click, and only
    // "failed " is heard.
    touch->up = [] { throw 1; };
    touch->click = note("click");
    loop.uncaught = note("failed ");
    tap({ 10, 10 });
    touch->up = nullptr;
    // The release ended in an exception, yet the travelled distance must be back at 0 for the next
    // touch.
    EXPECT_EQ(touch->distance(), 0);
    tap({ 10, 10 });
    EXPECT_EQ(heard, "failed click");
}

TEST_F(Touches, AListenerMayBeFreedByItsOwnCallback)
{
    auto touch = make<TouchListener>(button.get());
    // The lambda still appends to heard after the listener's reference is gone, so the callback
    // itself has to live until it returns. A tap has a press and a release, but the word may come
    // only once.
    touch->any = [&] {
        touch->dispose();
        touch = nullptr;
        heard += "any";
    };
    tap({ 10, 10 });
    EXPECT_EQ(heard, "any");
}

TEST_F(Touches, WhatHasChangedUnderAFingerIsNotTapped)
{
    const auto touch = make<TouchListener>(button.get());
    touch->up = note("up ");
    touch->click = note("click");
    const auto heardAfter = [&](const auto& meanwhile) {
        heard.clear();
        input.press(0, { 10, 10 });
        input.dispatch(0);
        meanwhile();
        input.release(0, { 10, 10 });
        input.dispatch(0);
        return heard;
    };
    // Moved by -5, the button still lies under the finger at 10, so the tap counts. The next three
    // changes cancel the click but not the up.
    EXPECT_EQ(heardAfter([&] { button->setX(-5); }), "up click");
    EXPECT_EQ(heardAfter([&] { button->endTaps(); }), "up ");
    EXPECT_EQ(heardAfter([&] { input.releaseAll(); }), "up ");
    EXPECT_EQ(heardAfter([&] { button->removeFromParent(); }), "up ");
    stage->addChild(button);
    for (const auto set : { &DisplayObject::setVisible, &DisplayObject::setTouchable }) {
        // Hiding the stage ends a tap only if a dispatch happens while it is hidden. Off and on
        // again between two dispatches goes unnoticed.
        const auto flicker = [&](bool seen) {
            (*stage.*set)(false);
            if (seen)
                input.dispatch(0);
            (*stage.*set)(true);
        };
        EXPECT_EQ(heardAfter([&] { flicker(true); }), "up ");
        EXPECT_EQ(heardAfter([&] { flicker(false); }), "up click");
    }
}

TEST_F(Touches, AFingerThatIsLeftOverMovesNothing)
{
    const auto touch = make<TouchListener>(button.get());
    touch->move = note("move ");
    touch->up = note("up ");
    input.press(0, { 10, 10 });
    input.press(1, { 50, 50 });
    input.release(0, { 10, 10 });
    // Finger 0 was the one being followed and has lifted, so neither this move nor the release of
    // finger 1 is reported.
    input.move(1, { 60, 50 });
    input.release(1, { 60, 50 });
    input.dispatch(0);
    EXPECT_EQ(heard, "up ");
}

TEST_F(Touches, FingersThatLiftAtOnceDecideOneAfterTheOther)
{
    const auto other = stage->put(make<Quad>(100, 100));
    other->setX(200);
    const auto first = make<TouchListener>(other.get()), second = make<TouchListener>(button.get());
    second->click = note("click");
    for (const bool changes : { true, false }) {
        heard.clear();
        // Both fingers lift in one dispatch, and this callback runs before the second listener
        // decides. Ending the button's taps here must therefore still stop the second click.
        first->click = [&] {
            if (changes)
                button->endTaps();
        };
        input.press(0, { 210, 10 });
        input.press(1, { 10, 10 });
        input.dispatch(0);
        input.release(0, { 210, 10 });
        input.release(1, { 10, 10 });
        input.dispatch(0);
        EXPECT_EQ(heard, changes ? "" : "click");
    }
}

TEST_F(Touches, ThumbsThatTakeTurnsTapBothTimes)
{
    const auto touch = make<TouchListener>(button.get());
    touch->click = note("click ");
    input.press(0, { 10, 10 });
    input.dispatch(0);
    input.release(0, { 10, 10 });
    // One finger lifts and the other lands in the same dispatch; the release must not swallow the
    // new press.
    input.press(1, { 50, 50 });
    input.dispatch(0);
    input.release(1, { 50, 50 });
    input.dispatch(0);
    EXPECT_EQ(heard, "click click ");
}

TEST_F(Touches, AFastFlickIsASwipe)
{
    const auto swipe = make<SwipeListener>(button.get());
    EXPECT_GT(swipe->dpi, 0);
    // A fixed value makes the limits independent of the screen: 160 points are now one inch. That
    // distance is a swipe in 40ms but not in 100ms.
    swipe->dpi = 160;
    swipe->left = note("left ");
    swipe->right = note("right ");
    swipe->swipeUp = note("up ");
    swipe->swipeDown = note("down ");
    const auto flick = [&](Point way, Millis span) {
        input.press(0, { 10, 10 });
        input.dispatch(0);
        clock.moveTo(clock.elapsed() + span);
        input.move(0, Point { 10, 10 } + way);
        input.release(0, Point { 10, 10 } + way);
        input.dispatch(0);
    };
    flick({ 160, 0 }, 40ms);
    flick({ 160, 0 }, 100ms);
    flick({ -160, 20 }, 40ms);
    // Equally far left and down counts as vertical, hence "down".
    flick({ -160, 160 }, 40ms);
    flick({ 0, -160 }, 40ms);
    // No time passes here, so a speed worked out from the span must cope with a zero; 3 points are
    // no swipe.
    flick({ 3, 0 }, 0ms);
    // In the button's own coordinates the same flick is now only 80 long, and it must still count.
    button->setScale(2);
    flick({ 160, 0 }, 40ms);
    EXPECT_EQ(heard, "right left down up right ");
}

TEST_F(Touches, TheWheelIsHeardFromAnywhere)
{
    auto& other = stage->add<Quad>(50, 50);
    other.setX(200);
    const auto touch = make<TouchListener>(button.get());
    touch->wheel = [&](double delta) { heard += std::to_string(int(delta)); };
    input.turnWheel({ 210, 10 }, 3);
    touch->listenWheel();
    // Listening twice must not report a turn twice, and a single call with false ends it.
    touch->listenWheel();
    input.turnWheel({ 210, 10 }, 6);
    touch->listenWheel(false);
    input.turnWheel({ 210, 10 }, 9);
    EXPECT_EQ(heard, "6");
}

TEST_F(Touches, TheOtherButtonsOfTheMouseAreHeardFromAnywhere)
{
    using Button = ButtonEvent::Button;
    const auto touch = make<MouseListener>(button.get());
    touch->middleDown = note("middle down ");
    touch->middleUp = note("middle up ");
    touch->middleClick = note("middle click ");
    touch->rightDown = note("right down ");
    touch->rightUp = note("right up ");
    touch->rightClick
        = [this](const ButtonEvent& event) { heard += "right click at " + std::to_string(int(event.place.x)); };
    // Goes straight to the stage's signal at x 210, beside the button. Only the second of the
    // three rounds is heard, and its left button adds nothing.
    const auto press = [&] {
        for (const Button each : { Button::Left, Button::Middle, Button::Right })
            for (const bool isDown : { true, false }) {
                ButtonEvent event(*stage, each, isDown, { 210, 10 });
                stage->signalButton.dispatch(event);
            }
    };
    press();
    touch->listenRightMiddle();
    press();
    touch->listenRightMiddle(false);
    press();
    EXPECT_EQ(heard, "middle down middle up middle click right down right up right click at 210");
}

TEST_F(Touches, TheNextTapLeavesOutWhatIsExcluded)
{
    const auto panel = make<Container>();
    panel->add<Quad>(50, 50);
    stage->addChild(panel);
    NextTap::wait(*stage, NextTap::objects({ panel })).then(note("tapped"));
    // The panel lies above the button and covers its first 50 points, so this tap hits what is
    // excluded, whereas 70 is past it.
    tap({ 10, 10 });
    EXPECT_EQ(heard, "");
    tap({ 70, 70 });
    EXPECT_EQ(heard, "tapped");
}

TEST_F(Touches, FramesComeWhileOnTheStage)
{
    const auto view = make<Container>();
    int frames = 0;
    const auto listener = make<FrameListener>(view.get(), [&] { ++frames; });
    loop.turn();
    EXPECT_EQ(frames, 0);
    stage->addChild(view);
    loop.turn();
    EXPECT_EQ(frames, 1);
    view->removeFromParent();
    loop.turn();
    EXPECT_EQ(frames, 1);
}

}
