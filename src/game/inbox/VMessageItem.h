#pragma once

#include "game/inbox/Message.h"
#include "game/view/VItem.h"

namespace game {

// A letter of the inbox, as high as its text needs.
class VMessageItem : public RowOf<Message, VItem> {
public:
    void setW(double w) override;

protected:
    void construct() override;
    void show(const Ref<Message>& message) override;

private:
    Image* _icon = nullptr;
    Image* _badge = nullptr;
    Ref<Text> _state;
    Ref<Text> _text;
    Ref<Button> _action;
    Ref<Text> _date;
};

}
