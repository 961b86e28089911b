#include "core/Promises.h"
#include "game/C.h"
#include "game/Visit.h"
#include "game/cup/CHCup.h"
#include "game/league/CLeague.h"
#include "game/league/VLeague.h"
#include "game/league/VLeagueRewards.h"
#include "game/shell/VHeader.h"
#include "game/shell/VMain.h"
#include "game/shell/VNextMatch.h"

#include <algorithm>

namespace game {

Promise<> CUI::loadCompetition()
{
    return C::HCUP_MODE ? Promise<>(cmain().chcup->getMyHCup()) : cmain().cleague->getMyLeague();
}

Promise<> CUI::showNextLeague()
{
    if (!main)
        co_return;
    auto& panel = main->header.nextMatch();
    panel.setVisible(true);
    panel.cleanup();
    _onNextLeague = Loop::current().after(life(), 1h, [this] { showNextLeague().silent(); }); // counts the days down
    const int days = C::HCUP_MODE ? (co_await cmain().chcup->getMyHCup())->remainingDays()
                                  : (co_await cmain().cleague->getMyLeague())->remainingDays();
    // A season that is overdue begins as soon as the server answers again.
    panel.setup(
        { .diffDays = std::max(days, 1), .clickFn = [this] { return leavePage([this] { return showSchedule(); }); } });
}

// The page of a league. Coming back to the page shows the tab that was open.
class LeagueVisit : public Visit<VLeague> {
public:
    using Visit::Visit;
    Promise<> open(Ref<Team> team, int tab);

private:
    void updatePage() override;
    void remember(int tab);
    void showRanking() { show(VLeague::Ranking); }
    void showRewards() { show(VLeague::Rewards); }
    Promise<> showMatches();
    Promise<> loadResults();
    void show(int tab);
    bool awaitsResults() const;

    CLeague& _leagues = *cmain.cleague;
    Ref<Team> _team; // club whose league is shown; null for the manager's
    int _season = 0; // id of the league that is shown; each season has another
};

Promise<> LeagueVisit::open(Ref<Team> team, int tab)
{
    _team = team;
    remember(tab);
    const auto league = co_await enter(team ? _leagues.loadLeague(team) : _leagues.getMyLeague());
    _season = league->leagueId;
    page.setup({
        .tab = tab,
        .league = league,
        .rewards = C::leagueRewards(int(league->level)),
        .selectTeamFn = [&screens = ui](const Ref<Team>& club) { screens.showTeam(club); },
        .selectMatchFn = [&screens = ui](const Ref<Match>& match) { screens.showMatchSummary(match); },
        .rankingFn = on(&LeagueVisit::showRanking),
        .matchesFn = on(&LeagueVisit::showMatches),
        .rewardsFn = on(&LeagueVisit::showRewards),
    });
    eachMinute([this] {
        updatePage(); // "tomorrow" becomes "today" at midnight
        if (awaitsResults())
            cmain.cserver->inBackground([this] { loadResults().silent(); });
    });
    if (tab == VLeague::Matches)
        co_await showMatches();
    co_await arrived;
}

// The prizes depend on the level, which changes with the season.
void LeagueVisit::updatePage()
{
    if (const auto* const league = page.shownLeague())
        page.setup({ .rewards = C::leagueRewards(int(league->level)) });
}

void LeagueVisit::remember(int tab)
{
    ui.addBackFn("showLeague", [&screens = ui, team = _team, tab] { screens.showLeague(team, tab); });
}

void LeagueVisit::show(int tab)
{
    page.setup({ .tab = tab });
    remember(tab);
}

Promise<> LeagueVisit::showMatches()
{
    show(VLeague::Matches);
    if (page.matches().empty())
        co_await page.withLoading(loadResults());
}

// Returns whether a match has ended, or a match day. The league's record may show the next season already. Without the
// matches, which the ranking doesn't show, nobody knows when one ends.
bool LeagueVisit::awaitsResults() const
{
    const auto& league = *page.shownLeague();
    return league.leagueId != _season || page.matches().empty()
        || league.remainingTime() <= (league.duration - 1 - league.day) * C::DAY
        || std::ranges::any_of(page.matches(), &Match::awaitsResult);
}

Promise<> LeagueVisit::loadResults()
{
    const auto [league, matches] = co_await all(_leagues.loadLeague(_team), _leagues.loadLeagueMatches(_team));
    _season = league->leagueId;
    page.setup({ .league = league, .matches = matches });
}

Promise<> CUI::showLeague(Ref<Team> team, int tab)
{
    if (C::HCUP_MODE)
        return showHCup(team);
    log<CUI>().info("showLeague");
    return make<LeagueVisit>(cmain())->open(team, tab);
}

Promise<> CUI::showLeagueRewards(Ref<League> league)
{
    log<CUI>().info("showLeagueRewards");
    const auto page = getDialog<VLeagueRewards>();
    page->setup({ .league = league, .rewards = C::leagueRewards(int(league->level)) });
    addBackFn("showLeagueRewards", [=, this] { showLeagueRewards(league); });
    return addView(page);
}

}
