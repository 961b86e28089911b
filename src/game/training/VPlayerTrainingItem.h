#pragma once

#include "game/player/VPlayerSelectItem.h"
#include "ui/ProgressBar.h"

namespace game {

// A row with a player's energy, and his training points or the progress towards the next one. It can't show
// column titles.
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

    Ref<ProgressBar> _progress; // progress towards the next training point
};

}
