#include "core/Promises.h"
#include "core/TimeUtils.h"
#include "game/C.h"
#include "game/CMain.h"
#include "game/CUI.h"
#include "game/building/CBuilding.h"
#include "game/field/CField.h"
#include "game/match/CMatch.h"
#include "game/match/VMatchMenu.h"
#include "game/match/VMatches.h"
#include "game/team/CTeam.h"
#include "game/war/CWar.h"

// The ways to all kinds of matches.
namespace game {

static const auto& log() { return Log::using_<CUI>(); }

Promise<> CUI::showMatchMenu()
{
    log().info("showMatchMenu");
    const auto& team = *cmain().team;
    const auto page = getDialog<VMatchMenu>();
    const auto until = [](double time) { return Millis(std::max(time - TimeUtils::now(), 0.0)); };
    const auto& lang = game.lang;
    VMenuItem::Data cup { lang.t("match.running.title"), "menu_tv", [this] { return showRunningMatches(); } };
    if (isSet(team.worldcupTime)) {
        cup = { lang.t("worldcup.title"), "menu_worldcup" };
        cup.time = until(team.worldcupTime);
        if (cup.time == 0ms)
            cup.clickFn = [this] { return showWorldCupMenu(); };
    } else if (!C::HCUP_MODE && (team.inHCup || isSet(team.hcupTime))) {
        cup = { lang.t("match.type.5"), "menu_worldcup" };
        if (team.inHCup)
            cup.clickFn = [this] { return showHCup(); };
        else
            cup.time = until(team.hcupTime);
    }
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

Promise<> CUI::showSchedule(Ref<Team> team)
{
    log().info("showSchedule");
    const auto page = getDialog<VMatches>();
    addBackFn("showSchedule", [=, this] { showSchedule(team); });
    const auto shown = addView(page);
    auto& cmatch = *cmain().cmatch;
    const auto matches = co_await page->withLoading(team ? cmatch.loadMatches(team) : cmatch.getMatches());
    page->setup({
        .team = team,
        .matches = matches,
        .selectFn = [this](const Ref<Match>& match) { showMatchSummary(match); },
    });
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

}
