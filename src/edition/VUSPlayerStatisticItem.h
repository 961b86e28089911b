/*
 * Declares a row of player statistics that replaces the base class's columns with its own.
 */
#pragma once

#include "edition/Forward.h"
#include "game/match/VPlayerStatisticItem.h"

namespace edition {

class VUSPlayerStatisticItem : public VPlayerStatisticItem {
protected:
    const Columns& columns() const override;

private:
    static std::string yards(double value);
};

}
