/*
 * Runs the menu of match kinds and the pages that list matches, each through a visit object that
 * loads the data, fills the page and keeps it up to date. The CUI functions register themselves as
 * the way back and then open a new visit. The menu rebuilds its items on an update, because the
 * cup entry changes with time. The list page takes the own club's matches from the shared list in
 * cmatch, and asks the server every minute for running matches or for results of another club that
 * are still due.
 */
#include "core/TimeUtils.h"
#include "game/C.h"
#include "game/Visit.h"
#include "game/building/CBuilding.h"
#include "game/field/CField.h"
#include "game/match/CMatch.h"
#include "game/match/VMatchMenu.h"
#include "game/match/VMatches.h"
#include "game/team/CTeam.h"
#include "game/tutorial/CTutorial.h"
#include "game/war/CWar.h"

#include <algorithm>

namespace game {

// Added to the time left, so that the reload finds the opening time already passed when it
// compares it with the clock.
constexpr Millis AFTER_OPENING = 1s;

// The menu of all kinds of matches. Its items depend on the season.
class MatchMenuVisit : public Visit<VMatchMenu> {
public:
    using Visit::Visit;
    Promise<Ref<VMatchMenu>> open();

private:
    // Building the items again also sets the timer for a cup that is still ahead.
    void updatePage() override { page.setup({ .items = items() }); }
    std::vector<MenuItem> items();
    MenuItem cupItem();
    MenuItem waitingCup(const char* title, double time);

    // Holds the timer that waitingCup sets for the reload.
    Handle _onCup;
};

// Returns the item of a cup that opens later. The menu is updated when the cup opens.
MenuItem MatchMenuVisit::waitingCup(const char* title, double time)
{
    const Millis left(time - TimeUtils::now());
    // A cup 5000 ms ahead reloads the team after 6000 ms. Once the time has passed no timer is
    // set, so a rebuilt menu doesn't keep reloading.
    if (left > 0ms)
        _onCup
            = Loop::current().after(life(), left + AFTER_OPENING, [this] { cmain.creload->reload(Area::Team, side); });
    // There is no click function yet; cupItem adds one to the world cup once it is open.
    return { cmain.lang.t(title), "menu_worldcup", nullptr, 0, time };
}

MenuItem MatchMenuVisit::cupItem()
{
    const auto& lang = cmain.lang;
    const auto& team = *cmain.team;
    // The click functions capture the screens instead of this visit, so they don't depend on how
    // long the visit lives.
    auto& screens = ui;
    // The first case that fits wins: a world cup with a set time, then a cup the team plays in,
    // then one that opens later. Running matches fill the place if there is none. HCUP_MODE skips
    // the two middle cases.
    if (isSet(team.worldcupTime)) {
        auto cup = waitingCup("worldcup.title", team.worldcupTime);
        if (team.worldcupTime <= TimeUtils::now())
            cup.clickFn = [&screens] { return screens.showWorldCupMenu(); };
        return cup;
    }
    if (!C::HCUP_MODE && team.inHCup)
        return { lang.t("match.type.5"), "menu_worldcup", [&screens] { return screens.showHCup(); } };
    if (!C::HCUP_MODE && isSet(team.hcupTime))
        return waitingCup("match.type.5", team.hcupTime);
    return { lang.t("match.running.title"), "menu_tv", [&screens] { return screens.showRunningMatches(); } };
}

std::vector<MenuItem> MatchMenuVisit::items()
{
    auto& screens = ui;
    const auto& lang = cmain.lang;
    return {
        { lang.t("match.matchmaker.action.play"), "menu_training", [&screens] { return screens.showMatchmaker(); } },
        { lang.t("match.schedule.title"), "menu_schedule", [&screens] { return screens.showSchedule(); },
            cmain.team->nbUnseenMatches },
        cupItem(),
        { lang.t("league.title"), "menu_championship", [&screens] { return screens.showLeague(); } },
        { lang.t("tournament.title"), "menu_tournament", [&screens] { return screens.showTournament(); } },
        { lang.t("war.title"), "menu_guild_war", [&screens] { return screens.showWar(); },
            int(cmain.cwar->remainingMatches()) },
    };
}

Promise<Ref<VMatchMenu>> MatchMenuVisit::open()
{
    Fn<void(double)> matchBonusFn;
    // Without a bonus rate or a finance bonus the function stays empty, and the page gets no way
    // to set a match bonus.
    if (isSet(C::MATCH_BONUS_RATE()) && isSet(cmain.cbuilding->getFinanceBonus()))
        matchBonusFn = [teams = side.teams](double bonus) { teams->setMatchBonus(bonus).silent(); };
    page.setup({ .items = items(),
        .team = cmain.team,
        .helpFn = [&screens = ui] { return screens.showHelpMatch(); },
        .matchBonusFn = matchBonusFn });
    watchReloads();
    const auto shown = ui.addView(page);
    cmain.ctutorial->matchMenu(page);
    // The callback holds a reference to the page, so the menu still exists when it is returned
    // after being shown.
    return shown.then(life(), [menu = Ref<VMatchMenu>(&page)] { return menu; });
}

Promise<Ref<VMatchMenu>> CUI::showMatchMenu()
{
    log<CUI>().info("showMatchMenu");
    addBackFn("showMatchMenu", [this] { showMatchMenu(); });
    return make<MatchMenuVisit>(cmain())->open();
}

// The page with the schedule of a club, or with the matches that are being played.
class MatchesVisit : public Visit<VMatches> {
public:
    using Visit::Visit;
    Promise<> openSchedule(Ref<Team> team);
    Promise<> openRunning();

private:
    void updatePage() override;
    Promise<> show(Promise<CMatch::Matches> loading);
    void watch(const Ref<Match>& match);

