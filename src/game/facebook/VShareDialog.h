#pragma once

#include "framework/facebook/VMiniGameFacebookShareDialog.h"
#include "game/Forward.h"
#include "ui/Action.h"

namespace game {

// A share dialog that can also share in the chat of the manager's guild.
class VShareDialog : public VMiniGameFacebookShareDialog {
public:
    struct Data {
        IfGiven<Action> chatFn {}; // null disables the button, for a manager without a guild
    };

    Ref<Button> chat;

    // The theme calls this once, before setup().
    void addChat(Ref<Button> button);
    // Sets the action of the chat button only; the framework sets those of the other buttons.
    void setup(const Data& data);

protected:
    void layOut(Room inner) override;
};

}
