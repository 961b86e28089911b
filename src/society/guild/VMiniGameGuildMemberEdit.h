#pragma once

#include "society/VMiniGameView.h"
#include "society/guild/MiniGameGuildMember.h"
#include "ui/Action.h"
#include "ui/IfGiven.h"

namespace society {

// The form to change a member's rights or to expel him from the guild.
class VMiniGameGuildMemberEdit : public VMiniGameView {
public:
    struct Data {
        // The highest rights that the manager may give.
        IfGiven<std::uint32_t> rightsMax {};
        IfGiven<Ref<MiniGameGuildMember>> member {};
        IfGiven<Action> submitFn {};
        IfGiven<Action> kickFn {};
    };

    using VMiniGameView::VMiniGameView;

    void setup(const Data& data);
    int chosenRights() const;

protected:
    void layOut(Room inner) override;
    void construct() override;

private:
    std::uint32_t _rightsMax = 0;
    Ref<MiniGameGuildMember> _member;
    Ref<Select> _rights;
    Ref<Text> _rightsExplanation;
    Ref<Button> _kick;
    Ref<Button> _submit;
};

}
