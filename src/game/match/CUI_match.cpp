#include "game/CMain.h"
#include "game/CUI.h"
#include "game/building/VBuildings.h"
#include "game/field/CField.h"
#include "game/match/Match.h"
#include "game/shell/VHeader.h"
#include "game/shell/VMain.h"
#include "game/shell/VNextMatch.h"

namespace game {

void CUI::showNextMatch(const Ref<Match>& match)
{
    if (!main)
        return;
    auto& panel = main->header.nextMatch();
    panel.setVisible(true);
    panel.cleanup();
    panel.setup({ .match = match, .clickFn = [this, match]() -> Promise<> {
                     if (match && match->running)
                         return cmain().cfield->showLiveMatch(match);
                     return resolvedWith();
                 } });
    main->map.setup({ .nextMatch = match });
}

void CUI::updateNextMatchTimer(double time)
{
    if (main)
        main->header.nextMatch().updateTimer(time);
}

// Its page is still to come; what calls for it goes on without.
Promise<> CUI::showMatchSummary(Ref<Match>, Value, Ref<StatisticMatch>) { return resolvedWith(); }

}
