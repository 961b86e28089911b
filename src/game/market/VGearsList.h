#pragma once

#include "game/market/VGear.h"

namespace game {

// A row of gear. Without gear its height is 0.
class VGearsList : public Container {
public:
    void setupGears(const std::vector<Ref<Gear>>& gears);
    void cleanup() override;
    void setW(double w) override;

private:
    void layOut();

    std::vector<Ref<VGear>> _gears;
};

}
