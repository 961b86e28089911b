#pragma once

#include "game/team/VTeamItem.h"

namespace game {

// Whom a letter may go to: a club, or a group of them that has a name.
struct Recipients : Object {
    std::string name;
    std::vector<Ref<Team>> teams;
};

class VMessageRecipientItem : public RowOf<Recipients, VTeamItem> {
public:
    void update() override { show(_recipients); }

protected:
    void show(const Ref<Recipients>& recipients) override;

private:
    Ref<Recipients> _recipients;
};

}
