#pragma once

#include "runtime/display/TextEditor.h"
#include "ui/Container.h"
#include "ui/Text.h"
#include "ui/TouchListener.h"

namespace ui {

// A text that can be edited after a tap, with a hint while the text is empty.
class InputTextField : public Container {
public:
    explicit InputTextField(const TextSettings& settings, bool multiline = false);

    // Also sent when focus() or blur() change nothing.
    Signal<> signalFocus;
    Signal<> signalBlur;
    // Sent when the user changes the text.
    Signal<> signalChange;
    Signal<KeyEvent&> signalKeyUp;

    std::string text() const { return _editor->text(); }
    void setText(const std::string& text);
    const std::string& placeHolder() const { return _placeHolder->text(); }
    void setPlaceHolder(std::string text) { _placeHolder->setText(std::move(text)); }
    // The largest number of characters that can be typed; 0 for any number.
    int maxChars() const { return _editor->maxChars(); }
    void setMaxChars(int count) { _editor->setMaxChars(count); }
    void setPassword(bool hidden) { _editor->setPassword(hidden); }
    void setSelectionColor(Color color) { _editor->selectionColor = color; }

    double lineHeight() const { return _placeHolder->layout().lines()[0].height; }

    void focus();
    void blur();
    bool hasFocus() const { return _editor->focused(); }
    void selectAll() { _editor->selectAll(); }
    // Gives the text the focus after a tap anywhere in the box around it.
    void listenOn(DisplayObject& box);

    void setW(double w) override;
    void setH(double h) override;
    DisplayObject* hitTest(Point point) override;

protected:
    void construct() override;

private:
    void update() { _placeHolder->setVisible(text().empty() && !_editor->composing()); }
    void tapped();

    Text* _placeHolder;
    TextEditor* _editor;
    Ref<TouchListener> _touch;
};

}
