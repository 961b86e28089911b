/*
 * Declares the inbox page, which holds the messages, the function for a tap on one of them and the
 * parts that show them.
 */
#pragma once

#include "game/inbox/VMessageItem.h"
#include "game/view/VPage.h"
#include "ui/InfiniteDynamicList.h"

namespace game {

// The page with the inbox.
class VMessages : public VPage {
public:
    using Messages = std::vector<Ref<Message>>;
    // A field that isn't given keeps its former value on the page.
    struct Data {
        IfGiven<Messages> messages {};
        IfGiven<Fn<void(const Ref<Message>&)>> selectFn {};
        IfGiven<Action> readAllFn {};
    };

    void init() override;
    void setup(const Data& data);
    void update() override;
    void scrollToTop() { _list->scrollTo(0, 0); }
    void cleanup() override;

protected:
    void layOut(Room inner) override;

private:
    void enableReadAll();
    void fitMailbox();

    Messages _messages;
    Fn<void(const Ref<Message>&)> _selectFn;

    Ref<Image> _mailbox; // shown if the messages leave enough room
    Ref<Text> _none;
    // Makes the rows for _list, which gets the pool in init(). As members are destroyed in reverse
    // order, the pool goes after the reference to the list.
    InfiniteDynamicList::Pool _rows { [] { return make<VMessageItem>(); } };
    Ref<ListOf<Message, InfiniteDynamicList>> _list;
    Ref<Button> _readAll;
};

}
