/*
 * Tests text editors in a window that renders to memory, fed with keys, typed text, touches and
 * SDL events. The editors append f, b or c to one shared string when they gain the focus, lose it
 * or are changed by input, so the string shows the order of events. Text set by the program adds
 * no c. Input methods are imitated by typing text marked as unfinished and then the final text.
 * Tests advance the clock between touches, since two presses close together select a word.
 */
#include "runtime/display/TextEditor.h"
#include "Tap.h"
#include "runtime/Loop.h"
#include "runtime/display/Clipboard.h"
#include "runtime/display/Keyboard.h"
#include "runtime/display/Window.h"

#include <SDL.h>
#include <gtest/gtest.h>

using namespace runtime;

struct TextEditorTest : testing::Test {
    Clock clock { 0 };
    Loop loop { clock };
    Window window { "test", 300, 200, Gpu::Target::Memory };
    Scope scope;
    std::string heard;
    // Must stay the last member, because add() uses the window, the scope and the string above,
    // and members are initialized in order.
    TextEditor& field = add(10, false);

    TextEditor& add(double y, bool multiline)
    {
        auto& editor = window.overlay().add<TextEditor>(
            200, multiline ? 80 : 30, TextFormat { .size = 20, .horizontalAlign = HorizontalAlign::Left }, multiline);
        editor.setY(y);
        editor.signalFocus.listen(scope, [this] { heard += "f"; });
        editor.signalBlur.listen(scope, [this] { heard += "b"; });
        editor.signalChange.listen(scope, [this] { heard += "c"; });
        return editor;
    }
    // Presses the keys of the letters. Shift is held for a capital, and control for the key after "^".
    void press(const std::string& keys)
    {
        KeyState state;
        for (const char key : keys) {
            if (key == '^') {
                state.control = true;
                continue;
            }
            const std::map<char, int> codes { { 'l', Key::LEFT }, { 'r', Key::RIGHT }, { 'u', Key::UP },
                { 'd', Key::DOWN }, { 'h', Key::HOME }, { 'e', Key::END }, { 'x', Key::BACKSPACE },
                { 'z', Key::DELETE }, { 'n', Key::ENTER } };
            const auto code = codes.find(char(std::tolower(key)));
            // A capital after "^" that is not in the table is sent as its own code. Other letters
            // have to be in the table. So "^L" is the left key with control and shift.
            state.code = state.control && std::isupper(key) && code == codes.end() ? key : code->second;
            state.shift = std::isupper(key);
            window.pressKey(state);
            window.releaseKey(state);
            // Control holds for one key only, so it has to be given again before the next.
            state = {};
        }
    }
    void tap(double x, double y)
    {
        window.touches().press(1, { x, y });
        window.touches().release(1, { x, y });
        // The press and the release wait in a queue until they are dispatched with the time of the
        // test's clock.
        window.touches().dispatch(clock.elapsed().count());
    }
};

TEST_F(TextEditorTest, EditsAtTheCaret)
{
    field.focus();
    // A step starts from the text and caret that the one before has left. In "^lL" the caret jumps
    // to the start of "toin" and then selects the blank before it, which "-" replaces. A letter
    // and a combining accent become one character, and a line break becomes a blank in a field of
    // one line.
    const struct {
        const char* keys;
        const char* typed;
        const char* text;
    } steps[] {
        { "", "bears win", "bears win" },
        { "lll", "to ", "bears to win" },
        { "x", "", "bears towin" },
        { "z", "", "bears toin" },
        { "^lL", "-", "bears-toin" },
        { "hRR", "", "bears-toin" },
        { "", "B", "Bars-toin" },
        { "e^x", "", "" },
        { "", "e\xcc\x81", "\xc3\xa9" },
        { "x", "ab\ncd", "ab cd" },
        { "n", "", "ab cd" },
    };
    for (const auto& step : steps) {
        press(step.keys);
        if (*step.typed)
            window.type(step.typed);
        EXPECT_EQ(field.text(), step.text) << step.keys << " " << step.typed;
    }
}

