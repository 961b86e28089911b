/*
 * Opens the page of the war and connects it to the data. showWar() makes a visit whose open()
 * loads club, guild and war, fills the page and sets a timer for the end of the phase. The timer
 * reloads the war, whose update signal then sets the next timer. A swap first asks for a club
 * through showWarSubstitutes() and then sends it to the server.
 */
#include "core/ArrayUtils.h"
#include "core/Promises.h"
#include "game/C.h"
#include "game/CServer.h"
#include "game/Visit.h"
#include "game/building/CBuilding.h"
#include "game/guild/CGuild.h"
#include "game/team/CTeam.h"
#include "game/war/CWar.h"
#include "game/war/VWar.h"
#include "game/war/VWarSubstitutes.h"

namespace game {

// Added to the time left, so that the reload comes after the end of the phase: with 5000 ms left,
// it starts after 6000 ms.
constexpr Millis AFTER_PHASE = 1s;
constexpr double SUBSTITUTES_W = 660, SUBSTITUTES_H = 440;

// The page with the war of the manager's guild.
class WarVisit : public Visit<VWar> {
public:
    using Visit::Visit;
    // With `afresh`, selects the tab that matters in the present phase.
    Promise<> open(bool afresh);

private:
    // CWar starts with an empty War object, not null, so the guild tells whether there is a war to
    // show.
    void updatePage() override { page.setup({ .war = cmain.team->guild ? cmain.cwar->war : nullptr }); }
    Promise<Ref<Team>> load();
    // Reloads the war when its next phase begins.
    void reloadAtNextPhase();
    void showFighter(const Ref<WarTeam>& fighter) { ui.showTeam(fighter->team, false, true).silent(); }
    Promise<> swap(Ref<WarTeam> fighter);
    Promise<> attack(Ref<Team> opponent);

    Handle _onPhase;
};

// Loads the manager's club, its guild and their war.
Promise<Ref<Team>> WarVisit::load()
{
    const auto team = co_await side.teams->getMyTeam();
    if (team->guild)
        co_await all(cmain.cguild->getMyGuild(), cmain.cwar->getMyWar(true));
    co_return team;
}

void WarVisit::reloadAtNextPhase()
{
    const double left = cmain.cwar->war->relativeEndTime();
    // Ends the former timer first, so repeated updates leave one at most. With no time left, none
    // is set until the war is updated again.
    _onPhase.end();
    if (left > 0)
        _onPhase = Loop::current().after(
            life(), Millis(left) + AFTER_PHASE, [this] { cmain.creload->reload(Area::War, side); });
}

Promise<> WarVisit::open(bool afresh)
{
    if (afresh)
        page.war = nullptr;
    const auto team = co_await enter(load());
    // A draw earns a share of the reward for a victory: with 100 and a rate of 0.5, the row holds
    // 100, 50 and 0.
    const double victory = cmain.cbuilding->getWarReward();
    page.setup({
        .war = team->guild ? cmain.cwar->war : nullptr,
        .team = team,
        .rewards = std::vector<VMatchmakerRewardItem::Reward> { { std::string(C::WAR_REWARD_TYPE().text()),
            { victory, victory * C::WAR_DRAW_RATE(), 0 } } },
        .selectGuildFn = [&screens = ui](const Ref<Guild>& guild) { screens.showGuild(guild); },
        .selectTeamFn = on(&WarVisit::showFighter),
        .selectMatchFn = [&screens = ui](const Ref<Match>& match) { screens.showMatchSummary(match); },
        .swapFn = on(&WarVisit::swap),
        .challengeFn = on(&WarVisit::attack),
        .searchFn = [&wars = *cmain.cwar] { return wars.joinWar(); },
        .rankingFn = [&screens = ui] { return screens.showGuildsRanking("warPoints"); },
    });
    // Each load of the manager's own war fills the same object, so this listener hears of later
    // loads, too. The direct call after it covers the war that load() has already brought.
    cmain.cwar->war->signalUpdated.listen(life(), [this] { reloadAtNextPhase(); });
    reloadAtNextPhase();
    if (team->guild)
        keepLoading(Area::War);
    co_await arrived;
}

Promise<> WarVisit::swap(Ref<WarTeam> fighter)
{
    const auto substitute = co_await ui.showWarSubstitutes(fighter);
    // Only the exchange runs under the loading display, not the time the manager takes to choose.
    co_await page.withLoading(cmain.cwar->swapTeams(fighter, substitute));
}

Promise<> WarVisit::attack(Ref<Team> opponent)
{
    co_await ui.trainingMatchConfirm();
    ui.showMatchSummary(co_await page.withLoading(cmain.cwar->playWarMatch(opponent)));
}

Promise<> CUI::showWar(bool reset)
{
    log<CUI>().info("showWar");
    addBackFn("showWar", [this] { showWar(false); });
    return make<WarVisit>(cmain())->open(reset);
}

Promise<Ref<Team>> CUI::showWarSubstitutes(Ref<WarTeam> warTeam)
{
    log<CUI>().info("showWarSubstitutes", warTeam->teamId());
    const auto dialog = getDialog<VWarSubstitutes>();
    dialog->isModal = true;
    const auto [war, guild] = co_await all(cmain().cwar->getMyWar(), cmain().cguild->getMyGuild());
    // Keeps the members that aren't in the war yet: of 12 with 10 in it, 2 can be chosen.
    const auto candidates
        = ArrayUtils::filter(guild->teams, [&war](const auto& member) { return !war->getWarTeam(member->team()); });
    cmain().cserver->inBackground([&] {
        for (const auto& member : candidates)
            cmain().cteam->getTeam(member->teamId()).silent();
    });
    // Holds the clubs that the dialog shows, since the game forgets those that leave the guild.
    const auto clubs = ArrayUtils::pluck(candidates, &GuildTeam::team);
    // Awaiting the answer here keeps the locals of this coroutine alive until then, `clubs` among
    // them.
    co_return co_await ask<Ref<Team>>(dialog, [&](auto choose) {
        dialog->setup({
            .guild = guild,
            .teams = candidates,
            .selectFn =
                [=, this, asking = dialog.get()](const Ref<GuildTeam>& member) {
                    // A tap doesn't answer yet: choose() runs only after the confirmation.
                    const auto substitute = member->team();
                    showConfirm(game.lang.t("war.action.swap.confirm",
                                    { { "team1", warTeam->team->name() }, { "team2", substitute->name() } }))
                        .then(asking->life(), [=] { choose(substitute); })
                        .silent();
                },
        });
        dialog->resize(SUBSTITUTES_W, SUBSTITUTES_H);
    });
}

}
