#include "core/Promises.h"
#include "game/C.h"
#include "game/CMain.h"
#include "game/CUI.h"
#include "game/cup/CHCup.h"
#include "game/league/CLeague.h"
#include "game/league/VLeague.h"
#include "game/league/VLeagueRewards.h"
#include "game/match/CMatch.h"
#include "game/shell/VHeader.h"
#include "game/shell/VMain.h"
#include "game/shell/VNextMatch.h"

// The league: its table, matches and prizes.
namespace game {

static const auto& log() { return Log::using_<CUI>(); }

Promise<> CUI::showNextLeague()
{
    if (!main)
        co_return;
    auto& panel = main->header.nextMatch();
    panel.setVisible(true);
    panel.cleanup();
    const int days = C::HCUP_MODE ? (co_await cmain().chcup->getMyHCup())->remainingDays()
                                  : (co_await cmain().cleague->getMyLeague())->remainingDays();
    panel.setup({ .diffDays = days, .clickFn = [this] { return showSchedule(); } });
}

Promise<> CUI::showLeague(Ref<Team> team, int tab)
{
    if (C::HCUP_MODE)
        co_return co_await showHCup(team);
    log().info("showLeague");
    const auto page = getDialog<VLeague>();
    const auto remember
        = [=, this](int shownTab) { addBackFn("showLeague", [=, this] { showLeague(team, shownTab); }); };
    remember(tab);
    const auto shown = addView(page);
    auto& cleague = *cmain().cleague;
    const auto league = co_await page->withLoading(team ? cleague.loadLeague(team) : cleague.getMyLeague());
    const auto openTab = [=, open = page.get()](int chosen) {
        return Action([=] {
            open->setup({ .tab = chosen });
            remember(chosen);
        });
    };
    const auto loadMatches = [=, this, open = page.get()] {
        return open->withLoading(cmain().cleague->loadLeagueMatches(team)).then([=](const CMatch::Matches& matches) {
            open->setup({ .matches = matches });
        });
    };
    page->setup({
        .tab = tab,
        .league = league,
        .rewards = C::leagueRewards(int(league->level)),
        .selectTeamFn = [this](const Ref<Team>& club) { showTeam(club); },
        .selectMatchFn = [this](const Ref<Match>& match) { showMatchSummary(match); },
        .rankingFn = openTab(VLeague::Ranking),
        .matchesFn = [=, open = page.get()]() -> Promise<> {
            open->setup({ .tab = VLeague::Matches });
            remember(VLeague::Matches);
            return open->hasMatches() ? resolvedWith() : loadMatches();
        },
        .rewardsFn = openTab(VLeague::Rewards),
    });
    if (tab == VLeague::Matches)
        co_await loadMatches();
    co_await shown;
}

Promise<> CUI::showLeagueRewards(Ref<League> league)
{
    log().info("showLeagueRewards");
    const auto page = getDialog<VLeagueRewards>();
    page->setup({ .league = league, .rewards = C::leagueRewards(int(league->level)) });
    addBackFn("showLeagueRewards", [=, this] { showLeagueRewards(league); });
    return addView(page);
}

}