TEST_F(TextEditorTest, WritesFromRightToLeft)
{
    field.setFormat({ .size = 20, .horizontalAlign = HorizontalAlign::Right, .rightToLeft = true });
    const TextBox& shown = *first<TextBox>(field);
    // Gives the caret's place on the stage, so that scrolling inside the field shows in the
    // result.
    const auto place
        = [&](std::size_t character) { return shown.toStage(Point { shown.layout().caret(character).x }).x; };
    field.focus();
    EXPECT_NEAR(place(0), 198, 1e-3);
    window.type("אבג");
    EXPECT_LT(place(3), place(0));
    // The right key moves towards the beginning here, so the digit lands before the last letter.
    press("r");
    window.type("1");
    EXPECT_EQ(field.text(), "אב1ג");
    // From the beginning, left goes forward by one letter, and with shift it selects the second,
    // which "ab" then replaces.
    press("hlL");
    window.type("ab");
    EXPECT_EQ(field.text(), "אab1ג");

    // A long text is scrolled to the caret, and shows its beginning without the focus.
    field.setText("abc 123 שלום abc 123 שלום abc 123 ");
    // The end of the text, where the caret is, must be visible, which pushes the beginning out
    // over the right edge at 200.
    EXPECT_GE(place(field.text().size()), 0);
    EXPECT_GT(place(0), 200);
    field.blur();
    EXPECT_LT(place(0), 200);
}

// Blanks at the end of a line don't count to its width.
TEST_F(TextEditorTest, ShowsTheCaretBehindABlank)
{
    const TextBox& shown = *first<TextBox>(field);
    field.focus();
    field.setText("first down at the ten yard line ");
    // Character 32 is the end of the text, behind its final blank. The field has to scroll for a
    // blank that doesn't count to the width.
    EXPECT_LE(shown.toStage(Point { shown.layout().caret(32).x }).x, 198);

    // Where lines break, the text stays where it is.
    TextEditor& area = add(50, true);
    area.focus();
    area.setText("first down at the ten             ");
    EXPECT_EQ(first<TextBox>(area)->toStage({}).x, 0);
}

TEST_F(TextEditorTest, UsesTheClipboard)
{
    field.focus();
    window.type("one two");
    press("^L");
    // The third value of the key state is control, so this cuts the selected word.
    window.pressKey({ 'X', false, true });
    EXPECT_EQ(field.text(), "one ");
    EXPECT_EQ(Clipboard::text(), "two");
    press("h");
    window.pressKey({ 'V', false, true });
    EXPECT_EQ(field.text(), "twoone ");

    // The text of a password field must not reach the clipboard, so cutting changes neither the
    // field nor the clipboard. Pasting still works, and it replaces the selection.
    field.setPassword(true);
    window.pressKey({ 'A', false, true });
    window.pressKey({ 'X', false, true });
    EXPECT_EQ(field.text(), "twoone ");
    EXPECT_EQ(Clipboard::text(), "two");

    Clipboard::setText("are\tthe");
    window.pressKey({ 'V', false, true });
    EXPECT_EQ(field.text(), "are the");
}

TEST_F(TextEditorTest, LimitsTheNumberOfCharacters)
{
    field.setMaxChars(4);
    // The limit applies to typing and not to text set by the program. While the text is over the
    // limit, typing adds nothing.
    field.setText("beyond");
    EXPECT_EQ(field.text(), "beyond");
    field.focus();
    window.type("x");
    EXPECT_EQ(field.text(), "beyond");
    field.selectAll();
    window.type("日本語チーム");
    EXPECT_EQ(field.text(), "日本語チ");
    field.selectAll();
    // The text has three characters but loses its last, so a football counts for more than one. At
    // two each, the first makes 3 and the second would make 5, over the limit of 4. It is dropped
    // whole, never split.
    window.type("a🏈🏈");
    EXPECT_EQ(field.text(), "a🏈");
}

