#pragma once

#include "game/guild/Guild.h"
#include "game/view/VDialog.h"
#include "ui/Input.h"

namespace game {

// Asks for the name of a guild. A new one has its price on the button.
class VGuildNameDialog : public VDialog {
public:
    struct Data {
        Given<Ref<Guild>> guild {}; // null for a new one
        Given<double> price {};
        Given<Fn<void(const std::string& name)>> submitFn {};
    };

    void init() override;
    void setup(const Data& data);
    void resize(double width, double height) override;
    void focus() { _name->focus(); }

private:
    void onChange();
    void submit();

    Ref<Guild> _guild;
    double _price = 0;
    Fn<void(const std::string&)> _submitFn;

    Ref<Input> _name;
    Ref<Button> _ok;
};

}
