#pragma once

#include "game/team/VTeamItem.h"

namespace game {

// Recipients to choose from: a single club, or a group of clubs with a name.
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
