#pragma once

#include "ui/InputSettings.h"
#include "ui/InputTextField.h"

namespace ui {

class Button;

// A box to type a line into.
class Input : public BackedContainer {
public:
    explicit Input(const InputSettings& settings_)
        : Input(settings_, false)
    {
    }

    // These count from the next size on.
    InputSettings settings;
    InputTextField& inputText;

    Signal<>& signalFocus = inputText.signalFocus;
    Signal<>& signalBlur = inputText.signalBlur;
    Signal<>& signalChange = inputText.signalChange;
    Signal<KeyEvent&>& signalKeyUp = inputText.signalKeyUp;
    Signal<> signalClear;

    std::string text() const { return inputText.text(); }
    // Tells nobody.
    void setText(const std::string& text);
    const std::string& placeHolder() const { return inputText.placeHolder(); }
    void setPlaceHolder(std::string text) { inputText.setPlaceHolder(std::move(text)); }
    int maxChars() const { return inputText.maxChars(); }
    void setMaxChars(int count) { inputText.setMaxChars(count); }
    void setPassword(bool hidden) { inputText.setPassword(hidden); }

    void focus() { inputText.focus(); }
    void blur() { inputText.blur(); }
    // For the next text: it has the focus then.
    void clear();

    // Shows while there is something to clear.
    void addCancel(Ref<Button> button);

    void setW(double w) override;
    void setH(double h) override;

protected:
    Input(const InputSettings& settings_, bool multiline);
    void construct() override;

private:
    void updateCancel();

    Ref<Button> _cancel;
};

// A box for several lines.
class TextArea : public Input {
public:
    explicit TextArea(const InputSettings& settings_)
        : Input(settings_, true)
    {
    }

    void setH(double h) override;
};

}
