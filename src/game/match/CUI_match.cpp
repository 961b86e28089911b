#include "core/Promises.h"
#include "game/CMain.h"
#include "game/CUI.h"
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

static const auto& log() { return Log::using_<CUI>(); }

void CUI::showNextMatch(const Ref<Match>& match)
{
    if (!main)
        return;
    auto& panel = main->header.nextMatch();
    panel.setVisible(true);
    panel.cleanup();
    panel.setup({ .match = match, .clickFn = [this, match] {
                     return match && match->running ? cmain().cfield->showLiveMatch(match) : showSchedule();
                 } });
    main->map.setup({ .nextMatch = match });
}

void CUI::updateNextMatchTimer(double time)
{
    if (main)
        main->header.nextMatch().updateTimer(time);
}

Promise<> CUI::showMatchSummary(Ref<Match> match, Value replay, Ref<StatisticMatch> statistics)
{
    log().info("showMatchSummary", match->matchId);
    auto& matches = *cmain().cmatch;
    auto& teams = *cmain().cteam;
    auto& field = *cmain().cfield;
    const auto page = getDialog<VMatchSummary>();
    addBackFn("showMatchSummary", [=, this] { showMatchSummary(match, replay, statistics); });
    if (match->own() && match->finished()) {
        matches.checkUnseenMatches();
        matches.saveSeenMatchTime();
    }
    const auto shown = addView(page);
    try {
        const bool isMissing = !replay && match->finished();
        const auto loaded = co_await page->withLoading(all(isMissing ? matches.loadReplay(match) : resolvedWith(replay),
            teams.getTeam(match->dom->teamId()), teams.getTeam(match->ext->teamId())));
        replay = std::get<0>(loaded);
    } catch (const Failure& failure) {
        if (failure.isCancelled())
            throw;
        replay = {};
    }
    if (replay && !statistics)
        statistics = cmain().cstatistics->analyzeReplay(replay);
    const auto watch
        = [=, &field] { return replay ? field.showReplay(match, replay, statistics) : field.showLiveMatch(match); };
    page->setup({
        .match = match,
        .stats = statistics,
        .showFn = watch,
        .selectPlayerFn = [this](const Ref<Player>& player) { showPlayer(player); },
        .selectTeamFn = [this](const Ref<Team>& team) { showTeam(team); },
        .shareFn = match->own() ? Action([=, this] { return cmain().cfacebook->shareMatch(match); }) : nullptr,
    });
    if (match->relativeTime() > 0)
        match->signalStart.listen(*untilLeft(*page), [=, &field] { field.showLiveMatch(match).silent(); });
    addBackFn("showMatchSummary", [=, this] { showMatchSummary(match, replay, statistics); });
    co_await shown;
}

}
