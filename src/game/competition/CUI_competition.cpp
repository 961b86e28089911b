/*
 * Opens the pages of challenges, leagues, cups and tournaments and carries out what the player
 * chooses on them. Most methods are coroutines with the same course: get the page, register with
 * addBackFn() how to open it again, add the view, await the data under withLoading(), call
 * setup(), and finally await the promise of addView(). The callbacks given to a page lead back
 * into methods here, so joining or leaving a tournament ends by opening its page anew. The data
 * comes from the controllers of cmain(); what stays here is a listener for challenges and a timer
 * for the start of a tournament.
 */
#include "core/Err.h"
#include "core/Promises.h"
#include "core/TimeUtils.h"
#include "game/C.h"
#include "game/CMain.h"
#include "game/CUI.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/building/CBuilding.h"
#include "game/competition/CChallenge.h"
#include "game/competition/CHCup.h"
#include "game/competition/CLeague.h"
#include "game/competition/CTournament.h"
#include "game/competition/TournamentEvent.h"
#include "game/competition/VChallenges.h"
#include "game/competition/VCustomTournamentDialog.h"
#include "game/competition/VHCup.h"
#include "game/competition/VLeague.h"
#include "game/competition/VLeagueRewards.h"
#include "game/competition/VTournament.h"
#include "game/field/CField.h"
#include "game/match/CMatch.h"
#include "game/match/VMatchMenu.h"
#include "game/match/VMatches.h"
#include "game/shell/VHeader.h"
#include "game/shell/VMain.h"
#include "game/shell/VNextMatch.h"
#include "game/team/CTeam.h"
#include "game/war/CWar.h"
#include "game/worldcup/CWorldCup.h"

