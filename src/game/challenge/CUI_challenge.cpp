/*
 * Runs the page of opponents from its opening to the start of a match. open() waits for the team
 * and the list, fills the page and then keeps it current by the clock and by the signal of the
 * list. The page calls start() and replace(), which each ask the manager before they turn to the
 * server.
 */
#include "core/Promises.h"
#include "core/TimeUtils.h"
#include "game/Visit.h"
#include "game/challenge/CChallenge.h"
#include "game/challenge/VChallenges.h"
#include "game/team/CTeam.h"

// The page with the map of the opponents whom the manager may challenge.
namespace game {

class ChallengesVisit : public Visit<VChallenges> {
public:
    using Visit::Visit;
    Promise<> open();

private:
    Promise<> start(Ref<Challenge> challenge);
    Promise<> replace(Ref<Challenge> challenge);

    CChallenge& _opponents = *cmain.cchallenge;
};

Promise<> ChallengesVisit::open()
{
    const auto [team, challenges] = co_await enter(all(side.teams->getMyTeam(), _opponents.getChallenges()));
    page.setup({
        .team = team,
        .challenges = challenges,
        .rankingFn = [&screens = ui] { return screens.showRanking(); },
        .teamFn = [&screens = ui](const Ref<Team>& opponent) { return screens.showTeam(opponent, true); },
        .startFn = on(&ChallengesVisit::start),
        .replaceFn = on(&ChallengesVisit::replace),
    });
    // The wait until an opponent may be replaced ends by the clock alone, with no signal, so the
    // page checks its state each minute.
    eachMinute([this] {
        page.showState();
        if (cmain.team->salaryTime < TimeUtils::now()) // new challenges have come
            cmain.creload->reload(Area::Team, side);
    });
    // Without this, a list loaded anew, as after the start of a match, would not reach the open
    // page.
    _opponents.signalUpdated.listen(life(), [this] { page.setup({ .challenges = _opponents.challenges() }); });
    co_await arrived;
}

Promise<> ChallengesVisit::start(Ref<Challenge> challenge)
{
    co_await ui.trainingMatchConfirm(false);
    ui.showMatchSummary(co_await page.withLoading(_opponents.startChallenge(challenge->team)));
}

Promise<> ChallengesVisit::replace(Ref<Challenge> challenge)
{
    co_await confirm(cmain.lang.t("match.matchmaker.action.replace.confirm"));
    co_await page.withLoading(_opponents.replaceChallenge(challenge));
    // A replacement signals only the challenge itself, not the list, so the page is given the list
    // here.
    page.setup({ .challenges = _opponents.challenges() });
}

Promise<> CUI::showChallenges()
{
    log<CUI>().info("showChallenges");
    addBackFn("showChallenges", [this] { showChallenges(); });
    return make<ChallengesVisit>(cmain())->open();
}

}
