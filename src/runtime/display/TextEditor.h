#pragma once

#include "runtime/display/Quad.h"
#include "runtime/display/TextBox.h"

namespace runtime {

class KeyEvent;
class TypeEvent;

// A text field with a caret, a selection, the clipboard and the system's input method.
class TextEditor : public Group {
public:
    explicit TextEditor(double width, double height, TextFormat format = {}, bool multiline = false);

    std::string text() const;
    // Puts the caret at the end and dispatches no signal.
    void setText(const std::string& text);
    void setFormat(TextFormat format);
    // These change the size of the field, not its scale.
    void setWidth(double width) override;
    void setHeight(double height) override;

    // Shows a dot for each character and gives nothing to the clipboard.
    void setPassword(bool hidden);
    // The colour behind the selected text, from the next selection on.
    Color selectionColor = 0x5a9ee6;
    // The user can't make the text longer than so many characters; 0 sets no limit. An emoji counts as two, as servers
    // count it. setText() ignores this.
    int maxChars() const { return _maxChars; }
    void setMaxChars(int count) { _maxChars = count; }

    // Only one editor at a time has the focus and gets the keys. It loses the focus when it is hidden, or by a press
    // outside the editor, or outside its box if it has one.
    void focus(); // does nothing while the editor isn't on a stage
    void blur();
    // Sets the object that frames the editor. A press on it does not take the focus away.
    void setBox(WeakRef<DisplayObject> box) { _box = std::move(box); }
    // Works like a press at this place on the stage: takes the focus and puts the caret there, or selects a word if a
    // press at the same place came just before. The timestamp is in milliseconds.
    void pointAt(Point place, double timestamp);
    bool focused() const { return _focused; }

    // Selects the text between two positions, which count characters.
    void select(std::size_t from, std::size_t to);
    void selectAll() { select(0, _text.size()); }

    Signal<> signalFocus;
    Signal<> signalBlur;
    // The user changed the text.
    Signal<> signalChange;
    // The input method began or ended to compose a character from several keys. Not sent if blur() or setText() ends
    // that.
    Signal<> signalCompose;
    bool composing() const { return !_composed.empty(); }
    // A key was released while the editor had the focus.
    Signal<KeyEvent&> signalKeyUp;

    DisplayObject* hitTest(Point point) override { return DisplayObject::hitTest(point); }
    Rectangle boundsThrough(const Matrix& matrix) const override { return matrix.around({ 0, 0, _width, _height }); }

protected:
    void construct() override;
    void onDispose() override;

private:
    struct Version {
        std::u32string text;
        std::size_t caret;
    };

    bool staysShown(); // false if the editor is hidden, which also takes its focus
    void touch(const TouchEvent& event);
    void press(KeyEvent& event);
    void type(TypeEvent& event);
    void compose(std::u32string text, int caret);
    bool edit(const KeyEvent& key);
    bool useClipboard(const KeyEvent& key);
    // Stores the present text for undoing, before it changes. Letters that are typed in one go are undone together.
    void remember(bool types = false);
    void restore(std::vector<Version>& from, std::vector<Version>& to);
    bool useHistory(const KeyEvent& key);
    void move(std::size_t to, bool selects);
    void moveLine(int lines, bool selects);
    void erase(std::size_t from, std::size_t to);
    void replaceSelection(std::u32string text, bool types = false);
    std::u32string allowed(std::u32string text) const; // the part that may replace the selection
    bool isNear(Point place) const; // whether it is close to the last press
    std::size_t characterAt(Point place) const; // at a place on the stage
    std::size_t wordEdge(std::size_t from, int direction) const;
    void selectWord(std::size_t at);
    std::size_t start() const { return std::min(_anchor, _caret); }
    std::size_t end() const { return std::max(_anchor, _caret); }

    void update();
    void showSelection();
    void scroll(const Rectangle& caret);
    void blink();

    TextFormat _format;
    double _width;
    double _height;
    bool _multiline;
    bool _password = false;
    bool _focused = false;
    int _maxChars = 0;
    std::u32string _text;
    std::u32string _composed; // being composed by the input method, and not yet part of the text
    std::size_t _composedCaret = 0;
    std::size_t _anchor = 0; // where the selection began
    std::size_t _caret = 0;
    double _lastPress = -1e9;
    Point _pressed; // the place of the last press, on the stage
    bool _selects = false; // the finger that is down has moved
    std::vector<Version> _past;
    std::vector<Version> _future; // undone versions
    bool _types = false; // the last change typed letters, and the next ones are undone with them
    WeakRef<DisplayObject> _box;

    Group* _content = nullptr;
    Group* _marks = nullptr;
    TextBox* _shown = nullptr;
    Quad* _bar = nullptr;
    Scope _typing;
    Handle _blinking;
};

}
