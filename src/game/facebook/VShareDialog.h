#pragma once

#include "framework/facebook/VMiniGameFacebookShareDialog.h"
#include "game/Forward.h"
#include "ui/Action.h"

namespace game {

// Shares something also in the chat of the manager's guild.
class VShareDialog : public VMiniGameFacebookShareDialog {
public:
    struct Data {
        Given<Action> chatFn {}; // null without a guild
    };

    Ref<Button> chat;

    void addChat(Ref<Button> button);
    // The framework gives the others their actions.
    void setup(const Data& data);

protected:
    void layOut(Room inner) override;
};

}
