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
    }

    void setW(double w) override;

protected:
    void construct() override;
    void show(const Ref<Player>& shown) override;

private:
    static const Column<Player> COLUMNS[2];

    Ref<ProgressBar> _progress; // to the icon of the points
};

}
