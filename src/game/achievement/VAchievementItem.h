#pragma once

#include "game/achievement/Achievement.h"
#include "ui/IconLabel.h"
#include "ui/ListOf.h"
#include "ui/ProgressBar.h"

namespace game {

// Shows an achievement with its progress and its reward.
class VAchievementItem : public RowOf<Achievement> {
public:
    static constexpr double HEIGHT = 130;

    void setW(double w) override;
    void setH(double h) override;

protected:
    void construct() override;
    void show(const Ref<Achievement>& achievement) override;

private:
    void update();

    Ref<Achievement> _achievement;
    Handle _onAchievement;

    Image* _background = nullptr;
    Image* _medalBackground = nullptr;
    Image* _medal = nullptr;
    Ref<Text> _title;
    Ref<Text> _description;
    Ref<ProgressBar> _progress;
    Ref<Text> _rewardTitle;
    Ref<Button> _reward; // only shows the reward: the whole row takes the taps
};

}