    // True only for the schedule of the manager's club. It stays false for running matches, so
    // updatePage can't put the club's schedule in their place.
    bool _isOwn = false;
};

void MatchesVisit::updatePage()
{
    if (_isOwn)
        page.setup({ .matches = cmain.cmatch->matches });
}

Promise<> MatchesVisit::openSchedule(Ref<Team> team)
{
    auto& matches = *cmain.cmatch;
    _isOwn = !team || team == cmain.team;
    // Only a missing team uses getMatches. The manager's own team, when passed explicitly, goes
    // through loadMatches like any other club.
    const auto list = co_await enter(team ? matches.loadMatches(team) : matches.getMatches());
    page.setup({
        .team = team,
        .matches = list,
        .selectFn = [&screens = ui](const Ref<Match>& match) { screens.showMatchSummary(match); },
    });
    // Comes after the awaited load, so matches count as seen only once the list has been put on
    // the page.
    if (_isOwn)
        matches.saveSeenMatchTime();
    // The need to ask is checked anew each minute. A match that kicks off while the page is open
    // starts the requests, and they stop when no match in the list awaits its result.
    eachMinute([this, team] {
        page.setup({}); // "tomorrow" becomes "today" at midnight
        // Results of the manager's club come without being asked for.
        if (!_isOwn && std::ranges::any_of(page.matches(), &Match::awaitsResult))
            cmain.cserver->inBackground([&] { show(cmain.cmatch->loadMatches(team)).silent(); });
    });
    co_await arrived;
}

// The load is awaited before setup is called, so the old list stays until the new one is there,
// and also if loading fails.
Promise<> MatchesVisit::show(Promise<CMatch::Matches> loading) { page.setup({ .matches = co_await loading }); }

Promise<> MatchesVisit::openRunning()
{
    const auto list = co_await enter(cmain.cmatch->loadRunningMatches());
    page.setup({ .live = true, .matches = list, .selectFn = on(&MatchesVisit::watch) });
    // Asks without a condition, unlike the schedule, because matches can start or end at any time.
    eachMinute([this] { cmain.cserver->inBackground([&] { show(cmain.cmatch->loadRunningMatches()).silent(); }); });
    co_await arrived;
}

// A match that has ended since the list was loaded shows its summary.
void MatchesVisit::watch(const Ref<Match>& match)
{
    if (match->running)
        cmain.cfield->showLiveMatch(match).silent();
    else
        ui.showMatchSummary(match);
}

// A null team stands for the manager's own club.
Promise<> CUI::showSchedule(Ref<Team> team)
{
    log<CUI>().info("showSchedule");
    addBackFn("showSchedule", [=, this] { showSchedule(team); });
    return make<MatchesVisit>(cmain())->openSchedule(team);
}

Promise<> CUI::showRunningMatches()
{
    log<CUI>().info("showRunningMatches");
    addBackFn("showRunningMatches", [this] { showRunningMatches(); });
    return make<MatchesVisit>(cmain())->openRunning();
}

}
