#pragma once

#include "game/team/VTeamItem.h"
#include "game/war/WarTeam.h"
#include "ui/Action.h"

namespace game {

// A row for a club in a war: its figures, its attacks, and which club has beaten it.
class VWarTeamItem : public RowOf<WarTeam, VTeamItem> {
public:
    void setW(double w) override;
    void update() override { show(_warTeam); }

protected:
    void construct() override;
    void show(const Ref<WarTeam>& fighter) override;

private:
    void showFighter();
    Ref<Button> addAction(const std::string& text, Action act);

    Ref<WarTeam> _warTeam;
    Text* _attacks = nullptr; // number of attacks that the club has made, and the most it may make
    Text* _defeated = nullptr;
    Ref<Button> _swap; // replaces the club by another one of the guild
    Ref<Button> _play; // attacks the club
};

}
