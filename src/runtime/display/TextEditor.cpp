/*
 * Edits one string of characters by keys, touches and the input method, with the selection between
 * _anchor and _caret. Insertions and deletions go through replaceSelection() and erase(), which
 * store the former version for undo, set the caret by select() and dispatch signalChange last.
 * Text that is still being composed stays apart in _composed and is merely shown at the caret.
 * update() rebuilds the whole view from this state. One editor at a time has the focus; its
 * listeners on the stage and its blinking belong to _typing, which blur() ends.
 */
#include "runtime/display/TextEditor.h"

#include "runtime/Loop.h"
#include "runtime/Text.h"
#include "runtime/display/Clipboard.h"
#include "runtime/display/Keyboard.h"
#include "runtime/display/Stage.h"
#include "runtime/display/Touch.h"
#include "runtime/display/Window.h"
#include "runtime/text/Characters.h"

namespace runtime {

constexpr char32_t DOT = 0x2022;
constexpr double CARET = 2;
// Visible beneath dark and light letters.
constexpr double SELECTION_ALPHA = 0.5;
constexpr Millis BLINK = 530ms;
constexpr double DOUBLE_PRESS = 400; // milliseconds
// A press that moves no further than this, in pixels, is meant for one place.
constexpr double TREMBLES = 4;
constexpr std::size_t VERSIONS = 100;
// Higher than any shortcut, so that the field gets the keys first.
constexpr int PRIORITY = 10;

// The editor that has the focus.
static TextEditor* s_focused = nullptr;

TextEditor::TextEditor(double width, double height, TextFormat format, bool multiline)
    : _format(std::move(format))
    , _width(width)
    , _height(height)
    , _multiline(multiline)
{
    // The size is a placeholder until update() sets it. The mask stays in place while _content
    // moves behind it to scroll.
    const auto frame = make<Quad>(1, 1);
    setMask(frame);
    _content = &add<Group>();
    // Added before the text, so that the selection lies beneath the letters.
    _marks = &_content->add<Group>();
    _shown = &_content->add<TextBox>(width, height, "", _format);
    _shown->setWraps(multiline);
    _bar = &_content->add<Quad>(CARET, 1);
    _bar->setVisible(false);
}

void TextEditor::construct()
{
    signalTouch.listen(life(), [this](const TouchEvent& event) { touch(event); });
    signalWheel.listen(life(), [this](const WheelEvent& event) {
        // A text 300 high in a field of 100 hides 200, so the content's y goes from -200 to 0.
        const double hidden = std::max(_shown->height() - _height, 0.0);
        _content->setY(std::clamp(_content->y() + event.delta * _shown->format().size, -hidden, 0.0));
    });
    signalRemovedFromStage.listen(life(), [this] { blur(); });
    update();
}

void TextEditor::onDispose()
{
    // blur() may still insert composed text and redraw the children, so it comes before the
    // disposal of the group.
    blur();
    Group::onDispose();
}

std::string TextEditor::text() const { return toUtf8(_text); }

void TextEditor::setText(const std::string& text)
{
    // The text is taken without the filter and limit of allowed(), and signalChange isn't
    // dispatched. The history goes too, so undo can't bring back the text before this call.
    _text = toCharacters(text);
    _past.clear();
    _future.clear();
    _types = false;
    // The input method must not go on with what it composes.
    if (Stage* const stage = this->stage(); _focused && stage && stage->window())
        stage->window()->startTyping(getBounds(*stage));
    _composed.clear();
    _anchor = _caret = _text.size();
    update();
}

void TextEditor::setFormat(TextFormat format)
{
    _format = std::move(format);
    update();
}

void TextEditor::setWidth(double width)
{
    _width = width;
    update();
}

void TextEditor::setHeight(double height)
{
    _height = height;
    update();
}

void TextEditor::setPassword(bool hidden)
{
    _password = hidden;
    update();
}

void TextEditor::focus()
{
    Stage* const stage = this->stage();
    if (_focused || !stage)
        return;
    // The other editor's blur() clears s_focused, so it must run before this one is entered there.
    if (s_focused)
        s_focused->blur();
    s_focused = this;
    _focused = true;
    // A selection made before the focus is kept; a mere caret goes to the end.
    if (_anchor == _caret)
        _anchor = _caret = _text.size();
    // Each event first checks that the editor is still visible. If it isn't, the editor gives up
    // the focus and leaves the event to others.
    const auto whileShown = [this](const auto& handle) {
        return [this, handle](auto& event) {
            if (staysShown())
                handle(event);
        };
    };
    stage->signalKeyDown.listen(_typing, whileShown([this](KeyEvent& event) { press(event); }), PRIORITY);
    stage->signalKeyUp.listen(_typing, whileShown([this](KeyEvent& event) { signalKeyUp.dispatch(event); }), PRIORITY);
    stage->signalTyped.listen(_typing, whileShown([this](TypeEvent& event) { type(event); }));
    if (Window* const window = stage->window()) {
        // A press outside takes the focus away. If _box still exists, presses anywhere in it count
        // as inside.
        const auto leave = [this](const DisplayObject& pressed) {
            const auto box = _box.lock();
            if (!pressed.isIn(box ? *box : *this))
                blur();
        };
        window->stage().signalPressed.listen(_typing, leave);
        window->overlay().signalPressed.listen(_typing, leave);
        window->startTyping(getBounds(*stage));
    }
    update();
    signalFocus.dispatch();
}

void TextEditor::blur()
{
    if (!_focused)
        return;
    s_focused = nullptr;
    // Cleared before anything is dispatched, so that a listener that calls blur() again returns at
    // once.
    _focused = false;
    _typing.end();
    if (Stage* const stage = this->stage(); stage && stage->window())
        stage->window()->stopTyping();
    // Without a selection, the composed text below is inserted at the caret and replaces nothing.
    _anchor = _caret;
    // A listener may dispose this editor.
    const Ref<TextEditor> self(this);
    // Keeps what was being composed as ordinary text. _composed is emptied first, or update()
    // would show it twice. Even with nothing to insert, this calls update(), which hides the caret
    // and scrolls back to the beginning.
    replaceSelection(std::exchange(_composed, {}));
    signalBlur.dispatch();
}

// Returns whether the editor is visible, and takes its focus if not: hiding a page dispatches no signal.
bool TextEditor::staysShown()
{
    const auto hidden = [](const auto& object) { return !object->visible(); };
    if (std::ranges::none_of(path(), hidden))
        return true;
    blur();
    return false;
}

void TextEditor::select(std::size_t from, std::size_t to)
{
    // Both ends stay within the text, which update() relies on when it inserts at the caret. The
    // anchor may lie behind the caret.
    _anchor = std::min(from, _text.size());
    _caret = std::min(to, _text.size());
    // Any move of the caret ends a run of typing, so the next letter gets a version of its own in
    // the history.
    _types = false;
    update();
}

void TextEditor::touch(const TouchEvent& event)
{
    const auto touches = event.touchesOn(*this);
    if (touches.empty())
        return;
    const Touch& touch = *touches[0];
    if (touch.phase == Touch::Phase::Began)
        return pointAt(touch.place, event.timestamp);
    // Once the finger has left the place, it goes on selecting until the next press, even if it
    // comes back.
    _selects |= !isNear(touch.place);
    if (touch.phase == Touch::Phase::Moved && _selects)
        select(_anchor, characterAt(touch.place));
}

void TextEditor::pointAt(Point place, double timestamp)
{
    // Must come before _pressed changes, as isNear() compares with the former press. Presses at
    // 1000 and 1300 ms in one place are 300 ms apart and select a word.
    const bool again = timestamp - std::exchange(_lastPress, timestamp) < DOUBLE_PRESS && isNear(place);
    const bool wasFocused = _focused;
    _pressed = place;
    _selects = false;
    const Ref<TextEditor> self(this);
    if (composing())
        blur(); // leaves what is composed where it is
    focus();
    // A focus listener may have selected text, which must stay selected, or disposed this editor.
    if (!_focused || (!wasFocused && _anchor != _caret))
        return;
    const std::size_t at = characterAt(place);
    if (again)
        selectWord(at);
    else
        select(at, at);
}

bool TextEditor::isNear(Point place) const
{
    return std::hypot(place.x - _pressed.x, place.y - _pressed.y) <= TREMBLES;
}

std::size_t TextEditor::characterAt(Point place) const
{
    // The layout counts from the origin of the text, not from the corner of its box.
    const std::size_t at = _shown->layout().characterAt(_shown->fromStage(place) - _shown->textOrigin());
    return std::min(at, _text.size()); // what is being composed shows, but isn't part of the text yet
}

void TextEditor::press(KeyEvent& event)
{
    // The letter itself arrives later as a TypeEvent, but its key is stopped here so that no
    // shortcut of a lower priority reacts to it. 'A', with code 65, is stopped; Escape and F1 go
    // on to other listeners.
    const bool character = event.code >= ' ' && event.code < Key::F1 && !event.control && !event.alt;
    if (edit(event) || character)
        event.stopAtOnce();
}

// Returns whether the field has used the key.
bool TextEditor::edit(const KeyEvent& key)
{
    if (key.alt)
        return false;
    if (key.control && (useClipboard(key) || useHistory(key)))
        return true;
    const TextLayout& layout = _shown->layout();
    const TextLayout::Line& line = layout.lineOf(_caret);
    // With Control, the arrows, Backspace and Delete work on words instead of single steps.
    const std::size_t before = key.control ? wordEdge(_caret, -1) : layout.caretBefore(_caret);
    const std::size_t behind = key.control ? wordEdge(_caret, 1) : layout.caretBehind(_caret);
    const bool selected = _anchor != _caret;
    switch (key.code) {
    case Key::LEFT:
    case Key::RIGHT:
        // In right-to-left text, the left arrow goes forward. Without Shift, an arrow only drops a
        // selection: from 3 to 7, going back puts the caret at 3 and going forward at 7.
        if (key.code == (_format.rightToLeft ? Key::RIGHT : Key::LEFT))
            move(selected && !key.shift ? start() : before, key.shift);
        else
            move(selected && !key.shift ? end() : behind, key.shift);
        return true;
    case Key::HOME:
        move(key.control ? 0 : line.from, key.shift);
        return true;
    case Key::END:
        // Where a line is broken, the position behind its last character belongs to the next line.
        if (key.control)
            move(_text.size(), key.shift);
        else
            move(line.to < _text.size() && _text[line.to] != '\n' ? layout.caretBefore(line.to) : line.to, key.shift);
        return true;
    case Key::UP:
    case Key::DOWN:
        moveLine(key.code == Key::UP ? -1 : 1, key.shift);
        return true;
    case Key::BACKSPACE:
        selected ? erase(start(), end()) : erase(before, _caret);
        return true;
    case Key::DELETE:
        selected ? erase(start(), end()) : erase(_caret, behind);
        return true;
    case Key::ENTER:
        if (_multiline)
            replaceSelection(U"\n");
        // In a field of one line, Enter goes on to other listeners, such as one that submits a
        // form.
        return _multiline;
    }
    return false;
}

bool TextEditor::useClipboard(const KeyEvent& key)
{
    if (key.code == 'A')
        selectAll();
    else if (key.code == 'V')
        replaceSelection(toCharacters(Clipboard::text()));
    else if (key.code != 'C' && key.code != 'X')
        return false;
    // A password or an empty selection leaves the clipboard as it was, but the key still counts as
    // used.
    if ((key.code != 'C' && key.code != 'X') || _password || _anchor == _caret)
        return true;
    Clipboard::setText(toUtf8(std::u32string_view(_text).substr(start(), end() - start())));
    if (key.code == 'X')
        erase(start(), end());
    return true;
}

void TextEditor::remember(bool types)
{
    // Letters typed in a row share the version stored before the first. After "ab cd", undo gives
    // "ab " and then an empty text, because the blank ends the first run.
    if (types && _types)
        return;
    if (_past.size() == VERSIONS)
        _past.erase(_past.begin());
    _past.push_back({ _text, _caret });
    // A new edit leaves nothing to redo. A run of typing can skip this, since restore() ends the
    // run by select().
    _future.clear();
}

void TextEditor::restore(std::vector<Version>& from, std::vector<Version>& to)
{
    if (from.empty())
        return;
    // Undo and redo are the same step with the stacks exchanged: the present version goes onto
    // one, and the last of the other takes its place.
    to.push_back({ _text, _caret });
    _text = std::move(from.back().text);
    const std::size_t caret = from.back().caret;
    from.pop_back();
    // Comes after the change of _text, because select() limits the caret to its size.
    select(caret, caret);
    signalChange.dispatch();
}

bool TextEditor::useHistory(const KeyEvent& key)
{
    if (key.code == 'Y' || (key.code == 'Z' && key.shift))
        restore(_future, _past);
    else if (key.code == 'Z')
        restore(_past, _future);
    else
        return false;
    return true;
}

void TextEditor::move(std::size_t to, bool selects) { select(selects ? _anchor : to, to); }

void TextEditor::moveLine(int lines, bool selects)
{
    const Rectangle caret = _shown->layout().caret(_caret);
    // Aims at the middle of the neighbouring line. For a caret at y 40 with a height of 20, up
    // gives 30 and down gives 70. Above the first line it goes to the start of the text, below the
    // last to the end.
    const Point there { caret.x, caret.y + caret.height * (lines + 0.5) };
    if (there.y < 0)
        move(0, selects);
    else if (there.y > _shown->layout().height())
        move(_text.size(), selects);
    else
        move(_shown->layout().characterAt(there), selects);
}

void TextEditor::erase(std::size_t from, std::size_t to)
{
    // Nothing to erase means no new version and no signal.
    if (from == to)
        return;
    remember();
    _text.erase(from, to - from);
    select(from, from);
    signalChange.dispatch();
}

void TextEditor::type(TypeEvent& event)
{
    // A listener may dispose this editor.
    const Ref<TextEditor> self(this);
    event.stopAtOnce();
    // A finished text first clears the composed one and is then inserted as typing. An unfinished
    // one is filtered here too, so that the field shows only what it would accept.
    compose(event.finished ? std::u32string() : allowed(toCharacters(event.text)), event.caret);
    if (event.finished && !disposed())
        replaceSelection(toCharacters(event.text), true);
}

void TextEditor::compose(std::u32string text, int caret)
{
    if (!text.empty())
        erase(start(), end());
    if (disposed())
        return;
    _composedCaret = std::min(std::size_t(std::max(caret, 0)), text.size());
    const bool composed = composing();
    _composed = std::move(text);
    update();
    // Dispatched only when composing begins or ends, not for each change in between.
    if (composed != composing())
        signalCompose.dispatch();
}

// Returns the part of a text that may replace the selection.
std::u32string TextEditor::allowed(std::u32string text) const
{
    // Tabs must become blanks before the next line, which would remove them with the other control
    // characters.
    std::ranges::replace(text, U'\t', U' ');
    std::erase_if(text, [](char32_t character) { return character < ' ' && character != '\n'; });
    if (!_multiline)
        std::ranges::replace(text, U'\n', U' ');
    if (_maxChars > 0) {
        const auto most = std::size_t(_maxChars);
        // Only the text outside the selection counts, as the rest is replaced. With a limit of 10
        // and 8 kept, 2 are left. setText() may have exceeded the limit; std::min then leaves 0
        // instead of an unsigned number that wraps around.
        const auto kept = length16(toUtf8(_text.substr(0, start()) + _text.substr(end())));
        text = toCharacters(slice16(toUtf8(text), 0, most - std::min(kept, most)));
    }
    return text;
}

void TextEditor::replaceSelection(std::u32string text, bool types)
{
    text = allowed(std::move(text));
    // Text of which nothing is allowed leaves the selection and the history as they are.
    if (text.empty())
        return update();
    remember(types);
    // An accent may join the letter before it.
    const auto head = toCharacters(toUtf8(_text.substr(0, start()) + text));
    _text = head + _text.substr(end());
    // Uses the size of the joined text, which can be shorter than the sum of its pieces.
    select(head.size(), head.size());
    // Must follow select(), which resets it.
    _types = types && !isBlank(text.back());
    signalChange.dispatch();
}

std::size_t TextEditor::wordEdge(std::size_t from, int direction) const
{
    // Checked before each look at a character, so that the index stays within the text.
    const auto next = [&](std::size_t at) { return direction > 0 ? at < _text.size() : at > 0; };
    const auto blank = [&](std::size_t at) { return isBlank(_text[direction > 0 ? at : at - 1]); };
    // Skips blanks and then the word. In "one two", going back from 7 gives 4, and from 4 gives 0.
    // A direction of -1 wraps around as an unsigned number, and adding it subtracts 1.
    while (next(from) && blank(from))
        from += std::size_t(direction);
    while (next(from) && !blank(from))
        from += std::size_t(direction);
    return from;
}

void TextEditor::selectWord(std::size_t at)
{
    // Grows both ways up to the next blank: in "one two", 5 selects 4 to 7. Between two blanks,
    // the selection stays empty.
    std::size_t from = at, to = at;
    while (from > 0 && !isBlank(_text[from - 1]))
        --from;
    while (to < _text.size() && !isBlank(_text[to]))
        ++to;
    select(from, to);
}

void TextEditor::update()
{
    mask()->setSize(_width, _height);
    std::u32string shown = _text;
    shown.insert(_caret, _composed);
    // One dot for each character keeps positions in the layout equal to those in the text.
    if (_password)
        std::ranges::fill(shown, DOT);
    TextFormat format = _format;
    format.bold |= _password; // for larger dots
    _shown->setFormat(std::move(format));
    _shown->setText(toUtf8(shown));
    const double room = std::max(_width - CARET, 0.0);
    // The text is first laid out in the size of the field, less the room for the caret. Then the
    // box grows to what the layout needs, and scroll() moves the part that sticks out.
    _shown->setSize(room, _height);
    _shown->setWidth(std::max(room, _shown->layout().width()));
    _shown->setHeight(std::max(_height, _shown->layout().height()));
    showSelection();

    const Point origin = _shown->textOrigin();
    // While composing, the caret stands inside the composed text, which begins at _caret.
    Rectangle caret = _shown->layout().caret(_caret + (_composed.empty() ? 0 : _composedCaret));
    caret.x += origin.x;
    caret.y += origin.y;
    // Blanks hang over the edge of broken lines, and the caret waits there, so that the text doesn't move sideways.
    if (_multiline)
        caret.x = std::clamp(caret.x, 0.0, room);
    _bar->setPosition(caret.x, caret.y);
    _bar->setHeight(caret.height);
    _bar->setColor(_shown->color());
    _bar->setVisible(_focused);
    // Starts with the caret visible, so it can be seen right after each edit or move.
    if (_focused)
        blink();
    scroll(caret);
}

// Marks the selection in each run of letters, or underlines the text that is being composed.
void TextEditor::showSelection()
{
    _marks->removeChildren(0, -1, true);
    const bool composes = !_composed.empty();
    // Composed text takes the place of the selection here: it gets a line beneath it instead of an
    // area.
    const std::size_t from = composes ? _caret : start(), to = composes ? _caret + _composed.size() : end();
    if (!_focused || from == to)
        return;
    const TextLayout& layout = _shown->layout();
    const Point origin = _shown->textOrigin();
    for (const TextLayout::Line& line : layout.lines()) {
        Rectangle area;
        std::uint32_t run = ~0u;
        const auto mark = [&] {
            if (area.width <= 0)
                return;
            Quad& quad = _marks->add<Quad>(
                area.width, composes ? CARET : area.height, composes ? _shown->color() : selectionColor);
            quad.setPosition(origin.x + area.x, origin.y + (composes ? area.bottom() - CARET : area.y));
            quad.setAlpha(composes ? 1 : SELECTION_ALPHA);
        };
        for (const TextLayout::Glyph& glyph : layout.glyphs(line)) {
            if (glyph.character < from || glyph.character >= to)
                continue;
            const Rectangle letter { line.left + glyph.place, line.top, glyph.advance, line.height };
            // Letters of the same run widen one area. A new run first draws the area so far, which
            // is empty before the first letter, and the call after the loop draws the last one.
            if (std::exchange(run, glyph.run) == glyph.run) {
                area = area.joinedWith(letter);
                continue;
            }
            mark();
            area = letter;
        }
        mark();
    }
}

void TextEditor::scroll(const Rectangle& caret)
{
    // Moves the offset only as far as the caret needs, then leaves no gap beyond the text's ends.
    // With a room of 100, a text of 300 and a caret from 250 to 252, an offset of 0 becomes -152,
    // which puts the caret at the right edge.
    const auto keepVisible = [](double offset, double from, double to, double room, double whole) {
        offset = std::clamp(offset, -from, std::max(-from, room - to));
        // The caret may stand behind blanks, which hang over the edge of the text.
        return std::clamp(offset, std::min(room - std::max(whole, to), 0.0), std::max(-from, 0.0));
    };
    if (!_focused) {
        // Shows the beginning of the text.
        const double hidden = std::max(_shown->boxWidth() + CARET - _width, 0.0);
        // Right-to-left text begins at the right: a box of 150 in a field of 100 is moved by 150 +
        // 2 - 100 = 52 to the left.
        _content->setPosition(_format.rightToLeft ? -hidden : 0, 0);
        return;
    }
    _content->setX(keepVisible(_content->x(), caret.x, caret.x + CARET, _width, _shown->boxWidth() + CARET));
    _content->setY(keepVisible(_content->y(), caret.y, caret.bottom(), _height, _shown->boxHeight()));
}

void TextEditor::blink()
{
    // Each call orders only the next change, and the timer ends with _typing. Without a running
    // loop, the caret just stays visible.
    if (Loop* const loop = Loop::running())
        _blinking = loop->after(_typing, BLINK, [this] {
            // Notices a hidden page even when no key is pressed.
            if (!staysShown())
                return;
            _bar->setVisible(!_bar->visible());
            blink();
        });
}

}
