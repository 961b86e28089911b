#include "core/Promises.h"
#include "game/CMain.h"
#include "game/CUI.h"
#include "game/challenge/CChallenge.h"
#include "game/challenge/VChallenges.h"
#include "game/team/CTeam.h"

// The opponents of the day, on their map.
namespace game {

static const auto& log() { return Log::using_<CUI>(); }

Promise<> CUI::showChallenges()
{
    log().info("showChallenges");
    const auto page = getDialog<VChallenges>();
    addBackFn("showChallenges", [this] { showChallenges(); });
    const auto shown = addView(page);
    auto& cchallenge = *cmain().cchallenge;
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
    _onChallenges = cchallenge.signalUpdated.listen(
        page->life(), [&cchallenge, open = page.get()] { open->setup({ .challenges = cchallenge.challenges() }); });
    co_await shown;
}

Promise<> CUI::startChallenge(Ref<Challenge> challenge)
{
    co_await trainingMatchConfirm(false);
    const auto page = peekDialog<VChallenges>();
    const auto match = co_await page->withLoading(cmain().cchallenge->startChallenge(challenge->team));
    co_await showMatchSummary(match);
}

Promise<> CUI::replaceChallenge(Ref<Challenge> challenge)
{
    co_await showConfirm(game.lang.t("match.matchmaker.action.replace.confirm"));
    co_await peekDialog<VChallenges>()->withLoading(cmain().cchallenge->replaceChallenge(challenge));
}

}
