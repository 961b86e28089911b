#pragma once

#include "game/view/VDialog.h"
#include "ui/Input.h"

namespace game {

// Asks for a name, which can't be blank.
class VNameDialog : public VDialog {
public:
    // `promptKey` is the key of the text that asks for the name. `maxLengthKey` selects the name's greatest length in
    // C::INPUT_MAXCHARS().
    VNameDialog(const char* promptKey, const char* maxLengthKey)
        : _promptKey(promptKey)
        , _maxLengthKey(maxLengthKey)
    {
    }

    void init() override;
    void focus() override { _name->focus(); }

protected:
    void layOut(Room inner) override;
    void showName(const std::string& name); // puts the name into the input

    Fn<void(const std::string& name)> _submitFn; // set by the derived dialog, which it has to close
    Ref<Button> _ok;

private:
    void onChange();
    void submit();

    const char* _promptKey;
    const char* _maxLengthKey;
    Ref<Input> _name;
};

}
