#pragma once

#include "ui/InputSettings.h"
#include "ui/InputTextField.h"

namespace ui {

class Button;

// A text field for a single line, with a background and a button that clears it.
class Input : public BackedContainer {
public:
    explicit Input(const InputSettings& settings_)
        : Input(settings_, false)
    {
    }

    // Of the settings, only the paddings, the gap and cancelCentered can be changed later. They take effect with the
    // next resize.
    InputSettings settings;
    InputTextField& inputText;

    Signal<>& signalFocus = inputText.signalFocus;
    Signal<>& signalBlur = inputText.signalBlur;
    Signal<>& signalChange = inputText.signalChange;
    Signal<KeyEvent&>& signalKeyUp = inputText.signalKeyUp;
    Signal<> signalClear; // sent after signalChange when clear() has emptied the text

    std::string text() const { return inputText.text(); }
    // Sets the text without sending signalChange.
    void setText(const std::string& text);
    const std::string& placeHolder() const { return inputText.placeHolder(); }
    void setPlaceHolder(std::string text) { inputText.setPlaceHolder(std::move(text)); }
    int maxChars() const { return inputText.maxChars(); }
    void setMaxChars(int count) { inputText.setMaxChars(count); } // 0 for no limit
    void setPassword(bool hidden) { inputText.setPassword(hidden); }

    void focus() { inputText.focus(); }
    void blur() { inputText.blur(); }
    // Clears the text and gives the field the focus.
    void clear();

    // Adds the button that clears the text, visible while there is a text. Themes call this once, before the first
    // resize.
    void addCancel(Ref<Button> button);

    void setW(double w) override;
    void setH(double h) override;

protected:
    Input(const InputSettings& settings_, bool multiline);
    void construct() override;

    // Returns a plain red square for addCancel().
    static Ref<Button> createCancelButton(double size);

private:
    void updateCancel();

    Ref<Button> _cancel;
};

// A text field for several lines.
class TextArea : public Input {
public:
    explicit TextArea(const InputSettings& settings_)
        : Input(settings_, true)
    {
    }

    void setH(double h) override;
};

}
