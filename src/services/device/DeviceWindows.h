#pragma once

#include "core/Promise.h"
#include "runtime/Color.h"
#include "runtime/Geometry.h"
#include "services/Forward.h"

namespace services {

struct AlertOption {
    AlertOption(std::string caption)
        : text(std::move(caption))
    {
    }
    AlertOption(const char* caption)
        : text(caption)
    {
    }

    std::string text;
    std::optional<Color> color {};
    std::optional<Color> backgroundColor {};
};

struct PromptField {
    std::string name;
    bool isPassword = false;
    Fn<bool(const std::string& text)> validate {};
};

// A window above the game that asks something: its title and text may carry simple markup.
struct Question {
    std::string text;
    std::string title {};
    // In design units, without the buttons.
    Point size { 400, 250 };
};

// Shows small windows above the game, which need nothing of it: they work when the game's own display has failed.
class DeviceWindows : public Object {
public:
    // Gives the chosen one.
    virtual Promise<AlertOption> select(Question question, std::vector<AlertOption> options) = 0;
    // Gives the texts in the order of the fields, once each is valid; an empty cancel offers no way out.
    virtual Promise<std::vector<std::string>> prompt(
        Question question, std::vector<PromptField> fields, std::string accept, std::string cancel)
        = 0;
    // Ends when it has gone. Without a duration it waits for a click.
    virtual Promise<> banner(std::string text, std::optional<Millis> duration) = 0;
};

}
