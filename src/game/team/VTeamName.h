#pragma once

#include "game/country/VFlag.h"
#include "ui/Text.h"

namespace game {

// A team's flag and name. The colour marks the manager's own club, friends and guilds.
class VTeamName : public Container {
public:
    // Places the flag at the right end instead of the left one, from the next call of setW().
    bool alignRight = false;

    // Null clears the flag and the name.
    void setTeam(const Ref<Team>& team);
    void setW(double w) override;

    VFlag& flag() const { return *_flag; }
    Text& label() const { return *_label; }

protected:
    void construct() override;

private:
    VFlag* _flag = nullptr;
    Text* _label = nullptr;
};

}
