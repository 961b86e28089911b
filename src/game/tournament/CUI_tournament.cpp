#include "core/Err.h"
#include "core/LangUtils.h"
#include "core/TimeUtils.h"
#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/Visit.h"
#include "game/team/CTeam.h"
#include "game/tournament/CTournament.h"
#include "game/tournament/TournamentEvent.h"
#include "game/tournament/VCustomTournamentDialog.h"
#include "game/tournament/VTournament.h"

#include <algorithm>

// The screens of public, private and special tournaments.
namespace game {

constexpr double TOURNAMENT_DIALOG_W = 560, TOURNAMENT_DIALOG_H = 400;

// The page with a club's tournament, or with the ways to join one.
class TournamentVisit : public Visit<VTournament> {
public:
    using Visit::Visit;
    Promise<> open(Ref<Team> team);

private:
    void updatePage() override;
    Promise<Ref<Tournament>> load(Ref<Team> team);
    void loadResults();
    void awaitEvent();
    void reopenAfter(double time);
    Promise<> join();
    Promise<> joinEvent();
    Promise<> showEvent();
    Promise<> leave();

    CTournament& _tournaments = *cmain.ctournament;
    Ref<Tournament> _shown; // null if the page offers tournaments to join
    Handle _onStart;
};

void TournamentVisit::updatePage()
{
    const bool showsOwn = _shown == _tournaments.tournament;
    const bool isOutdated = cmain.team->inTournament ? !_shown : showsOwn;
    if (isOutdated)
        return void(ui.showTournament());
    page.update();
    awaitEvent();
}

Promise<Ref<Tournament>> TournamentVisit::load(Ref<Team> team)
{
    if (team)
        co_return co_await _tournaments.loadTournament(team);
    // Loads the next event if the present one has begun.
    if (const auto event = cmain.team->tournamentEvent; event && event->relativeTime() < 0)
        co_await cmain.cteam->loadTeam();
    co_return cmain.team->inTournament ? co_await _tournaments.getMyTournament() : nullptr;
}

Promise<> TournamentVisit::open(Ref<Team> team)
{
    const auto tournament = _shown = co_await enter(load(team));
    page.setup({
        .team = team ? team : cmain.team,
        .tournament = tournament,
        .selectFn = [&screens = ui](const Ref<Match>& match) { screens.showMatchSummary(match); },
        .joinFn = on(&TournamentVisit::join),
        .joinCustomFn = [&screens = ui] { return screens.showJoinCustomTournament(); },
        .joinEventFn = on(&TournamentVisit::joinEvent),
        .infoEventFn = on(&TournamentVisit::showEvent),
        .leaveFn = on(&TournamentVisit::leave),
    });
    if (tournament && tournament->own) {
        reopenAfter(tournament->startTime);
        if (!tournament->started())
            keepLoading(Area::Tournament); // shows which clubs have joined
        eachMinute([this] {
            page.update(); // "tomorrow" becomes "today" at midnight
            loadResults();
        });
    }
    awaitEvent();
    // Shows the tournament when the club has joined one, in whatever way, even if the manager didn't wait for the
    // reply.
    if (!tournament)
        _tournaments.tournament->signalUpdated.listen(life(), [this] {
            if (cmain.team->inTournament)
                ui.showTournament();
        });
    co_await arrived;
}

// Other matches of a round may end later than the manager's.
void TournamentVisit::loadResults()
{
    const auto isAwaited = [](const Ref<Match>& match) { return match && match->awaitsResult(); };
    if (std::ranges::any_of(_shown->steps, [&](const auto& round) { return std::ranges::any_of(round, isAwaited); }))
        cmain.creload->reload(Area::Tournament, side);
}

// A special tournament may also be announced while the page is open.
void TournamentVisit::awaitEvent()
{
    if (const auto& event = cmain.team->tournamentEvent; event && !_shown)
        reopenAfter(event->startTime);
}

// Opens the page again when the tournament has begun.
void TournamentVisit::reopenAfter(double time)
{
    if (time > TimeUtils::now())
        _onStart
            = delayedCall(life(), Millis(time - TimeUtils::now()) + 1s, [&screens = ui] { screens.showTournament(); });
}

Promise<> TournamentVisit::join() { return page.withLoading(Promise<>(_tournaments.joinTournament("")), 0ms); }

// Joins the event. If it has a price, the manager must confirm.
Promise<> TournamentVisit::joinEvent()
{
    const auto event = cmain.team->tournamentEvent;
    if (!event)
        co_return page.update();
    const auto code = event->code; // the next event may take its place while the manager is asked
    if (event->price) {
        const auto price = G::theme().createIconLabel(make<Image>(G::theme().texture("icon_premium")));
        price->setText(cmain.lang.number(event->price));
        co_await confirm(cmain.lang.t("tournament.action.join.confirm"), { .price = price });
    }
    co_await page.withLoading(_tournaments.joinTournament(code), 0ms);
}

Promise<> TournamentVisit::showEvent()
{
    const auto& event = cmain.team->tournamentEvent;
    if (!event)
        return resolvedWith();
    return ui.showPopup(
        { { "id", event->id.empty() ? "tournament" : event->id }, { "type", "webview" }, { "url", event->url } });
}

Promise<> TournamentVisit::leave()
{
    // On another device, the manager may have left this tournament and joined the next.
    const auto tournament = co_await page.withLoading(_tournaments.loadTournament());
    const auto waits = [&] {
        return tournament && tournament->event && tournament->startTime - Tournament::DRAW_TIME > TimeUtils::now();
    };
    const bool waited = waits();
    if (tournament && !tournament->finished())
        co_await confirm(cmain.lang.t("tournament.action.leave.confirm"));
    // From the start on, the price of a special tournament isn't given back.
    if (waited && !waits())
        co_return void(ui.showTournament());
    co_await page.withLoading(_tournaments.leaveTournament(), 0ms);
    ui.showTournament();
}

Promise<> CUI::showTournament(Ref<Team> team)
{
    log<CUI>().info("showTournament");
    addBackFn("showTournament", [=, this] { showTournament(team); });
    return make<TournamentVisit>(cmain())->open(team);
}

// The dialog to join a private tournament by its code, or to create one. If that fails, the dialog stays open.
class CustomTournamentVisit : public Visit<VCustomTournamentDialog> {
public:
    using Visit::Visit;
    Promise<> open();

private:
    Promise<> join(std::string code);
    Promise<> create(int maxTeams, double waitTime);

