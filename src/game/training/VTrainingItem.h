#pragma once

#include "game/Forward.h"
#include "runtime/Box.h"
#include "ui/InfiniteContainerItemButton.h"
#include "ui/ListOf.h"

namespace game {

// A kind of training: what it costs the players, and how long it takes. Its item is the entry of the configuration.
class VTrainingItem : public RowOf<Box, InfiniteContainerItemButton> {
public:
    static constexpr double HEIGHT = 140;

    void setW(double w) override;

protected:
    void construct() override;
    void show(const Ref<Box>& entry) override;
    void onStateChanged() override;

private:
    Text* _title = nullptr;
    Text* _recommended = nullptr;
    Image* _ball = nullptr;
    std::array<Image*, 3> _weights {}; // more for a harder one
    Ref<Button> _foot;
    IconLabel* _energy = nullptr;
    IconLabel* _time = nullptr;
};

}