// The pages of all competitions, and the menu that leads to them.
namespace game {

constexpr double TOURNAMENT_DIALOG_W = 560, TOURNAMENT_DIALOG_H = 400;

static const auto& log() { return Log::using_<CUI>(); }

Promise<> CUI::showMatchMenu()
{
    log().info("showMatchMenu");
    const auto& team = *cmain().team;
    const auto page = getDialog<VMatchMenu>();
    // Times that have passed become 0 rather than negative, and an entry can then be opened at
    // once.
    const auto until = [](double time) { return Millis(std::max(time - TimeUtils::now(), 0.0)); };
    const auto& lang = game.lang;
    // One place in the menu serves three purposes. It offers the running matches unless the world
    // cup has a time set, which comes first, or the club is in the cup or has a time set for it.
    VMenuItem::Data cup { lang.t("match.running.title"), "menu_tv", [this] { return showRunningMatches(); } };
    if (isSet(team.worldcupTime)) {
        cup = { lang.t("worldcup.title"), "menu_worldcup" };
        cup.time = until(team.worldcupTime);
        // Before that time the entry has no click action and only carries the time left.
        if (cup.time == 0ms)
            cup.clickFn = [this] { return showWorldCupMenu(); };
    } else if (!C::HCUP_MODE && (team.inHCup || isSet(team.hcupTime))) {
        cup = { lang.t("match.type.5"), "menu_worldcup" };
        if (team.inHCup)
            cup.clickFn = [this] { return showHCup(); };
        else
            cup.time = until(team.hcupTime);
    }
    // Stays empty unless both the rate and the finance bonus are set, and the page is then given
    // no function for the bonus.
    Fn<void(double)> matchBonusFn;
    if (isSet(C::MATCH_BONUS_RATE()) && isSet(cmain().cbuilding->getFinanceBonus()))
        matchBonusFn = [this](double bonus) { cmain().cteam->setMatchBonus(bonus).silent(); };
    page->setup({ .items = std::vector<VMenuItem::Data> {
                      { lang.t("match.matchmaker.action.play"), "menu_training", [this] { return showMatchmaker(); } },
                      { lang.t("match.schedule.title"), "menu_schedule", [this] { return showSchedule(); },
                          team.nbUnseenMatches },
                      cup,
                      { lang.t("league.title"), "menu_championship", [this] { return showLeague(); } },
                      { lang.t("tournament.title"), "menu_tournament", [this] { return showTournament(); } },
                      { lang.t("war.title"), "menu_guild_war", [this] { return showWar(); },
                          int(cmain().cwar->remainingMatches()) },
                  },
        .team = cmain().team,
        .helpFn = [this] { return showHelpMatch(); },
        .matchBonusFn = matchBonusFn });
    addBackFn("showMatchMenu", [this] { showMatchMenu(); });
    return addView(page);
}

// The team is taken by value because the coroutine and the back function still need it after the
// caller has gone on. Null stands for the manager's own club.
Promise<> CUI::showSchedule(Ref<Team> team)
{
    log().info("showSchedule");
    const auto page = getDialog<VMatches>();
    addBackFn("showSchedule", [=, this] { showSchedule(team); });
    // Adding the view starts before the data is there, so the page can show that it is loading.
    // Its promise is awaited at the end.
    const auto shown = addView(page);
    auto& cmatch = *cmain().cmatch;
    const auto matches = co_await page->withLoading(team ? cmatch.loadMatches(team) : cmatch.getMatches());
    page->setup({
        .team = team,
        .matches = matches,
        .selectFn = [this](const Ref<Match>& match) { showMatchSummary(match); },
    });
    // Looking at another club's schedule must not mark the manager's own matches as seen. His own
    // club may come as null or by name, and both count.
    if (!team || team == cmain().team)
        cmatch.saveSeenMatchTime();
    co_await shown;
}

Promise<> CUI::showRunningMatches()
{
    log().info("showRunningMatches");
    const auto page = getDialog<VMatches>();
    addBackFn("showRunningMatches", [this] { showRunningMatches(); });
    const auto shown = addView(page);
    const auto matches = co_await page->withLoading(cmain().cmatch->loadRunningMatches());
    page->setup({
        .live = true,
        .matches = matches,
        .selectFn = [this](const Ref<Match>& match) { watch(match); },
    });
    co_await shown;
}

// One that has ended since it was listed shows what came of it.
void CUI::watch(const Ref<Match>& match)
{
    auto& cfield = *cmain().cfield;
    if (match->running) {
        cfield.showLiveMatch(match).silent();
        return;
    }
    cfield.runLiveMatch(match);
    showMatchSummary(match);
}

Promise<> CUI::showNextLeague()
{
    // Without the main view there is no header to fill.
    if (!main)
        co_return;
    auto& panel = main->header.nextMatch();
    panel.setVisible(true);
    // The panel is cleared before the wait, so the old number of days is not left standing while
    // the new one loads.
    panel.cleanup();
    const int days = C::HCUP_MODE ? (co_await cmain().chcup->getMyHCup())->remainingDays()
                                  : (co_await cmain().cleague->getMyLeague())->remainingDays();
    panel.setup({ .diffDays = days, .clickFn = [this] { return showSchedule(); } });
}

Promise<> CUI::showLeague(Ref<Team> team, int tab)
{
    // In this mode the cup takes the place of the league, and the requested tab is dropped.
    if (C::HCUP_MODE)
        co_return co_await showHCup(team);
    log().info("showLeague");
    const auto page = getDialog<VLeague>();
    // Registers the way back again under the same name whenever the tab changes, so that going
    // back opens the tab last shown and not the one the page started with.
    const auto remember
        = [=, this](int shownTab) { addBackFn("showLeague", [=, this] { showLeague(team, shownTab); }); };
    remember(tab);
    const auto shown = addView(page);
    auto& cleague = *cmain().cleague;
    const auto league = co_await page->withLoading(team ? cleague.loadLeague(team) : cleague.getMyLeague());
    // Builds the click action of a tab that needs no further data: it switches the page and
    // remembers the tab. The page is captured as a plain pointer, so the action does not keep it
    // alive.
    const auto openTab = [=, open = page.get()](int chosen) {
        return Action([=] {
            open->setup({ .tab = chosen });
            remember(chosen);
        });
    };
    // Matches are fetched apart from the league, and only when their tab is wanted. The second
    // setup() passes nothing but the matches.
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
            // The tab opens first and fills when the matches arrive. Later clicks find them on the
            // page and load nothing.
            open->setup({ .tab = VLeague::Matches });
            remember(VLeague::Matches);
            return open->hasMatches() ? resolvedWith() : loadMatches();
        },
        .rewardsFn = openTab(VLeague::Rewards),
    });
    // A page that opens straight on this tab, as after going back, gets no click that would load
    // the matches.
    if (tab == VLeague::Matches)
        co_await loadMatches();
    co_await shown;
}