TEST_F(TextEditorTest, ShowsWhatTheInputMethodComposes)
{
    field.focus();
    window.type("a");
    heard.clear();
    // The false marks text that is still being composed, and the number is the caret within it.
    // Such text is shown, but it is not yet part of text() and signals no change.
    window.type("にほ", false, 2);
    EXPECT_EQ(field.text(), "a");
    EXPECT_EQ(heard, "");
    window.type("日本");
    EXPECT_EQ(field.text(), "a日本");
    EXPECT_EQ(heard, "c");
}

TEST_F(TextEditorTest, KeepsWhatIsBeingComposedWhenTheFocusGoes)
{
    auto& next = add(60, true);
    field.setMaxChars(2);
    field.focus();
    window.type("곰");
    window.type("돌이", false, 1);
    // Moving the focus makes the composed text final, cut to the limit of two characters. The same
    // text that arrives afterwards must not end up in the next field.
    next.focus();
    window.type("돌이"); // the input method is late
    EXPECT_EQ(field.text(), "곰돌");
    EXPECT_EQ(next.text(), "");
    window.type("n", false, 1);
    next.blur();
    next.focus();
    press("e");
    window.type("n"); // a key was pressed, so this is new
    EXPECT_EQ(next.text(), "nn");
}

TEST_F(TextEditorTest, TypesWhatAKeyHasEndedBeforeTheKey)
{
    field.focus();
    window.type("곰");
    const auto send = [](unsigned type, const char* text, int key = 0, int mod = 0) {
        SDL_Event event {};
        event.type = type;
        if (type == SDL_KEYDOWN) {
            event.key.keysym.sym = key;
            event.key.keysym.mod = std::uint16_t(mod);
        } else
            SDL_strlcpy(type == SDL_TEXTINPUT ? event.text.text : event.edit.text, text, sizeof event.text.text);
        // Goes through SDL's queue and not directly to the window, because the order of the events
        // is what is tested.
        SDL_PushEvent(&event);
    };
    // The order in which SDL sends them.
    const auto compose = [&](const char* text, int key, int mod, const char* letter) {
        send(SDL_TEXTEDITING, text);
        // The key comes before the text that it has ended. That text must still go in first, and
        // then the key takes effect.
        send(SDL_KEYDOWN, "", key, mod);
        if (*letter)
            send(SDL_TEXTINPUT, letter);
        send(SDL_TEXTINPUT, text);
        send(SDL_TEXTEDITING, "");
        // The events of a step are queued together before the window reads them.
        window.readInput();
    };
    compose("돌", SDLK_SPACE, 0, " ");
    compose("나", SDLK_LCTRL, KMOD_LCTRL, "");
    compose("라", SDLK_LEFT, 0, "");
    // The left key came after its syllable was typed, so the caret stands before that syllable and
    // the mark goes in there.
    window.type("!");
    EXPECT_EQ(field.text(), "곰돌 나!라");
}

TEST_F(TextEditorTest, ForgetsWhatIsBeingComposedWhenItsTextIsSet)
{
    field.focus();
    window.type("돌", false, 1);
    // Setting the text drops the composition, so its late final text is ignored. One that is begun
    // afterwards counts again.
    field.setText("");
    window.type("돌"); // the input method is late
    window.type("곰", false, 1);
    window.type("곰");
    EXPECT_EQ(field.text(), "곰");

    field.setMaxChars(1);
    window.type("돌", false, 1); // finds no room
    field.setText("");
    // Ignored although there is room by now, because it belongs to the composition from before the
    // text was set.
    window.type("돌");
    EXPECT_EQ(field.text(), "");
}

