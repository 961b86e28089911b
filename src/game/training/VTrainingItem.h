#pragma once

#include "game/Forward.h"
#include "runtime/Box.h"
#include "ui/InfiniteContainerItemButton.h"
#include "ui/ListOf.h"

namespace game {

// A button for a kind of training, with its cost in energy and its duration. The item is the entry of the
// configuration.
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
    std::array<Image*, 3> _weights {}; // the more weights, the harder the training
    Ref<Button> _foot; // lower part of the button, with the cost and the duration
    IconLabel* _energy = nullptr;
    IconLabel* _time = nullptr;
};

}
