/*
 * Chooses the figures and the player rows for the summary of an American football match, comparing
 * the two sides figure by figure.
 */
#include "edition/VUSMatchSummary.h"

#include "edition/USStatisticMatch.h"
#include "edition/VUSPlayerStatisticItem.h"

namespace edition {

VMatchSummary::Figures VUSMatchSummary::getStatistics(const StatisticMatch& stats) const
{
    // The casts aren't checked: both sides have to be USStatisticTeams, as the constructor of
    // USStatisticMatch makes them.
    const auto& dom = static_cast<const USStatisticTeam&>(*stats.dom);
    const auto& ext = static_cast<const USStatisticTeam&>(*stats.ext);
    // Some figures are counters of the team, while fumbles() adds up those of its players at each
    // call.
    return {
        possession(stats),
        compare("plays", dom, ext, &USStatisticTeam::plays),
        passSuccess(stats),
        compare("yards", dom, ext, &USStatisticTeam::yards),
        compare("injuries", dom, ext, &StatisticTeam::injuries),
        compare("firstDowns", dom, ext, &USStatisticTeam::firstDowns),
        compare("turnovers", dom, ext, &USStatisticTeam::turnovers),
        compare("fumbles", dom, ext, &USStatisticTeam::fumbles),
    };
}

InfiniteContainer::RowFactory VUSMatchSummary::playerRows() const
{
    return InfiniteContainer::rowsOf<VUSPlayerStatisticItem>();
}

}
