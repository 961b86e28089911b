#pragma once

#include "runtime/display/TextEditor.h"
#include "ui/Container.h"
#include "ui/Text.h"
#include "ui/TouchListener.h"

namespace ui {

// A text that can be changed once it is tapped, with a hint in its place while it is empty.
class InputTextField : public Container {
public:
    explicit InputTextField(const TextSettings& settings, bool multiline = false);

    // These two come for every call of focus() and blur(), too.
    Signal<> signalFocus;
    Signal<> signalBlur;
    // The user changed the text.
    Signal<> signalChange;
    Signal<KeyEvent&> signalKeyUp;

    std::string text() const { return _editor->text(); }
    void setText(const std::string& text);
    const std::string& placeHolder() const { return _placeHolder->text(); }
    void setPlaceHolder(std::string text) { _placeHolder->setText(std::move(text)); }
    // That can be typed; 0 for any number.
    int maxChars() const { return _editor->maxChars(); }
    void setMaxChars(int count) { _editor->setMaxChars(count); }
    void setPassword(bool hidden) { _editor->setPassword(hidden); }
    void setSelectionColor(Color color) { _editor->selectionColor = color; }

    double lineHeight() const { return _placeHolder->layout().lines()[0].height; }

    void focus();
    void blur();
    bool hasFocus() const { return _editor->focused(); }
    void selectAll() { _editor->selectAll(); }
    // A tap anywhere on the box that it is in gives it the focus.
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
