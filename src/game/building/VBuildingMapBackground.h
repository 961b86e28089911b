#pragma once

#include "game/Forward.h"
#include "ui/Container.h"

namespace game {

// The ground of the stadium map, put together from its pieces.
class VBuildingMapBackground : public Container {
protected:
    void construct() override;
};

}