    CTournament& _tournaments = *cmain.ctournament;
};

Promise<> CustomTournamentVisit::open()
{
    page.setup({
        .maxTeams = std::vector { 4, 8, 16, 32 },
        .waitTimes = std::vector { C::DAY, 2 * C::DAY, 3 * C::DAY },
        .creationPrice = C::TOURNAMENT_CREATE_PRICE(),
        .joinFn = on(&CustomTournamentVisit::join),
        .createFn = on(&CustomTournamentVisit::create),
    });
    page.resize(TOURNAMENT_DIALOG_W, TOURNAMENT_DIALOG_H);
    ui.showDialog(page, false);
    return page.promise().then([](bool) { throw Failure(Err::CANCELLED); });
}

Promise<> CustomTournamentVisit::join(std::string code)
{
    co_await _tournaments.joinTournament(code);
    ui.hideDialog(page);
}

Promise<> CustomTournamentVisit::create(int maxTeams, double waitTime)
{
    const auto tournament = co_await _tournaments.createTournament(maxTeams, waitTime);
    ui.hideDialog(page);
    ui.showAlert(LangUtils::label(cmain.lang, "tournament.custom.code", tournament->code));
}

Promise<> CUI::showJoinCustomTournament()
{
    log<CUI>().info("showJoinCustomTournament");
    return make<CustomTournamentVisit>(cmain())->open();
}

}
