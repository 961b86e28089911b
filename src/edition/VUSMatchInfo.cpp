/*
 * Adds a cell to the match info and writes the down into it, with the yards to go if there is a
 * line to reach. construct() has to run before updatePhase(), which writes to the cell made there.
 */
#include "edition/VUSMatchInfo.h"

#include "core/Lang.h"
#include "core/MathUtils.h"
#include "game/G.h"

namespace edition {

void VUSMatchInfo::construct()
{
    VMatchInfo::construct();
    _down = addCell(228, 72, Letters::Light);
}

void VUSMatchInfo::updatePhase(int down, double distance)
{
    showLastCell(down);
    if (!down)
        return _down->setText("");
    // Some languages have a separate word for the ordinal of a down.
    const auto ordinal
        = G::lang().or_("strategy.carac.phase.values." + std::to_string(down), "lib.number.ordinal", { { "n", down } });
    _down->setText(MathUtils::isNaN(distance)
            ? ordinal
            : G::lang().t("match.down", { { "down", ordinal }, { "yards", distance } }));
}

}