// The league is already at hand, so nothing has to be loaded and setup() can come before the view
// is added.
Promise<> CUI::showLeagueRewards(Ref<League> league)
{
    log().info("showLeagueRewards");
    const auto page = getDialog<VLeagueRewards>();
    page->setup({ .league = league, .rewards = C::leagueRewards(int(league->level)) });
    addBackFn("showLeagueRewards", [=, this] { showLeagueRewards(league); });
    return addView(page);
}

Promise<> CUI::showChallenges()
{
    log().info("showChallenges");
    const auto page = getDialog<VChallenges>();
    addBackFn("showChallenges", [this] { showChallenges(); });
    const auto shown = addView(page);
    auto& cchallenge = *cmain().cchallenge;
    // Both loads run side by side, and the page is set up once the two have arrived.
    const auto [team, challenges]
        = co_await page->withLoading(all(cmain().cteam->getMyTeam(), cchallenge.getChallenges()));
    page->setup({
        .team = team,
        .challenges = challenges,
        .rankingFn = [this] { return showRanking(); },
        .teamFn = [this](const Ref<Team>& opponent) { return showTeam(opponent, true); },
        .startFn = [this](const Ref<Challenge>& challenge) { return startChallenge(challenge); },
        .replaceFn = [this](const Ref<Challenge>& challenge) { return replaceChallenge(challenge); },
    });
    // Hands over only the new list; setup() keeps the team and the actions from the call above.
    // The listener is bound to the life of the page, which it captures as a plain pointer.
    _onChallenges = cchallenge.signalUpdated.listen(
        page->life(), [&cchallenge, open = page.get()] { open->setup({ .challenges = cchallenge.challenges() }); });
    co_await shown;
}

Promise<> CUI::startChallenge(Ref<Challenge> challenge)
{
    // Nothing is sent before this resolves. If it is rejected, the coroutine ends here and the
    // page stays as it was.
    co_await trainingMatchConfirm(false);
    const auto page = peekDialog<VChallenges>();
    const auto match = co_await page->withLoading(cmain().cchallenge->startChallenge(challenge->team));
    co_await showMatchSummary(match);
}

Promise<> CUI::replaceChallenge(Ref<Challenge> challenge)
{
    co_await showConfirm(game.lang.t("match.matchmaker.action.replace.confirm"));
    // There is no setup() here: a changed list reaches the page through the listener that
    // showChallenges() registers.
    co_await peekDialog<VChallenges>()->withLoading(cmain().cchallenge->replaceChallenge(challenge));
}

Promise<> CUI::showTournament(Ref<Team> team)
{
    log().info("showTournament");
    const auto page = getDialog<VTournament>();
    addBackFn("showTournament", [=, this] { showTournament(team); });
    const auto shown = addView(page);
    auto& ctournament = *cmain().ctournament;
    const auto own = cmain().team;
    Ref<Tournament> tournament;
    // When no team is asked for and the manager's club is in no tournament, nothing is requested.
    // The page then gets a null tournament along with the actions for joining one.
    if (team || own->inTournament)
        tournament
            = co_await page->withLoading(team ? ctournament.loadTournament(team) : ctournament.getMyTournament());
    // Kept for the callbacks, so the event they join or describe is the one that was current when
    // the page was set up.
    const auto event = own->tournamentEvent;
    page->setup({
        .team = team ? team : own,
        .tournament = tournament,
        .selectFn = [this](const Ref<Match>& match) { showMatchSummary(match); },
        .joinFn = [this] { return joinTournament(nullptr); },
        .joinCustomFn = [this] { return showJoinCustomTournament(); },
        .joinEventFn = [=, this] { return joinTournament(event); },
        .infoEventFn = [=, this]() -> Promise<> {
            // Without an event there is nothing to describe, and the click counts as done.
            if (!event)
                return resolvedWith();
            return showPopup({ { "id", event->id.empty() ? "tournament" : event->id }, { "type", "webview" },
                { "url", event->url } });
        },
        .leaveFn = [this] { return leaveTournament(); },
    });
    // Only the manager's own tournament is watched, and only before it starts. With 60 s to go,
    // the page is opened again after 61 s, so the start has passed by then.
    if (tournament && (!team || team == own) && tournament->startTime > TimeUtils::now())
        _tournamentStart
            = delayedCall(life(), Millis(tournament->startTime - TimeUtils::now()) + 1s, [this, open = page.get()] {
                  // The player may have moved on in the meantime, and must not be pulled back to
                  // this page.
                  if (main->views.current.get() == open)
                      showTournament();
              });
    co_await shown;
}

