#pragma once

#include "society/VMiniGameView.h"
#include "society/inbox/MiniGameInbox.h"
#include "ui/Action.h"
#include "ui/IfGiven.h"
#include "ui/ListOf.h"

namespace society {

class VMiniGameInboxMessage;

// The list of the manager's letters. An opened letter slides in from the side.
class VMiniGameInbox : public VMiniGameView {
public:
    // Starts a reply to the letter. May return a promise that the button waits for.
    using Reply = Fn<std::optional<Promise<>>(const Ref<MiniGameInboxMessage>&)>;

    struct Data {
        IfGiven<Ref<SocietyMember>> member {}; // for letters that arrive later, call setup() again
        IfGiven<Action> writeFn {}; // the button is shown even without it
        IfGiven<Reply> replyFn {}; // for letters that are opened from now on
    };

    using VMiniGameView::VMiniGameView;

    // The theme adds each of these once, before setup().
    void addWrite(Ref<Button> button);
    void addBack(Ref<Button> button);
    void addList(Ref<ListOf<MiniGameInboxMessage>> list);

    void setup(const Data& data);
    // Opens a letter and marks it as read. Completes when it has slid in.
    Promise<> showMessage(Ref<MiniGameInboxMessage> shown);

protected:
    void layOut(Room inner) override;
    void construct() override;

private:
    Promise<> showList();
    Promise<> slide(bool toMessage);

    Ref<SocietyMember> _member;
    Reply _replyFn;

    Ref<Scroller> _scroller; // contains the list and, to its right, the open letter
    Ref<Button> _write;
    Ref<Button> _back;
    Ref<ListOf<MiniGameInboxMessage>> _list;
    Ref<VMiniGameInboxMessage> _message; // the letter opened last; null before the first
};

}
