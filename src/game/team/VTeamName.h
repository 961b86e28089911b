#pragma once

#include "game/country/VFlag.h"
#include "ui/Text.h"

namespace game {

// A team's flag and its name, in a colour that tells what it is to the manager.
class VTeamName : public Container {
public:
    // The flag stands at the right end.
    bool alignRight = false;

    // Null clears it.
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
