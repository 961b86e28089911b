#pragma once

#include "game/view/VPage.h"
#include "ui/Action.h"

namespace game {

// The page with the clubs of the manager's friends and a button to invite more.
class VFriendsList : public VPage {
public:
    struct Data {
        IfGiven<std::vector<Ref<Team>>> teams {}; // if absent, the list is emptied
        IfGiven<Fn<void(const Ref<Team>&)>> selectFn {};
        IfGiven<Action> inviteFn {}; // called by the button, and by a tap on the row of titles
    };

    void init() override;
    void setup(const Data& data);

protected:
    void layOut(Room inner) override;

private:
    Ref<ListOf<Team>> _teams;
    Ref<Image> _picture; // hidden, like the description, if the list leaves too little room
    Ref<Text> _description;
    Ref<Button> _inviteButton;
};

}
