#pragma once

#include "game/team/VTeamItem.h"

namespace game {

// An entry in the list of possible recipients: a single club, or a group of clubs.
struct Recipients : Object {
    std::string name; // empty for a single club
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
