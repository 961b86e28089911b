/*
 * Types, taps and drags on text inputs in a window in memory, and checks which signals they raise.
 * The fixture appends the name of each signal to one string, so a test sees their order as well as
 * their number, and told() empties the string between steps. Suggestions are checked through the
 * items of the list they fill. The loop has to run until it is idle before those are read.
 */
#include "core/Deferred.h"
#include "runtime/Box.h"
#include "runtime/Loop.h"
#include "runtime/display/Window.h"
#include "ui/Button.h"
#include "ui/InputAutoComplete.h"

#include <gtest/gtest.h>

using namespace ui;

namespace {

// The text of an item is kept instead of drawn; the tests need no more of a row.
struct Row : InfiniteContainerItem {
    void setData(Ref<Object> item) override { text = unboxed(item).toText(); }
    std::string text;
};

struct Inputs : testing::Test {
    Inputs()
    {
        settings.textSettings.size = 20;
        settings.textSettings.horizontalAlign = HorizontalAlign::Left;
        settings.paddingL = 2;
        settings.gap = 2;
        input = make<Input>(settings);
        input->addBackground(make<Quad>(1, 1));
        cancel->addBackground(make<ButtonBackgroundQuad>());
        cancel->resize(40, 20);
        input->addCancel(cancel);
        window.stage().addChild(input);
        input->resize(200, 50);
        input->signalFocus.listen(scope, [this] { heard += "focus "; });
        input->signalBlur.listen(scope, [this] { heard += "blur "; });
        input->signalChange.listen(scope, [this] { heard += "change "; });
        input->signalClear.listen(scope, [this] { heard += "clear "; });
    }
    void tap(double x, double y)
    {
        window.touches().press(1, { x, y });
        window.touches().release(1, { x, y });
        window.touches().dispatch(clock.elapsed().count());
        // Work that the tap has put into the loop is done before the test goes on.
        loop.runUntilIdle();
    }
    std::string texts(const InfiniteContainer& list)
    {
        std::string all;
        for (int i = 0; i < list.count(); ++i)
            all += unboxed(list.items()[std::size_t(i)]).toText() + " ";
        return all;
    }
    // Hands out what was heard and forgets it, so the next check starts from nothing.
    std::string told() { return std::exchange(heard, {}); }

    Clock clock { 0 };
    Loop loop { clock };
    Window window { "test", 800, 800, Gpu::Target::Memory };
    Scope scope;
    InputSettings settings;
    Ref<Input> input;
    Ref<Button> cancel = make<Button>();
    std::string heard;
};

}

TEST_F(Inputs, ATapFocusesTheInput)
{
    input->setPlaceHolder("Your name");
    DisplayObject& hint = *input->inputText.children()[0];
    // The button stands at the right edge, 200 - 40 = 160. The text begins after the padding of 2
    // and ends a gap of 2 before the button: 160 - 2 - 2 = 156.
    EXPECT_EQ(cancel->x(), 160);
    EXPECT_EQ(input->inputText.x(), 2);
    EXPECT_EQ(input->inputText.w(), 156);
    EXPECT_FALSE(cancel->visible());

    tap(100, 2);
    EXPECT_EQ(told(), "focus ");
    EXPECT_TRUE(hint.visible());
    // Text that is still being composed hides the hint but raises no change. When the composition
    // is emptied the hint returns, and the final letter then counts as one change.
    window.type("´", false);
    EXPECT_FALSE(hint.visible());
    window.type("", false);
    EXPECT_TRUE(hint.visible());
    window.type("é");
    EXPECT_EQ(told(), "change ");
    EXPECT_EQ(input->text(), "é");
    EXPECT_FALSE(hint.visible());
    EXPECT_TRUE(cancel->visible());

    tap(500, 500);
    EXPECT_EQ(told(), "blur ");
    window.type("x");
    EXPECT_EQ(input->text(), "é");

    input->focus();
    // Drops the "focus " of the call above.
    told();
    // The tap hits the cancel button, which spans 160 to 200. It clears the text, and the input
    // keeps the focus.
    tap(170, 25);
    EXPECT_EQ(told(), "focus change clear ");
    EXPECT_EQ(input->text(), "");
    EXPECT_TRUE(input->inputText.hasFocus());
    EXPECT_FALSE(cancel->visible());

    // A text set by the program raises no signal.
    input->setText("set by the game");
    EXPECT_EQ(told(), "");
    input->blur();
    input->blur();
    EXPECT_EQ(told(), "blur blur ");
}

