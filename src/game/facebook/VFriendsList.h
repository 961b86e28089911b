#pragma once

#include "game/view/VPage.h"

namespace game {

// The clubs of the player's friends, and the way to invite more.
class VFriendsList : public VPage {
public:
    struct Data {
        Given<std::vector<Ref<Team>>> teams {};
        Given<Fn<void(const Ref<Team>&)>> selectFn {};
        Given<Action> inviteFn {};
    };

    void init() override;
    void setup(const Data& data);
    void resize(double width, double height) override;

private:
    void onSelect();

    std::vector<Ref<Team>> _friends;
    Fn<void(const Ref<Team>&)> _selectFn;
    Ref<InfiniteList> _teams;
    Ref<Button> _inviteButton;
};

}