// A special one may cost something.
Promise<> CUI::joinTournament(Ref<TournamentEvent> event)
{
    // No event, or one with a price of 0, is joined without asking.
    if (event && event->price) {
        const auto price = theme().createIconLabel(make<Image>(G::theme().texture("icon_premium")));
        price->setText(game.lang.number(event->price));
        co_await showConfirm(game.lang.t("tournament.action.join.confirm"), { .price = price });
    }
    const auto page = peekDialog<VTournament>();
    co_await page->withLoading(cmain().ctournament->joinTournament(event ? event->code : ""), 0ms);
    // Opens the page again from the start, which loads the tournament that has just been joined.
    co_await showTournament();
}

Promise<> CUI::leaveTournament()
{
    auto& ctournament = *cmain().ctournament;
    // Leaving a finished tournament needs no confirmation.
    if (!ctournament.tournament->finished())
        co_await showConfirm(game.lang.t("tournament.action.leave.confirm"));
    co_await peekDialog<VTournament>()->withLoading(ctournament.leaveTournament(), 0ms);
    co_await showTournament();
}

Promise<> CUI::showJoinCustomTournament()
{
    log().info("showJoinCustomTournament");
    const auto dialog = getDialog<VCustomTournamentDialog>();
    dialog->setup({
        .maxTeams = std::vector { 4, 8, 16, 32 },
        .waitTimes = std::vector { C::DAY, 2 * C::DAY, 3 * C::DAY },
        .creationPrice = C::TOURNAMENT_CREATE_PRICE(),
        .joinFn =
            [this](const std::string& code) {
                // The request is already under way when its promise is handed on. Joining passes
                // false, since only the creator has to be told the code.
                return enterCustomTournament(cmain().ctournament->joinTournament(code), false);
            },
        .createFn =
            [this](int maxTeams, double waitTime) {
                return enterCustomTournament(cmain().ctournament->createTournament(maxTeams, waitTime), true);
            },
    });
    dialog->resize(TOURNAMENT_DIALOG_W, TOURNAMENT_DIALOG_H);
    showDialog(dialog, false);
    // The promise settles apart from any success: enterCustomTournament() opens the tournament
    // page by itself. The failure thrown next tells whoever awaits this method that it has no
    // result of its own to act on.
    co_await dialog->promise();
    throw Failure(Err::CANCELLED);
}

// The dialog stays open when that fails.
Promise<> CUI::enterCustomTournament(Promise<Ref<Tournament>> entering, bool isNew)
{
    // A rejected request throws here, before hideDialog() is reached, so the player can try again.
    const auto tournament = co_await entering;
    hideDialog(peekDialog<VCustomTournamentDialog>());
    if (isNew)
        showAlert(game.lang.t("tournament.custom.code") + ": " + tournament->code);
    co_await showTournament();
}

Promise<> CUI::showHCup(Ref<Team> team)
{
    log().info("showHCup");
    const auto page = getDialog<VHCup>();
    addBackFn("showHCup", [=, this] { showHCup(team); });
    const auto shown = addView(page);
    auto& chcup = *cmain().chcup;
    // A team in the world cup gets that cup, any other team its own cup, and null the manager's.
    // The order matters, because the second test would also accept a team in the world cup.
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
