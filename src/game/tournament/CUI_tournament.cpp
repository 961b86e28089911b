#include "core/Err.h"
#include "core/Promises.h"
#include "core/TimeUtils.h"
#include "game/C.h"
#include "game/CMain.h"
#include "game/CUI.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/shell/VHeader.h"
#include "game/shell/VMain.h"
#include "game/shell/VNextMatch.h"
#include "game/team/Team.h"
#include "game/tournament/CTournament.h"
#include "game/tournament/TournamentEvent.h"
#include "game/tournament/VCustomTournamentDialog.h"
#include "game/tournament/VTournament.h"

// Tournaments, those of players among them.
namespace game {

constexpr double TOURNAMENT_DIALOG_W = 560, TOURNAMENT_DIALOG_H = 400;

static const auto& log() { return Log::using_<CUI>(); }

Promise<> CUI::showTournament(Ref<Team> team)
{
    log().info("showTournament");
    const auto page = getDialog<VTournament>();
    addBackFn("showTournament", [=, this] { showTournament(team); });
    const auto shown = addView(page);
    auto& ctournament = *cmain().ctournament;
    const auto own = cmain().team;
    Ref<Tournament> tournament;
    if (team || own->inTournament)
        tournament
            = co_await page->withLoading(team ? ctournament.loadTournament(team) : ctournament.getMyTournament());
    const auto event = own->tournamentEvent;
    page->setup({
        .team = team ? team : own,
        .tournament = tournament,
        .selectFn = [this](const Ref<Match>& match) { showMatchSummary(match); },
        .joinFn = [this] { return joinTournament(nullptr); },
        .joinCustomFn = [this] { return showJoinCustomTournament(); },
        .joinEventFn = [=, this] { return joinTournament(event); },
        .infoEventFn = [=, this]() -> Promise<> {
            if (!event)
                return resolvedWith();
            return showPopup({ { "id", event->id.empty() ? "tournament" : event->id }, { "type", "webview" },
                { "url", event->url } });
        },
        .leaveFn = [this] { return leaveTournament(); },
    });
    if (tournament && (!team || team == own) && tournament->startTime > TimeUtils::now())
        _tournamentStart
            = delayedCall(life(), Millis(tournament->startTime - TimeUtils::now()) + 1s, [this, open = page.get()] {
                  if (main->views.current.get() == open)
                      showTournament();
              });
    co_await shown;
}

// A special one may cost something.
Promise<> CUI::joinTournament(Ref<TournamentEvent> event)
{
    if (event && event->price) {
        const auto price = theme().createIconLabel(make<Image>(G::theme().texture("icon_premium")));
        price->setText(game.lang.number(event->price));
        co_await showConfirm(game.lang.t("tournament.action.join.confirm"), { .price = price });
    }
    const auto page = peekDialog<VTournament>();
    co_await page->withLoading(cmain().ctournament->joinTournament(event ? event->code : ""), 0ms);
    co_await showTournament();
}

Promise<> CUI::leaveTournament()
{
    auto& ctournament = *cmain().ctournament;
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
                return enterCustomTournament(cmain().ctournament->joinTournament(code), false);
            },
        .createFn =
            [this](int maxTeams, double waitTime) {
                return enterCustomTournament(cmain().ctournament->createTournament(maxTeams, waitTime), true);
            },
    });
    dialog->resize(TOURNAMENT_DIALOG_W, TOURNAMENT_DIALOG_H);
    showDialog(dialog, false);
    co_await dialog->promise();
    throw Failure(Err::CANCELLED);
}

// The dialog stays open when that fails.
Promise<> CUI::enterCustomTournament(Promise<Ref<Tournament>> entering, bool isNew)
{
    const auto tournament = co_await entering;
    hideDialog(peekDialog<VCustomTournamentDialog>());
    if (isNew)
        showAlert(game.lang.t("tournament.custom.code") + ": " + tournament->code);
    co_await showTournament();
}

}
