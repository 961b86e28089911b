#pragma once

#include "game/team/VTeamItem.h"

namespace game {

// Whom a letter may go to: a club, or a group of them.
class VMessageRecipientItem : public VTeamItem {
public:
    struct Group : Object {
        std::string name;
        std::vector<Ref<Team>> teams;
    };

    void setData(Ref<Object> item) override;
};

}
