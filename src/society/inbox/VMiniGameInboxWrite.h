#pragma once

#include "society/VMiniGameView.h"
#include "society/inbox/MiniGameInboxMessage.h"
#include "ui/IfGiven.h"
#include "ui/InputAutoComplete.h"
#include "ui/Layout.h"

namespace society {

// The form to write a letter to recipients that the manager picks.
class VMiniGameInboxWrite : public VMiniGameView {
public:
    using Recipient = MiniGameInboxRecipient;
    struct Data {
        IfGiven<std::vector<Ref<Recipient>>> eligible {};
        // The draft. It gets recipients as they are picked, but its title and text only when it is sent.
        IfGiven<Ref<MiniGameInboxMessage>> message {};
        // May return a promise to wait for.
        IfGiven<Fn<std::optional<Promise<>>(const Ref<MiniGameInboxMessage>&)>> sendFn {};
    };

    using VMiniGameView::VMiniGameView;

    // The theme must call each of these once, before setup(). The parts appear in the order of the calls.
    void addRecipientInput(Ref<Input> input);
    void addTitleInput(Ref<Input> input) { _titleInput = _scroller->put(std::move(input)); }
    // Call this after addRecipientInput().
    void addAutoComplete(Ref<InputAutoComplete> complete);
    void addMessageTextarea(Ref<TextArea> area) { _messageTextarea = _scroller->put(std::move(area)); }
    void addSend(Ref<Button> button);

    void setup(const Data& data);
    void focus() { _messageTextarea->focus(); } // lets the manager type the text of the letter

protected:
    void layOut(Room inner) override;
    void construct() override;

private:
    void addRecipient(const Ref<Recipient>& recipient);
    void addButton(const Ref<Recipient>& recipient);
    Promise<> send();

    Ref<MiniGameInboxMessage> _message;
    Fn<std::optional<Promise<>>(const Ref<MiniGameInboxMessage>&)> _sendFn;

    Ref<Scroller> _scroller;
    Ref<Input> _recipientInput;
    Ref<Container> _recipients;
    Ref<Input> _titleInput;
    Ref<InputAutoComplete> _autoComplete;
    Ref<TextArea> _messageTextarea;
    Ref<Button> _send;
};

}
