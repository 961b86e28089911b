#pragma once

#include "core/Deferred.h"
#include "core/windows/AlertButton.h"
#include "core/windows/UIContainer.h"
#include "runtime/display/TextEditor.h"

namespace core {

// An input field of a prompt.
struct AlertField {
    std::string name; // shown above the field
    bool isPassword = false;
    Fn<bool(const std::string& text)> validate {}; // if empty, every text is valid
};

// A modal window with buttons and fields. Its title and text may have markup. Call addTo(), and one of the show
// functions, once: the window disposes itself after the answer. The back key presses the button that rejects or
// cancels, if there is one, and in showOptions() the one with AlertOption::isBack. Enter presses the main button,
// except in showOptions(), which has none.
class Alert : public UIContainer {
public:
    // Takes the size of the window's body without its buttons, in the units of u(). The body gets lower if its text
    // needs less room, and higher if its fields need more.
    explicit Alert(double width = 500, double height = 300);

    // Resolves with true when its button has closed the window. With an empty caption, there is no such button. A click
    // function in the caption replaces the closing. In both cases only hide() closes the window.
    Promise<bool> show(const std::string& text, const std::string& title = "", const AlertOption& caption = "OK");
    // Resolves with true for the first button, and with false for the second or the back key.
    Promise<bool> showConfirm(const std::string& text, const std::string& title = "", const AlertOption& accept = "Yes",
        const AlertOption& reject = "No");
    // Resolves with the chosen option.
    Promise<AlertOption> showOptions(
        const std::vector<AlertOption>& options, const std::string& text, const std::string& title = "");
    // Resolves with the typed texts, in the order of the fields, once all are valid. The cancel button rejects with
    // "cancelled"; without a text for it, there is none.
    Promise<std::vector<std::string>> showPrompt(const std::vector<AlertField>& fields, const std::string& text,
        const std::string& title = "", const AlertOption& caption = "Ok", const AlertOption& cancel = "");

    // Adds a button below the present ones. Must be called before the window is shown. The button doesn't close the
    // window by itself. Of the settings, only the colours count.
    AlertButton& addButton(const std::string& text, Fn<void()> click, const AlertOption& settings = "");
    // Adds a field below the present ones. Must be called before the window is shown, and not with showPrompt(), which
    // adds its own.
    TextEditor& addInput(const std::string& name, bool isPassword = false);
    TextBox& labelMessage() { return *_message; }

    // Fades the window out, then disposes it. Without an answer, the promise of the show function is never settled.
    Promise<> hide();
    void reposition() override;

protected:
    void construct() override;
    void goBack() override;
    void enter() override;

private:
    struct Input;

    void open(const std::string& text, const std::string& title);
    void layOut();
    double panelHeight() const;
    bool validate(const std::vector<AlertField>& fields);

    // Size of the body, in points of the stage before the panel's scale.
    double _width;
    double _height;

    Quad* _overlay;
    Group* _panel;
    Plate* _frame;
    Plate* _body;
    TextBox* _title;
    TextBox* _message;
    std::vector<AlertButton*> _buttons;
    std::vector<Input*> _inputs;
    Fn<void()> _cancel; // called by the back key, if set
    Fn<void()> _accept; // called by Enter, if set
    std::optional<Promise<>> _hidden; // set once the window begins to disappear
};

}