TEST_F(TextEditorTest, KeepsWhatIsBeingComposedWhenAnotherWindowGetsTheFocus)
{
    field.focus();
    window.type("돌", false, 1);
    SDL_Event event {};
    event.type = SDL_WINDOWEVENT;
    event.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
    SDL_PushEvent(&event);
    // Losing the window's focus makes the composed text final. When the same text is sent again,
    // it must not appear twice.
    window.readInput();
    EXPECT_EQ(field.text(), "돌");
    window.type("돌"); // some input methods send it now
    EXPECT_EQ(field.text(), "돌");
}

TEST_F(TextEditorTest, SelectsAWordWhileTheInputMethodComposes)
{
    field.focus();
    window.type("one bear");
    window.type("にほんご", false, 4);
    // Two presses 100 ms apart make a double press. They are near the right edge and select the
    // last word, and nothing of the composition may remain once "two" is typed.
    for (const double time : { 0, 100 })
        field.pointAt({ 195, 20 }, time);
    window.type("two");
    EXPECT_EQ(field.text(), "one two");
}

TEST_F(TextEditorTest, KeepsTheKeyboardUntilAPressElsewhere)
{
    auto& other = add(60, true);
    int shortcuts = 0;
    // Counts the keys that reach the stage, which are those that no editor has used up.
    window.stage().signalKeyDown.listen(scope, [&] { ++shortcuts; });
    press("l");
    EXPECT_EQ(shortcuts, 1);
    tap(20, 20);
    EXPECT_TRUE(field.focused());
    press("lxh");
    EXPECT_EQ(shortcuts, 1);
    // Escape is passed on to the stage even while the field has the focus.
    window.pressKey({ Key::ESCAPE });
    EXPECT_EQ(shortcuts, 2);

    tap(20, 70);
    EXPECT_TRUE(other.focused());
    EXPECT_EQ(heard, "fbf");
    tap(290, 190);
    EXPECT_EQ(heard, "fbfb");
    window.type("nothing");
    EXPECT_EQ(field.text() + other.text(), "");

    auto& page = window.stage().add<Group>();
    page.addChild(&other);
    other.focus();
    // An editor that can no longer be seen loses the focus at the next input, and the text goes
    // nowhere.
    page.setVisible(false);
    window.type("unseen");
    EXPECT_EQ(heard, "fbfbfb");
    other.focus();
    // Without any input, the loop takes the focus from the hidden editor.
    loop.advance(1s);
    EXPECT_EQ(heard, "fbfbfbfb");
    EXPECT_EQ(other.text(), "");
    page.setVisible(true);

    other.focus();
    other.dispose();
    EXPECT_EQ(heard, "fbfbfbfbfb");
}

TEST_F(TextEditorTest, SelectsByTouch)
{
    field.setText("first down");
    tap(199, 20);
    EXPECT_EQ(heard, "f");
    // Enough time that the next press is not the second half of a double press.
    loop.advance(1s);
    window.touches().press(1, { 199, 20 });
    // Dragging past the left edge selects back to the beginning, so the "x" replaces the whole
    // text.
    window.touches().move(1, { -50, 20 });
    window.touches().release(1, { -50, 20 });
    window.touches().dispatch(clock.elapsed().count());
    window.type("x");
    EXPECT_EQ(field.text(), "x");

    field.setText("first down");
    tap(10, 20);
    // No time has passed since the first tap, so this selects "first".
    tap(10, 20);
    window.type("Touch");
    EXPECT_EQ(field.text(), "Touch down");
}