TEST_F(Inputs, TheListAroundItStillScrolls)
{
    auto& list = window.stage().add<Scroller>();
    list.addChild(input);
    list.resize(300, 100);
    list.content().Group::add<Quad>(300, 1000);
    // Added again, the input lies above the large quad and gets the touch.
    input->removeFromParent();
    list.addChild(input);
    list.update();
    window.touches().press(1, { 100, 25 });
    // The finger goes up by 70 pixels in steps of 5. That is a scroll, so lifting it must not
    // focus the input it started on.
    for (int y = 25; y > -50; y -= 5) {
        window.touches().move(1, { 100, double(y) });
        window.touches().dispatch(clock.elapsed().count());
        loop.advance(16ms);
    }
    window.touches().release(1, { 100, -50 });
    window.touches().dispatch(clock.elapsed().count());
    EXPECT_LT(list.content().y(), -30);
    EXPECT_FALSE(input->inputText.hasFocus());
}

TEST_F(Inputs, SurvivesBeingDisposedByItsOwnSignals)
{
    // The input is disposed while its own focus signal is being delivered; the letter typed
    // afterwards must find nothing to write to.
    input->signalFocus.listen(scope, [this] { input->dispose(); });
    tap(100, 25);
    window.type("x");
    auto area = make<TextArea>(settings);
    area->resize(-5, 0);
    area->setText("Touchdown\nTouchdown");
    window.stage().addChild(area);
    area->signalChange.listen(scope, [&] { area->dispose(); });
    area->focus();
    // Control+A selects the text, so the composed letter replaces it. That is a change even before
    // the letter is final, and the listener disposes the area in the middle of it.
    window.pressKey({ .code = 'A', .control = true });
    window.type("x", false);
    window.draw();
    EXPECT_TRUE(area->disposed());
}

TEST_F(Inputs, SuggestsWhatContainsTheText)
{
    const auto box = make<InputAutoComplete>();
    box->setItems({ boxed("Abby"), boxed("Bob"), boxed("Cab") });
    const auto list = make<InfiniteList>(InfiniteList::rowsOf<Row>(), 40);
    box->addList(list);
    box->spacing.setPadding(10);
    box->attachTo(*input);
    tap(100, 25);
    EXPECT_EQ(texts(*list), "Abby Bob Cab ");
    EXPECT_EQ(box->y(), 50);
    EXPECT_EQ(list->w(), 480);
    // Case doesn't count: "aB" is found in Abby and Cab, but not in Bob.
    window.type("aB");
    loop.runUntilIdle();
    EXPECT_EQ(texts(*list), "Abby Cab ");

    std::string chosen;
    box->signalSelected.listen(scope, [&](const Ref<Object>& item) { chosen = unboxed(item).toText(); });
    // This point is in the box but below its rows, so nothing is chosen and the box stays.
    tap(100, 400);
    EXPECT_TRUE(box->parent());
    // The box begins at 50. Past its padding of 10 and the first row of 40, the tap is 5 units
    // inside the second row, Cab.
    tap(100, 50 + 10 + 40 + 5);
    EXPECT_EQ(chosen, "Cab");
    EXPECT_FALSE(box->parent());

    input->focus();
    loop.runUntilIdle();
    EXPECT_TRUE(box->parent());
    tap(700, 700);
    EXPECT_FALSE(box->parent());
}

TEST_F(Inputs, IgnoresSuggestionsThatComeTooLate)
{
    // Holds one open answer for each text asked for, so the test decides when and in which order
    // they arrive.
    std::map<std::string, Deferred<InputAutoComplete::Items>> answers;
    const auto box = make<InputAutoComplete>();
    box->setItems([&](const std::string& text) { return answers[text].promise(); });
    const auto list = make<InfiniteList>(InfiniteList::rowsOf<Row>(), 40);
    box->addList(list);
    box->attachTo(*input);
    input->focus();
    window.type("a");
    window.type("b");
    // The answer to the newer text comes first. The older one that follows must not replace it.
    answers["ab"].resolve({ boxed("second") });
    loop.runUntilIdle();
    answers["a"].resolve({ boxed("first") });
    loop.runUntilIdle();
    EXPECT_EQ(texts(*list), "second ");
    // An answer that arrives after hide() must not open the box again.
    box->hide();
    answers[""].resolve({ boxed("none") });
    loop.runUntilIdle();
    EXPECT_FALSE(box->parent());
}
