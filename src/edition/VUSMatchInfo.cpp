#include "edition/VUSMatchInfo.h"

#include "core/MathUtils.h"
#include "game/match/Match.h"
#include "runtime/Numbers.h"

namespace edition {

void VUSMatchInfo::construct()
{
    VMatchInfo::construct();
    _down = addCell(228, 72, Letters::Light);
}

void VUSMatchInfo::updatePhase(int down, double distance)
{
    if (!down)
        return _down->setText("");
    _down->setText(Match::ordinal(down) + (MathUtils::isNaN(distance) ? "" : " & " + toText(distance)));
}

}
