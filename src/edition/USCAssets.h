#pragma once

#include "edition/Forward.h"
#include "game/CAssets.h"

namespace edition {

class USCAssets : public CAssets {
public:
    using CAssets::CAssets;

protected:
    // Also loads the corners beyond the map.
    Promise<> loadBackground() override;
};

}
