#include "core/Promises.h"
#include "game/CMain.h"
#include "game/Visit.h"
#include "game/building/VBuildings.h"
#include "game/facebook/CFacebook.h"
#include "game/field/CField.h"
#include "game/match/CMatch.h"
#include "game/match/CStatistics.h"
#include "game/match/Match.h"
#include "game/match/VMatchSummary.h"
#include "game/shell/VHeader.h"
#include "game/shell/VMain.h"
#include "game/shell/VNextMatch.h"
#include "game/team/CTeam.h"

namespace game {

void CUI::showNextMatch(const Ref<Match>& match)
{
    if (!main)
        return;
    _onNextLeague.end();
    auto& panel = main->header.nextMatch();
    panel.setVisible(true);
    // A live match that is announced again keeps its clock.
    if (panel.match() != match)
        panel.cleanup();
    panel.setup({ .match = match, .clickFn = [this, match] {
                     return leavePage([this, match] {
                         return match && match->running ? cmain().cfield->showLiveMatch(match) : showSchedule();
                     });
                 } });
    main->map.setup({ .nextMatch = match });
}

void CUI::hideNextMatch()
{
    if (!main)
        return;
    _onNextLeague.end();
    main->header.nextMatch().setVisible(false);
}

void CUI::updateNextMatchTimer(const Match& match, double time)
{
    if (main && main->header.nextMatch().match().get() == &match)
        main->header.nextMatch().updateTimer(time);
}

// The page of one match, before and after the match is played.
class SummaryVisit : public Visit<VMatchSummary> {
public:
    using Visit::Visit;
    Promise<> open(Ref<Match> match, Value replay, Ref<StatisticMatch> statistics);

private:
    Promise<> load();
    Promise<> watch();
    Promise<> showResult();
    void markSeen();
    bool isGone() const { return !_replay && _match->finished(); }
    Promise<> share() { return cmain.cfacebook->shareMatch(_match); }

    Ref<Match> _match;
    Value _replay; // undefined until the match is over
    Ref<StatisticMatch> _statistics;
};

Promise<> SummaryVisit::open(Ref<Match> match, Value replay, Ref<StatisticMatch> statistics)
{
    _match = match;
    _replay = replay;
    _statistics = statistics;
    markSeen();
    co_await enter(load());
    page.setup({
        .match = match,
        .stats = _statistics,
        .showFn = isGone() ? nullptr : Action(on(&SummaryVisit::watch)),
        .selectPlayerFn = [&screens = ui](const Ref<Player>& player) { screens.showPlayer(player); },
        .selectTeamFn = [&screens = ui](const Ref<Team>& team) { screens.showTeam(team); },
        .shareFn = match->own() ? Action(on(&SummaryVisit::share)) : nullptr,
    });
    if (match->relativeTime() > 0)
        match->signalStart.listen(life(), [this] { watch(); });
    if (!match->finished()) {
        cmain.cfield->killLiveMatches(match); // also this match as an earlier list has described it
        cmain.cfield->runLiveMatch(match);
        match->signalEnd.listen(life(), [this] { showResult().silent(); });
    }
    // Coming back to this page needs no second download of the replay.
    ui.addBackFn("showMatchSummary", [&screens = ui, match, known = _replay, counted = _statistics] {
        screens.showMatchSummary(match, known, counted);
    });
    co_await arrived;
}

// Loads the replay, if the match is over, and the clubs. Without a replay the page still shows the clubs, and the
// button to watch tries again.
Promise<> SummaryVisit::load()
{
    auto& teams = *cmain.cteam;
    const auto clubs = all(teams.getTeam(_match->dom->teamId()), teams.getTeam(_match->ext->teamId()));
    try {
        if (isGone())
            _replay = co_await cmain.cmatch->loadReplay(_match);
        if (_replay && !_statistics)
            _statistics = cmain.cstatistics->analyzeReplay(_replay);
    } catch (const Failure& failure) {
        if (!failure.code().starts_with("match."))
            throw;
    }
    // A match from the chat only has the names of its clubs.
    std::tie(_match->dom->team, _match->ext->team) = co_await clubs;
}

// Shows how a match went that has ended while the page was open.
Promise<> SummaryVisit::showResult()
{
    markSeen();
    co_await load();
    page.setup({ .stats = _statistics });
}

void SummaryVisit::markSeen()
{
    if (!_match->own() || !_match->finished())
        return;
    cmain.cmatch->checkUnseenMatches();
    cmain.cmatch->saveSeenMatchTime();
}

Promise<> SummaryVisit::watch()
{
    // The match may have ended since the page opened.
    if (isGone())
        co_await page.withLoading(load());
    if (isGone())
        page.setup({ .showFn = nullptr });
    else if (_replay)
        cmain.cfield->showReplay(_match, _replay, _statistics);
    else
        cmain.cfield->showLiveMatch(_match);
}

Promise<> CUI::showMatchSummary(Ref<Match> match, Value replay, Ref<StatisticMatch> statistics)
{
    log<CUI>().info("showMatchSummary", match->matchId);
    addBackFn("showMatchSummary", [=, this] { showMatchSummary(match, replay, statistics); });
    return make<SummaryVisit>(cmain())->open(match, replay, statistics);
}

}
