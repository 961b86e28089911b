/*
 * Checks dialogs, banners and the log viewer as a player meets them, through taps, keys and
 * passing time. The fixture owns a window drawn in memory, whose overlay holds the windows under
 * test above a stage that counts stray taps. Tests open a window, advance the loop until its
 * animation is over, act, and advance again before they look. Promises passed to hear() write
 * "yes", "no" or a failure code to one log, so a missing, early or doubled answer shows.
 */
#include "Tap.h"
#include "TestProgram.h"
#include "core/windows/Alert.h"
#include "core/windows/Banner.h"
#include "core/windows/LogViewer.h"
#include "runtime/display/Clipboard.h"
#include "runtime/display/Window.h"

#include <gtest/gtest.h>

using namespace core;

struct WindowsTest : testing::Test {
    // Declared before the window, which runs in its loop, so the loop is still there when the
    // window goes.
    TestProgram program;
    Window window { "test", 960, 640, Gpu::Target::Memory };
    Scope scope;
    std::string heard;
    int missed = 0; // taps that reached the game

    WindowsTest()
    {
        window.runIn(program.loop);
        // Larger than any size the tests give the window, so a tap that no dialog catches lands
        // here.
        window.stage().add<Quad>(4000, 4000).signalTouch.listen(scope, [this] { ++missed; });
    }
    // The local reference ends with the call, so the returned one holds as long as the overlay
    // keeps the window.
    template <class T, class... Args> T& open(Args&&... args)
    {
        const auto made = make<T>(std::forward<Args>(args)...);
        made->addTo(window.overlay(), scope);
        return *made;
    }
    void tap(Point place)
    {
        window.touches().press(1, place);
        window.touches().release(1, place);
        // Gives the loop time to handle the tap before the test looks.
        program.loop.advance(20ms);
    }
    void tap(const std::string& text)
    {
        ::tap(window.overlay(), text);
        program.loop.advance(20ms);
    }
    template <class T> void hear(const Promise<T>& promise)
    {
        promise.then([this](const T& value) { heard += value ? "yes " : "no "; },
            [this](const Failure& failure) { heard += failure.code() + " "; });
    }
    bool empty() { return window.overlay().children().empty(); }
};

TEST_F(WindowsTest, AConfirmationTellsWhichButtonClosedIt)
{
    hear(open<Alert>().showConfirm("Leave the club?"));
    program.loop.advance(1s);
    tap("Yes");
    // The dialog is already closing, so this tap is ignored.
    tap("No");
    // The answer comes when the dialog has closed, not at the tap.
    EXPECT_EQ(heard, "");
    program.loop.advance(1s);
    EXPECT_EQ(heard, "yes ");
    EXPECT_TRUE(empty());

    hear(open<Alert>().showConfirm("Leave the club?", "", "Leave", "Stay"));
    program.loop.advance(1s);
    tap("Stay");
    program.loop.advance(1s);
    EXPECT_EQ(heard, "yes no ");
    // The dialogs kept the taps from the game beneath.
    EXPECT_EQ(missed, 0);
}

TEST_F(WindowsTest, AnOptionMayDoSomethingElse)
{
    AlertOption report("Report");
    // An action of its own takes the place of closing, so the promise stays without an answer and
    // the alert has to be disposed of by hand.
    report.click = [this] { heard += "report "; };
    Alert& alert = open<Alert>();
    alert.addButton("Reload", [this] { heard += "reload "; });
    hear(alert.show("It failed.", "Sorry", report));
    program.loop.advance(1s);
    tap("Report");
    tap("Reload");
    program.loop.advance(1s);
    EXPECT_EQ(heard, "report reload ");
    EXPECT_FALSE(empty());
    alert.dispose();
    EXPECT_TRUE(empty());
}

TEST_F(WindowsTest, AnAlertFollowsTheSizeOfTheStage)
{
    hear(open<Alert>().show("Wait"));
    program.loop.advance(1s);
    window.resize(1920, 1280);
    // This corner lies outside the former size, so the dialog must have grown its cover with the
    // stage.
    tap(Point { 1910, 1270 });
    EXPECT_EQ(missed, 0);
    // The stage has doubled, so the centre is at 960 and lengths count twice: the label starts 230
    // units left of the centre, at 500.
    EXPECT_NEAR(find(window.overlay(), "OK")->toStage({}).x, 960 - 2 * (250 - 20), 1);

    window.resize(250, 200);
    const TextBox& button = *find(window.overlay(), "OK");
    // The stage is now smaller than the dialog, whose button must still be within reach.
    EXPECT_LT(button.toStage({ 0, button.height() }).y, 200);
    tap("OK");
    program.loop.advance(1s);
    EXPECT_EQ(heard, "yes ");
}

