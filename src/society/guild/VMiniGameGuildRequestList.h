#pragma once

#include "society/VMiniGameView.h"
#include "society/guild/VMiniGameGuildRequest.h"
#include "ui/IfGiven.h"

namespace society {

// The managers who ask to join the guild.
class VMiniGameGuildRequestList : public VMiniGameView {
public:
    using Member = MiniGameGuildMember;
    struct Data {
        IfGiven<std::vector<Ref<Member>>> requests {};
        // A row keeps the two answers that were set when it was created, so the first setup() must give both.
        IfGiven<VMiniGameGuildRequest::Answer> acceptFn {};
        IfGiven<VMiniGameGuildRequest::Answer> rejectFn {};
        IfGiven<Fn<void(const Ref<Member>&)>> profileFn {}; // called for a tap on a row
    };

    using VMiniGameView::VMiniGameView;

    void setup(const Data& data);

protected:
    void layOut(Room inner) override { fill(*_list, inner); }
    void construct() override;

private:
    Ref<Container> createRow();

    std::vector<Ref<Member>> _requests;
    VMiniGameGuildRequest::Answer _acceptFn;
    VMiniGameGuildRequest::Answer _rejectFn;
    Ref<ListOf<Member>> _list;
};

}
