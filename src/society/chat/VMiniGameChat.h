#pragma once

#include "core/Spacing.h"
#include "society/VMiniGameView.h"
#include "society/chat/MiniGameChat.h"
#include "ui/IfGiven.h"
#include "ui/InfiniteDynamicList.h"
#include "ui/Input.h"
#include "ui/ListOf.h"

namespace society {

// A chat room with the newest item at the bottom, above the input.
class VMiniGameChat : public VMiniGameView {
public:
    struct Data {
        IfGiven<Ref<MiniGameChat>> chat {}; // never null; the first setup() needs it
        // Posts a text. If the promise fails, the text returns to the input. Without a promise, it counts as posted.
        IfGiven<Fn<std::optional<Promise<>>(const std::string& text)>> postFn {};
    };

    using VMiniGameView::VMiniGameView;

    Spacing spacing; // only its gaps are used, between the list, the input and the button

    // The theme must call these once each, before the view gets its size.
    void addInput(Ref<Input> i);
    void addSubmit(Ref<Button> s);

    void setup(const Data& data);
    void cleanup() override;

protected:
    void layOut(Room inner) override;
    void construct() override;

private:
    using Pool = InfiniteDynamicList::Pool;

    Pool* poolOf(const MiniGameChatItem& item);
    void watchChat();
    void onSubmit();

    Ref<MiniGameChat> _chat;
    Fn<std::optional<Promise<>>(const std::string&)> _postFn;
    Scope _room; // listens to the chat that is shown
    bool _posting = false; // until the post has ended, no other can be sent

    // The reusable rows of each factory.
    std::vector<std::pair<InfiniteContainer::RowFactory, std::unique_ptr<Pool>>> _pools;
    Ref<ListOf<MiniGameChatItem, InfiniteDynamicListInverted>> _list;
    Ref<Input> _input;
    Ref<Button> _submit;
};

}