TEST_F(WindowsTest, AnAlertIsAsHighAsItsTextUpToItsLimit)
{
    std::string longText;
    for (int i = 0; i < 100; ++i)
        longText += "Your club is safe. ";
    // Measures the room from the top of the text to the button. Each alert is disposed of, so that
    // the next search for "OK" finds the new one.
    const auto roomOf = [this](const std::string& text) {
        Alert& alert = open<Alert>(400, 250);
        alert.show(text);
        program.loop.advance(1s);
        const TextBox& message = alert.labelMessage();
        const double top = message.toStage({}).y, button = find(window.overlay(), "OK")->toStage({}).y;
        EXPECT_LT(message.toStage({ 0, message.boxHeight() }).y, button);
        alert.dispose();
        return button - top;
    };
    EXPECT_LT(roomOf("Wait"), 60);
    EXPECT_NEAR(roomOf(longText), 250 - 20, 5);
}

TEST_F(WindowsTest, APromptChecksItsFieldsInOrder)
{
    // Leaves a mark for each check, which lets the log count them.
    const auto filled = [this](const std::string& text) {
        heard += "?";
        return !text.empty();
    };
    const auto entered = open<Alert>().showPrompt({ { "Name", false, filled }, { "Word", true, filled } }, "Who?");
    program.loop.advance(1s);
    tap("Ok");
    // The first field is empty, so the check stops there and the second is not asked. The next try
    // asks both, which makes three marks.
    EXPECT_EQ(heard, "?");
    for (const char* name : { "Name", "Word" }) {
        TextBox* const label = find(window.overlay(), name);
        // The input lies below its label, so the tap goes 15 units under it to give it the focus
        // before typing.
        tap(label->toStage({ 50, label->height() + 15 }));
        window.type(name);
    }
    // The second field was made with true, which hides its four letters behind dots.
    EXPECT_TRUE(find(window.overlay(), "••••"));
    tap("Ok");
    program.loop.advance(1s);
    EXPECT_EQ(heard, "???");
    ASSERT_TRUE(entered.completed());
    EXPECT_EQ(entered.value(), (std::vector<std::string> { "Name", "Word" }));

    const auto cancelled = open<Alert>().showPrompt({ { "Name" } }, "Who?", "", "Ok", "Back");
    program.loop.advance(1s);
    tap("Back");
    program.loop.advance(1s);
    ASSERT_TRUE(cancelled.rejected());
    EXPECT_EQ(cancelled.failure().code(), "cancelled");
}

TEST_F(WindowsTest, EnterPressesTheMainButton)
{
    hear(open<Alert>().showConfirm("Buy it?"));
    program.loop.advance(200ms);
    window.pressKey({ Key::ENTER }); // the second press of a double one
    program.loop.advance(1s);
    EXPECT_EQ(heard, "");
    // The key that opened the dialog is still held.
    window.pressKey({ .code = Key::ENTER, .repeat = true });
    program.loop.advance(1s);
    EXPECT_EQ(heard, "");
    // A fresh press, neither too soon after opening nor a repeat, is the one that counts.
    window.pressKey({ Key::ENTER });
    program.loop.advance(1s);
    EXPECT_EQ(heard, "yes ");

    // Without a label for the first button just the closing one is left, and Enter presses that.
    const auto closed = open<Alert>().showPrompt({}, "https://a.b", "Open this page in a browser", "", "OK");
    program.loop.advance(1s);
    window.pressKey({ Key::ENTER });
    program.loop.advance(1s);
    EXPECT_TRUE(closed.rejected()) << "a single button is the main one";
}

TEST_F(WindowsTest, EnterAnswersNoQuestionThatWasJustUncovered)
{
    hear(open<Alert>().showConfirm("Buy it?"));
    hear(open<Alert>().showConfirm("Leave the club?"));
    program.loop.advance(1s);
    tap("Yes");
    // Enter is ignored for a while after a dialog comes to the front, whether it is new or was
    // uncovered, so that a quick second press does not answer it.
    program.loop.advance(400ms); // the upper window has gone by now
    window.pressKey({ Key::ENTER });
    program.loop.advance(400ms);
    EXPECT_EQ(heard, "yes ");
    window.pressKey({ Key::ENTER });
    program.loop.advance(1s);
    EXPECT_EQ(heard, "yes yes ");
}

