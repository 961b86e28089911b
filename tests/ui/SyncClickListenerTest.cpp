/*
 * Checks buttons whose action has to run while the system's own input event is still being
 * handled. Events are pushed into SDL's queue and read when the loop turns or advances, so a test
 * decides which of them are read together. The fixture installs the shared listener before it
 * makes a button, since adding a button enables the secure click at once, and takes it away at the
 * end. Counters and logs then show which clicks got through, and when.
 */
#include "ui/SyncClickListener.h"
#include "TestProgram.h"
#include "core/Promises.h"
#include "runtime/display/Quad.h"
#include "runtime/display/Window.h"
#include "ui/Button.h"
#include "ui/ButtonSettings.h"

#include <SDL2/SDL_events.h>
#include <gtest/gtest.h>

using namespace ui;

namespace {

// A game that a web page embeds, with one button.
struct SecureClicks : testing::Test {
    SecureClicks()
    {
        window.runIn(program.loop);
        program.loop.draw = nullptr;
        Button::syncClickListener = make<SyncClickListener>(window.overlay());
        button = addButton([this] { ++clicks; });
    }
    ~SecureClicks() override { Button::syncClickListener = nullptr; }

    // No position is given, so a button added later lies on top of the earlier one. The double
    // click test relies on this.
    Ref<Button> addButton(Action click)
    {
        const auto added = make<Button>(ButtonSettings { .background = make<ButtonBackgroundQuad>() });
        added->minClickDisabledTime = 0ms;
        added->resize(100, 50);
        added->click = std::move(click);
        added->enableSecureClick();
        stage.addChild(added);
        return added;
    }
    static void tell(SDL_EventType type, Point at)
    {
        SDL_Event event {};
        event.type = type;
        event.button.button = SDL_BUTTON_LEFT;
        event.button.x = int(at.x);
        event.button.y = int(at.y);
        // SDL copies the event into its queue, so the local one may go out of scope.
        SDL_PushEvent(&event);
    }
    // Presses the mouse and releases it after this time. Without any, the program reads both at once.
    void click(Point from, Point to, Millis held = 0ms)
    {
        tell(SDL_MOUSEBUTTONDOWN, from);
        if (held > 0ms)
            program.loop.advance(held);
        // The release is only queued here. The caller must turn or advance the loop before
        // checking anything.
        tell(SDL_MOUSEBUTTONUP, to);
    }
    // Makes a short click that is no part of a double click.
    void click()
    {
        program.loop.advance(1s);
        click({ 10, 10 }, { 10, 10 });
        program.loop.turn();
    }

    // Declared first and so destroyed last, because the window runs in this program's loop.
    TestProgram program;
    Window window { "test", 200, 200, Gpu::Target::Memory };
    Stage& stage = window.stage();
    Ref<Button> button;
    int clicks = 0;
};

TEST_F(SecureClicks, ActBeforeTheTouchEnds)
{
    std::string heard;
    button->click = [&] { heard += "click "; };
    stage.signalTouch.listen(button->life(), [&](const TouchEvent& event) {
        if (event.touches[0].phase == Touch::Phase::Ended)
            heard += "end ";
    });
    click();
    // The position stays zero, so the finger touches the top left corner, which belongs to the
    // button.
    SDL_Event finger {};
    for (const auto type : { SDL_FINGERDOWN, SDL_FINGERUP }) {
        finger.type = type;
        SDL_PushEvent(&finger);
    }
    program.loop.turn();
    // In both pairs the action comes first, before the stage hears that the touch ended.
    EXPECT_EQ(heard, "click end click end ");
}

TEST_F(SecureClicks, BeginAndEndOnTheButton)
{
    const struct {
        Point from, to;
        int clicks;
    } cases[] {
        { { 10, 10 }, { 39, 10 }, 1 },
        { { 10, 10 }, { 40, 10 }, 0 },
        { { 95, 10 }, { 105, 10 }, 0 },
        { { 105, 10 }, { 95, 10 }, 0 },
    };
    for (const auto& [from, to, expected] : cases)
        for (const Millis held : { 0ms, 50ms, 3000ms }) {
            clicks = 0;
            click(from, to, held);
            // This reads the release and also keeps the next press from forming a double click
            // with this one.
            program.loop.advance(1s);
            EXPECT_EQ(clicks, expected) << from.x << " to " << to.x << " in " << held.count();
        }
}

TEST_F(SecureClicks, ReachOnlyWhatATapWouldReach)
{
    // It covers the whole window and lies above the button, so the click must not reach through
    // it.
    auto& dialog = stage.add<Quad>(200, 200);
    click();
    dialog.removeFromParent();
    button->setEnabled(false);
    click();
    button->setEnabled(true);
    button->setVisible(false);
    click();
    EXPECT_EQ(clicks, 0);
    button->setVisible(true);
    click();
    EXPECT_EQ(clicks, 1);
}

TEST_F(SecureClicks, OfADoubleClickMissWhatHasComeSince)
{
    // The time is passed as how long each press is held. With 0ms all four events are read
    // together; with 100ms the second press is queued right behind the first release.
    for (const Millis between : { 0ms, 100ms }) {
        int paid = 0;
        Ref<Button> pay;
        // The first click puts a new button under the pointer. The second click of the pair must
        // not pay, while a separate one later does.
        button->click = [&] { pay = addButton([&] { ++paid; }); };
        click({ 10, 10 }, { 10, 10 }, between);
        click({ 10, 10 }, { 10, 10 }, between);
        program.loop.advance(1s);
        EXPECT_TRUE(pay);
        EXPECT_EQ(paid, 0);
        click();
        EXPECT_EQ(paid, 1);
        // Its action refers to a counter that ends with this round, and it would cover the button
        // in the next one.
        pay->dispose();
        program.loop.advance(1s);
    }
}

TEST_F(SecureClicks, CountOnceHoweverOftenTheyWereAskedFor)
{
    // The fixture has enabled it already, so this is the second request. A single disable, made
    // from inside a click, undoes both, and the plain click after it still counts once.
    button->enableSecureClick();
    click();
    EXPECT_EQ(clicks, 1);
    button->click = [this] {
        ++clicks;
        button->disableSecureClick();
    };
    click();
    EXPECT_EQ(clicks, 2);
    click();
    EXPECT_EQ(clicks, 3);
}

TEST_F(SecureClicks, MayFailOrDisposeTheButton)
{
    // The failure is counted here, so the final 2 is one uncaught error plus one click that
    // disposed the button.
    program.loop.uncaught = [this] { ++clicks; };
    button->click = [] { throw 1; };
    click();
    // A failed action must not leave the button pressed.
    EXPECT_EQ(button->state(), ButtonState::Up);
    button->click = [this] {
        ++clicks;
        button->dispose();
        button = nullptr;
        // The promise outlives its button. Advancing by 6s lets it finish after the button is
        // gone, and the click in between finds nothing to hit.
        return delay(1s);
    };
    click();
    click();
    program.loop.advance(6s);
    EXPECT_EQ(clicks, 2);
}

}
