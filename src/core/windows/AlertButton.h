#pragma once

#include "core/windows/Plate.h"
#include "runtime/display/TextBox.h"

#include <optional>

namespace core {

// A button of an Alert, and the answer that it gives.
struct AlertOption {
    AlertOption(std::string label)
        : text(std::move(label))
    {
    }
    AlertOption(const char* label)
        : text(label)
    {
    }
    AlertOption(std::string label, Color labelColor, Color background = 0)
        : text(std::move(label))
        , color(labelColor)
        , backgroundColor(background)
    {
    }
    bool operator==(const AlertOption&) const = default;

    std::string text;
    std::optional<Color> color; // of the text
    Color backgroundColor = 0; // 0 for the default
    bool isBack = false; // whether the back key chooses it in Alert::showOptions()
    Fn<void()> click; // called by Alert::show() instead of closing the window; other windows ignore it
};

class AlertButton : public Group {
public:
    // Shows `text` and calls `click`. Of the settings, only the colours count.
    AlertButton(const std::string& text, AlertOption settings, Fn<void()> click);

    // Places the button across a window of this width. The height includes a gap below the button.
    void place(double y, double width, double height);

protected:
    void construct() override;

private:
    void update();

    AlertOption _settings;
    Fn<void()> _click;
    bool _down = false;
    Plate* _face;
    TextBox* _label;
};

}
