#pragma once

#include "game/player/VPlayerSelectItem.h"
#include "ui/ProgressBar.h"

namespace game {

// A player who can train: how much energy he has, and his points or how far the next one is.
class VPlayerTrainingItem : public VPlayerSelectItem {
public:
    static bool canTrain(const Player& player) { return !player.injured(); }

    VPlayerTrainingItem()
        : VPlayerSelectItem(canTrain)
    {
        columnWidth = 100;
        columnNumber = 2;
    }

    void setW(double w) override;

protected:
    void construct() override;
    void show(const Ref<Player>& shown) override;

private:
    IconLabel* _points = nullptr;
    Ref<ProgressBar> _progress;
    Image* _icon = nullptr; // at the end of the bar
};

}
