#pragma once

#include "edition/Forward.h"
#include "game/match/VPlayerStatisticItem.h"

namespace edition {

class VUSPlayerStatisticItem : public VPlayerStatisticItem {
protected:
    std::span<const Column> columns() const override;
};

}
