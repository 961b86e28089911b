#pragma once

#include "core/Deferred.h"
#include "core/windows/AlertButton.h"
#include "core/windows/UIContainer.h"
#include "runtime/display/TextEditor.h"

namespace core {

// What a prompt asks for.
struct AlertField {
    std::string name;
    bool isPassword = false;
    Fn<bool(const std::string& text)> validate {}; // without one everything is valid
};

// A modal window with buttons and fields. It serves one of the show operations and is gone when that is over. The back
// key says no to a question and cancels a prompt; where there is only one way on, it does nothing. Enter does what the
// main button does.
class Alert : public UIContainer {
public:
    // Of its body, in design units.
    explicit Alert(double width = 500, double height = 300);

    // True once the window was closed by its button. Without a caption it has none.
    Promise<bool> show(const std::string& text, const std::string& title = "", const AlertOption& caption = "OK");
    Promise<bool> showConfirm(const std::string& text, const std::string& title = "", const AlertOption& accept = "Yes",
        const AlertOption& reject = "No");
    // The one that was chosen.
    Promise<AlertOption> showOptions(
        const std::vector<AlertOption>& options, const std::string& text, const std::string& title = "");
    // What was typed, in the order of the fields. The cancel button rejects with "cancelled".
    Promise<std::vector<std::string>> showPrompt(const std::vector<AlertField>& fields, const std::string& text,
        const std::string& title = "", const AlertOption& caption = "Ok", const AlertOption& cancel = "");

    // Below those that are there.
    AlertButton& addButton(const std::string& text, Fn<void()> click, const AlertOption& settings = "");
    TextEditor& addInput(const std::string& name, bool isPassword = false);
    TextBox& labelMessage() { return *_message; }

    // Disposes it at the end of its animation.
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
    Fn<void()> _cancel;
    Fn<void()> _accept;
    std::optional<Promise<>> _hidden;
};

}
