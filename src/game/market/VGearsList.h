#pragma once

#include "game/Forward.h"
#include "ui/Container.h"

namespace game {

// Gear side by side. Without any it takes no room.
class VGearsList : public Container {
public:
    void setupGears(const std::vector<Ref<Gear>>& gears);
    void cleanup() override;
    void setW(double w) override;

private:
    void layOut();
};

}
