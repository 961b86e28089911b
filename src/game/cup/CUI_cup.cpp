#include "core/Promises.h"
#include "game/CMain.h"
#include "game/CUI.h"
#include "game/cup/CHCup.h"
#include "game/cup/VHCup.h"
#include "game/team/Team.h"
#include "game/worldcup/CWorldCup.h"

// The cup, and the one of nations.
namespace game {

static const auto& log() { return Log::using_<CUI>(); }

Promise<> CUI::showHCup(Ref<Team> team)
{
    log().info("showHCup");
    const auto page = getDialog<VHCup>();
    addBackFn("showHCup", [=, this] { showHCup(team); });
    const auto shown = addView(page);
    auto& chcup = *cmain().chcup;
    const auto hcup = co_await page->withLoading(team && team->worldcup ? cmain().cworldcup->getWorldCup()
            : team                                                      ? chcup.loadHCup(team)
                                                                        : chcup.getMyHCup());
    page->setup({
        .hcup = hcup,
        .teamFn = [this](const Ref<Team>& club) { showTeam(club); },
        .matchFn = [this](const Ref<Match>& match) { showMatchSummary(match); },
    });
    co_await shown;
}

}