TEST_F(TextEditorTest, SelectsTheWordUnderADoublePress)
{
    field.setText("Bay City Bears");
    const auto& shown = *first<TextBox>(field);
    const auto place = [&](std::size_t character) {
        const Rectangle caret = shown.layout().caret(character);
        // One pixel to the right of the caret and five below its top lies inside the character.
        return shown.toStage(Point { caret.x + 1, caret.y + 5 } + shown.textOrigin());
    };
    // Characters 4 and 7 are the first and the last letter of "City", so the word must be found
    // from both of its ends.
    for (const auto& [character, left] : { std::pair(4, "Bay  Bears"), std::pair(7, "Bay  Bears"),
             std::pair(0, " City Bears"), std::pair(10, "Bay City ") }) {
        loop.advance(1s);
        const Point at = place(std::size_t(character));
        tap(at.x, at.y);
        // The second press may miss the first by a pixel and still counts.
        tap(at.x + 1, at.y - 1);
        press("x");
        EXPECT_EQ(field.text(), left) << character;
        // Undoing restores the text for the next round.
        window.pressKey({ .code = 'Z', .control = true });
        EXPECT_EQ(field.text(), "Bay City Bears");
    }
}

TEST_F(TextEditorTest, AHandThatTremblesSelectsNothing)
{
    field.signalFocus.listen(scope, [this] { field.selectAll(); });
    field.setText("Bears");
    const auto tremble = [this] {
        loop.advance(1s);
        window.touches().press(1, { 20, 20 });
        // The finger strays at most 3 pixels from where it was pressed, which must not count as
        // dragging.
        for (const double x : { 21, 23, 22, 19 })
            window.touches().move(1, { x, 21 });
        window.touches().release(1, { 19, 21 });
        window.touches().dispatch(clock.elapsed().count());
    };
    // This press brings the focus, and the listener selects the whole text. The trembling must not
    // undo that, so "Foxes" replaces it.
    tremble();
    window.type("Foxes");
    EXPECT_EQ(field.text(), "Foxes");
    // The field already has the focus, so this press just places the caret, and backspace takes
    // one letter.
    tremble();
    press("x");
    EXPECT_EQ(field.text().size(), 4);
}

TEST_F(TextEditorTest, UndoesAndRedoesChanges)
{
    field.focus();
    for (const char letter : std::string("bay city"))
        window.type(std::string(1, letter));
    press("^x");
    window.type("town");
    const auto key = [this](int code, bool shift = false) { window.pressKey({ code, shift, true }); };
    // The expected text after each undo: "town" goes, the deleted word returns, then the typed
    // words go one by one although their letters came singly. With nothing left to undo, the text
    // stays empty.
    for (const char* const text : { "bay ", "bay city", "bay ", "", "" }) {
        key('Z');
        EXPECT_EQ(field.text(), text);
    }
    // Control with shift and Z redoes, just as control and Y does.
    key('Z', true);
    key('Y');
    EXPECT_EQ(field.text(), "bay city");
    window.type("!");
    // Typing has discarded what could be redone, so this changes nothing.
    key('Y');
    EXPECT_EQ(field.text(), "bay city!");
    // Text set by the program clears the history, so undoing cannot go back beyond it.
    field.setText("set by the game");
    key('Z');
    EXPECT_EQ(field.text(), "set by the game");
    window.type("!");
    key('Z');
    EXPECT_EQ(field.text(), "set by the game");
}

TEST_F(TextEditorTest, MovesThroughLines)
{
    auto& area = add(60, true);
    area.focus();
    window.type("first\nsecond");
    // The caret was at the end of "second", and the line above is shorter, so it stops at the end
    // of "first".
    press("u");
    window.type("!");
    EXPECT_EQ(area.text(), "first!\nsecond");
    press("hn");
    EXPECT_EQ(area.text(), "\nfirst!\nsecond");
    // Down and home lead to the start of "second". Left with shift selects the line break before
    // it, and the blank joins the two lines.
    press("dhL");
    window.type(" ");
    EXPECT_EQ(area.text(), "\nfirst! second");

    // A line that is too long is broken.
    area.setText("one two three four five six seven eight nine ten");
    // Home goes to the start of the line as it is shown, here the last one, which is well inside
    // the text. With control it goes to the very beginning.
    press("h");
    window.type("!");
    EXPECT_GT(area.text().find('!'), 20);
    press("^h");
    window.type("?");
    EXPECT_EQ(area.text()[0], '?');
}
