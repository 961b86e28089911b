/*
 * Declares the match summary that replaces the common figures and player rows with those of
 * American football.
 */
#pragma once

#include "edition/Forward.h"
#include "game/match/VMatchSummary.h"

namespace edition {

class VUSMatchSummary : public VMatchSummary {
protected:
    Figures getStatistics(const StatisticMatch& stats) const override;
    InfiniteContainer::RowFactory playerRows() const override;
};

}
