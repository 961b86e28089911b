/*
 * Taps, holds and drags a button with a simulated finger and checks when its click runs, how long
 * it stays disabled afterwards, and how it looks and arranges its parts. A click may return a
 * promise, and the button is then disabled until that work ends, within a least and a most time.
 * Time passes just when a test advances the loop, and runUntilIdle lets those who wait for a
 * promise go on without moving it far ahead by hand. Several tests change, remove or dispose the
 * button in the middle of a touch or a click, because that is where its state could get stuck.
 */
#include "core/Promises.h"
#include "runtime/display/Quad.h"
#include "ui/ButtonToggle.h"

#include "Finger.h"
#include "ui/ButtonSettings.h"

using namespace ui;

namespace {

struct Buttons : Finger {
    void SetUp() override
    {
        button->resize(100, 50);
        stage->addChild(button);
    }
    using Finger::tap;
    // An overload here hides those of the base, so the using above keeps them reachable.
    void tap() { tap(*button); }

    // With a background the button can be hit anywhere.
    Ref<Button> button = make<Button>(ButtonSettings { .background = make<ButtonBackgroundQuad>() });
    int clicks = 0;
};

TEST_F(Buttons, AClickDisablesUntilItsWorkEnds)
{
    // The time held is the work's time, cut to the most time and raised to the least one. A work
    // of 100 ms with a least time of 500 ms holds for 500 ms, and one of a minute with a most time
    // of 5 s holds for 5 s. A most time of 0 sets no limit.
    const struct {
        const char* what;
        Millis least, most;
        Millis work; // 0 if the click returns no promise
        Millis held;
    } cases[] {
        { "nothing to wait for", 500ms, 5000ms, 0ms, 500ms },
        { "no least time", 0ms, 5000ms, 0ms, 0ms },
        { "work", 0ms, 5000ms, 2000ms, 2000ms },
        { "short work", 500ms, 5000ms, 100ms, 500ms },
        { "endless work", 0ms, 5000ms, 1min, 5000ms },
        { "endless work without a limit", 0ms, 0ms, 1min, 1min },
    };
    for (const auto& [what, least, most, work, held] : cases) {
        SCOPED_TRACE(what);
        button->minClickDisabledTime = least;
        button->maxClickDisabledTime = most;
        button->click = [this, span = work] {
            ++clicks;
            return delay(span);
        };
        // Replaces the click by one that returns nothing, so the least time alone decides.
        if (work == 0ms)
            button->click = [this] { ++clicks; };
        clicks = 0;
        tap();
        tap();
        // The second tap comes while the first still holds the button and must be lost. If nothing
        // holds it, both taps count.
        EXPECT_EQ(clicks, held > 0ms ? 1 : 2);
        if (held > 0ms) {
            // One millisecond before the end it must still be disabled, and the millisecond below
            // frees it. This also leaves the button up for the next case.
            loop.advance(held - 1ms);
            EXPECT_EQ(button->state(), ButtonState::Disabled);
        }
        loop.advance(1ms);
        EXPECT_EQ(button->state(), ButtonState::Up);
    }
}

TEST_F(Buttons, AChangeDuringTheWorkOfAClickAppliesAtItsEnd)
{
    const Deferred<> work;
    button->minClickDisabledTime = 0ms;
    button->click = [&] {
        // The click's own disabling ends with the work. It must not undo this one, which was asked
        // for in between.
        button->setEnabled(false);
        return work.promise();
    };
    tap();
    work.resolve();
    loop.runUntilIdle();
    EXPECT_FALSE(button->enabled());

    // A change during the click's work waits until that work ends. The last change counts.
    for (const bool set : { false, true }) {
        button->setEnabled(true);
        const Deferred<> longer;
        button->click = [&] { return ++clicks, longer.promise(); };
        clicks = 0;
        tap();
        // The opposite is set first, so a button that kept the first change would fail. Even if
        // the last change enables it, the tap below must be lost, as the work is still going on.
        button->setEnabled(!set);
        button->setEnabled(set);
        tap();
        EXPECT_EQ(clicks, 1);
        EXPECT_EQ(button->state(), ButtonState::Disabled);
        longer.resolve();
        loop.runUntilIdle();
        EXPECT_EQ(button->enabled(), set);
    }
}

TEST_F(Buttons, WaitsForTheWorkThatBeganLast)
{
    const Deferred<> first, second;
    button->disableWhile(first.promise());
    button->disableWhile(second.promise());
    // The first work is over but the second one began later, so the button has to stay disabled.
    first.resolve();
    loop.runUntilIdle();
    EXPECT_FALSE(button->enabled());
    second.resolve();
    loop.runUntilIdle();
    EXPECT_TRUE(button->enabled());
}

TEST_F(Buttons, AButtonInARowCanKeepItsTapsToItself)
{
    int rows = 0;
    // The listener on the stage hears the taps that the button lets through, as a row around a
    // button would.
    const auto row = make<TouchListener>(stage.get());
    row->click = [&] { ++rows; };
    tap();
    EXPECT_EQ(rows, 1);
    button->keepsTaps = true;
    tap();
    // Keeping taps must not depend on being enabled, or a tap on a disabled button would count for
    // the row.
    button->setEnabled(false);
    tap();
    EXPECT_EQ(rows, 1);
}

TEST_F(Buttons, AFailingClickLeavesItEnabled)
{
    button->click = [] { throw Failure(Failure::Kind::Exception, "no"); };
    // The counter stands for reported failures here, not for clicks.
    loop.uncaught = [this] { ++clicks; };
    tap();
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(button->state(), ButtonState::Up);

    // Without a least time, runUntilIdle is enough to see the button up again. The rejected
    // promise must be reported just like the exception, which makes the count 2.
    button->minClickDisabledTime = 0ms;
    button->click = []() -> Promise<int> { return rejectedWith({ Failure::Kind::Exception, "no" }); };
    tap();
    loop.runUntilIdle();
    EXPECT_EQ(clicks, 2);
    EXPECT_EQ(button->state(), ButtonState::Up);
}

TEST_F(Buttons, MayDisposeItselfInItsClick)
{
    // The running function belongs to the button that it disposes, and the fixture drops its
    // reference too. The button has to cope with a promise that comes back after that.
    button->click = [this] {
        ++clicks;
        button->dispose();
        button = nullptr;
        return delay(1s);
    };
    // The taps go by place, because there is no button to aim at after the first. The 6 s outlast
    // the returned delay, whose end must find nothing to enable.
    tap({ 10, 10 });
    tap({ 10, 10 });
    loop.advance(6s);
    EXPECT_EQ(clicks, 1);
    EXPECT_TRUE(stage->children().empty());
}

TEST_F(Buttons, ADragEndsWithoutAClick)
{
    button->click = [this] { ++clicks; };
    // The stroke begins on the button, is still on it at 60 and ends far outside its width of 100.
    stroke({ { 10, 10 }, { 60, 10 }, { 500, 10 } });
    EXPECT_EQ(clicks, 0);
    EXPECT_EQ(button->state(), ButtonState::Up);
}

TEST_F(Buttons, AButtonThatLeavesTheStageUnderTheFingerIsNotClicked)
{
    button->click = [this] { ++clicks; };
    // Takes the button away while the finger is down. It must go back to its up state without the
    // usual end of a touch.
    button->touchListener().move = [this] { stage->removeChild(*button); };
    tap({ 10, 10 });
    EXPECT_EQ(clicks, 0);
    EXPECT_EQ(button->state(), ButtonState::Up);
}

TEST_F(Buttons, AKeyAndTheFingerThatHoldsTheButtonClickOnce)
{
    button->click = [this] { ++clicks; };
    input.press(0, { 10, 10 });
    input.dispatch(0);
    // Clicks while the finger is still down, so the later release belongs to a press that has
    // already had its click.
    button->press();
    loop.advance(1s);
    input.release(0, { 10, 10 });
    input.dispatch(0);
    EXPECT_EQ(clicks, 1);
}

TEST_F(Buttons, AHeldButtonWhosePriceChangesIsNotClicked)
{
    button->click = [this] { ++clicks; };
    // The price is shown by the label of the tag, so the button needs both before setTextTag can
    // change anything.
    const auto tag = make<IconLabel>();
    tag->addLabel(make<Text>(10, 10));
    button->addTag(tag);
    const auto clicksAfter = [&](const char* price) {
        input.press(0, { 10, 10 });
        input.dispatch(0);
        button->setTextTag(price);
        input.release(0, { 10, 10 });
        input.dispatch(0);
        return clicks;
    };
    // The first price replaces an empty text under the finger and cancels the click, so nobody
    // pays a price they didn't see. The second sets the same text again, which is no change, and
    // the click counts.
    EXPECT_EQ(clicksAfter("150"), 0);
    EXPECT_EQ(clicksAfter("150"), 1);
}

TEST_F(Buttons, TheLookFollowsTheState)
{
    const auto up = make<Texture>(make<Bitmap>(1, 1)), down = make<Texture>(make<Bitmap>(1, 1)),
               disabled = make<Texture>(make<Bitmap>(1, 1)), selected = make<Texture>(make<Bitmap>(1, 1));
    struct Look {
        Ref<Texture> texture;
        Color tint;
    };
    // Textures left out are null and the button has to make do. With one texture the other states
    // show it darkened. With two, the disabled state borrows the pressed one and darkens it, and
    // the selected state borrows it unchanged. With four, each state has its own and no tint.
    const struct {
        std::array<Ref<Texture>, 4> given;
        std::array<Look, 3> looks; // pressed, disabled, selected
    } cases[] {
        { { up }, { { { up, 0x555555 }, { up, 0x555555 }, { up, 0x555555 } } } },
        { { up, down }, { { { down, 0xffffff }, { down, 0x777777 }, { down, 0xffffff } } } },
        { { up, down, disabled, selected },
            { { { down, 0xffffff }, { disabled, 0xffffff }, { selected, 0xffffff } } } },
    };
    for (const auto& [given, looks] : cases) {
        button->addBackground(make<ButtonBackgroundImage>(given[0], given[1], given[2], given[3]));
        const auto& image = dynamic_cast<Image&>(*button->background());
        for (const ButtonState state :
            { ButtonState::Down, ButtonState::Disabled, ButtonState::Selected, ButtonState::Up }) {
            button->setState(state);
            // The table has no entry for the up state, which looks the same in all cases. The
            // index is therefore the state less one, and the looks must keep the order of the
            // states.
            const auto& [texture, tint]
                = state == ButtonState::Up ? Look { up, 0xffffff } : looks[std::size_t(state) - 1];
            EXPECT_EQ(image.texture(), texture);
            EXPECT_EQ(image.color(), tint);
        }
    }
}

TEST_F(Buttons, ANewLookShowsAtOnceAndOnlyOnItsButton)
{
    const auto white = make<ButtonBackgroundQuad>(0xffffff, 0xdddddd);
    const auto colorOf = [](const Button& shown) { return dynamic_cast<Quad&>(*shown.background()).color(); };
    // Both buttons get the same background object, so each needs a copy of its own for the last
    // check to hold.
    const auto other = make<Button>(ButtonSettings { .background = white });
    button->setState(ButtonState::Down);
    // The button is held down during the swap, so the new background must start with its pressed
    // colour. It takes the button's present width of 100, not the 20 of the settings.
    button->swapButtonSettings({ .w = 20, .background = white });
    EXPECT_EQ(colorOf(*button), 0xdddddd);
    EXPECT_EQ(button->background()->width(), 100);

    button->setBackground(ButtonState::Down, 0x777777);
    // A background that is a plain quad has no use for a texture, so the colour set before must
    // stay.
    button->setBackground(ButtonState::Down, make<Texture>(make<Bitmap>(1, 1)));
    EXPECT_EQ(colorOf(*button), 0x777777);
    other->setState(ButtonState::Down);
    EXPECT_EQ(colorOf(*other), 0xdddddd);
}

TEST_F(Buttons, ASelectedButtonLooksSelectedAlsoWhenDisabled)
{
    button->setEnabled(false);
    // Being selected wins over being disabled in the look, and enabling the button must not clear
    // it.
    button->setSelected(true);
    EXPECT_EQ(button->state(), ButtonState::Selected);
    button->setEnabled(true);
    EXPECT_EQ(button->state(), ButtonState::Selected);
    button->setSelected(false);
    EXPECT_EQ(button->state(), ButtonState::Up);
}

TEST_F(Buttons, IconLabelAndTagShareTheRoom)
{
    // The numbers below come from a plain button's spacing, which works out as 6. The icon starts
    // at 6, and the label at 6 + 20 + 6 = 32 and ends at 94, which is 6 before the edge. The tag
    // ends there too.
    button->spacing = make<Button>()->spacing;
    button->addIcon(make<Quad>(20, 20));
    button->addLabel(make<Text>(10, 20, "Play"));
    const auto tag = make<IconLabel>();
    tag->addLabel(make<Text>(15, 10, "7"));
    button->addTag(tag);
    button->resize(100, 50);
    EXPECT_EQ(button->icon()->x(), 6);
    EXPECT_EQ(button->icon()->y(), 15);
    EXPECT_EQ(button->label()->x(), 32);
    EXPECT_EQ(button->label()->width(), 62);
    EXPECT_EQ(tag->x() + tag->w(), 94);

    // The icon moves to the right, to 100 - 6 - 20 = 74. The room between 6 and 68 is left, and
    // the tag fills its 62 in place of the label.
    button->alignRight = true;
    button->setTagAsLabel();
    button->resize(100, 50);
    EXPECT_EQ(button->icon()->x(), 74);
    EXPECT_EQ(button->innerL(), 6);
    EXPECT_EQ(button->innerR(), 68);
    EXPECT_EQ(tag->x(), 6);
    EXPECT_EQ(tag->w(), 62);

    // The room inside must not fall below 1, even if the button is smaller than its spacing or has
    // a negative size.
    for (const double size : { 3.0, 0.0, -20.0 }) {
        button->resize(size, size);
        EXPECT_EQ(button->innerW(), 1);
        EXPECT_EQ(button->innerH(), 1);
    }
    button->resize(100, 50);
    EXPECT_EQ(button->background()->width(), 100);
}

TEST_F(Buttons, AToggleTurnsBeforeItsClick)
{
    const auto off = make<Texture>(make<Bitmap>(4, 4)), on = make<Texture>(make<Bitmap>(4, 4));
    const auto toggle = make<ButtonToggle>(off, on);
    // The fixture's button lies at the same place and is of no use here.
    stage->removeChildren();
    stage->addChild(toggle);
    std::string heard;
    Scope scope;
    const auto changed = toggle->signalChanged.listen(scope, [&] { heard += "changed "; });
    const auto toggled = toggle->signalToggled.listen(scope, [&] { heard += "toggled "; });
    // Reads the selection within the click, which shows that the toggle has turned before.
    toggle->click = [&] { heard += toggle->selected() ? "on " : "off "; };
    tap(*toggle);
    tap(*toggle);
    // The second tap comes while the first click still disables the toggle, so it leaves no trace.
    EXPECT_EQ(heard, "changed toggled on ");
    EXPECT_EQ(toggle->iconTexture(), on);
    // A change by code is told as changed but not as toggled, which is kept for taps.
    toggle->setSelected(false);
    EXPECT_EQ(heard, "changed toggled on changed ");
}

}
