#pragma once

#include "game/inbox/Message.h"
#include "game/view/VItem.h"

namespace game {

// A row for a message, as high as its text.
class VMessageItem : public RowOf<Message, VItem> {
public:
    void setW(double w) override;

protected:
    void construct() override;
    void show(const Ref<Message>& message) override;

private:
    Image* _icon = nullptr;
    Image* _badge = nullptr; // behind _state
    Ref<Text> _state; // "new" for an unread message
    Ref<Text> _text;
    Ref<Button> _action; // "reply" to a letter, or "see" an invitation
    Ref<Text> _date;
};

}
