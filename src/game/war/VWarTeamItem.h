#pragma once

#include "game/team/VTeamItem.h"

namespace game {

// A club in a war: what it is worth, how often it has attacked, and who has beaten it.
class VWarTeamItem : public VTeamItem {
public:
    VWarTeamItem()
    {
        columnWidth = 110;
        columnNumber = 5;
    }

    void setData(Ref<Object> item) override;
    void setW(double w) override;
    void update() override;

protected:
    void construct() override;

private:
    void showFighter();
    Ref<Button> addAction(const std::string& text, Fn<void()> act);

    Ref<WarTeam> _warTeam;
    Text* _attacks = nullptr;
    Text* _defeated = nullptr;
    Ref<Button> _swap;
    Ref<Button> _play;
};

}