TEST_F(WindowsTest, BackIsForTheUppermostWindow)
{
    const auto back = [this] {
        window.pressKey({ Key::BACK });
        program.loop.advance(1s);
    };
    window.stage().signalKeyDown.listen(scope, [this](const KeyEvent&) { heard += "game "; });
    hear(open<Alert>().show("Wait"));
    open<FullScreenView>("News");
    hear(open<Alert>().showConfirm("Leave the club?"));
    // The banner lies on top but does not take the back key, which goes to the dialog below.
    open<Banner>().show("Press again to exit.");
    back();
    EXPECT_EQ(heard, "no ");
    back();
    EXPECT_FALSE(find(window.overlay(), "News"));
    // A dialog with a single button ignores the back key.
    back();
    // The key is swallowed here: the dialog stays and the game does not hear it either.
    EXPECT_EQ(heard, "no ");
    tap("OK");
    program.loop.advance(1s);
    back();
    EXPECT_EQ(heard, "no yes game ");
}

TEST_F(WindowsTest, EndsWithItsOpener)
{
    Scope opener;
    const auto alert = make<Alert>();
    alert->addTo(window.overlay(), opener);
    alert->showConfirm("Buy it?");
    open<Alert>().show("Wait");
    opener.end();
    EXPECT_TRUE(alert->disposed());
    // Ending the scope took its own alert along and left the other one open.
    EXPECT_EQ(window.overlay().children().size(), 1);
}

TEST_F(WindowsTest, ABannerGoesByTimeOrByClick)
{
    hear(open<Banner>().show("Press again to exit.", 3));
    program.loop.advance(500ms);
    const TextBox& label = *find(window.overlay(), "Press again to exit.");
    const Point place = label.toStage({ label.width() / 2, 5 });
    // A banner with a set time ignores the click, since there is still no answer 3.2 seconds after
    // it opened.
    tap(place);
    program.loop.advance(2700ms);
    EXPECT_EQ(heard, "");
    program.loop.advance(200ms);
    EXPECT_EQ(heard, "yes ");

    hear(open<Banner>().show("Press again to exit."));
    // Without a time the banner stays until it is clicked.
    program.loop.advance(1min);
    EXPECT_FALSE(empty());
    tap(place);
    program.loop.advance(1s);
    EXPECT_EQ(heard, "yes yes ");
    EXPECT_TRUE(empty());
}

TEST_F(WindowsTest, ABannerStandsAtAnEdgeOrInTheMiddle)
{
    const auto middleAt = [this](VerticalAlign position) {
        const auto banner = make<Banner>();
        banner->position = position;
        banner->addTo(window.overlay(), scope);
        banner->show("Wait");
        program.loop.advance(1s);
        // Searches in this banner and not in the overlay, where the earlier ones with the same
        // text are still open.
        const TextBox& label = *find(*banner, "Wait");
        return label.toStage({ 0, label.height() / 2 }).y;
    };
    const double top = middleAt(VerticalAlign::Top);
    EXPECT_GT(top, 80);
    EXPECT_LT(top, 130);
    EXPECT_NEAR(middleAt(VerticalAlign::Center), 320, 1);
    // The lower position mirrors the upper one on a stage 640 high.
    EXPECT_NEAR(middleAt(VerticalAlign::Bottom), 640 - top, 1);
}

TEST_F(WindowsTest, TheLogViewerFollowsTheLog)
{
    // Enough lines to make the text higher than the viewer, so that following the log means moving
    // the text.
    for (int i = 0; i < 100; ++i)
        Log::instance().info("line", i);
    open<LogViewer>();
    program.loop.advance(200ms);
    const TextBox& text = *find(window.overlay(), Log::logs());
    const auto bottom = [&] { return text.y() + text.height(); };
    const double end = bottom();
    Log::instance().info("one more");
    program.loop.advance(110ms);
    EXPECT_EQ(text.text(), Log::logs());
    // The text has grown by a line, so an unmoved bottom means that it was scrolled up by as much.
    EXPECT_NEAR(bottom(), end, 1e-6);

    // A click in the text stops the log from scrolling, the green button lets it go on.
    tap(Point { 100, 300 });
    Log::instance().info("and one");
    program.loop.advance(110ms);
    // The text now grows downwards in place, which pushes its end out of view.
    EXPECT_GT(bottom(), end + 5);
    tap(Point { 840, 25 });
    EXPECT_NEAR(bottom(), end, 1e-6);
    // The first tap went back to the end of the log; a second one goes to its beginning.
    tap(Point { 840, 25 });
    EXPECT_EQ(text.y(), 0);
    tap(Point { 760, 25 });
    EXPECT_EQ(Clipboard::text(), Log::logs());
    open<Banner>();
    program.loop.advance(110ms);
    tap(Point { 920, 25 });
    // The viewer has closed and the banner opened above it remains.
    EXPECT_EQ(window.overlay().children().size(), 1);
}
