#include "core/Err.h"
#include "core/Promises.h"
#include "game/C.h"
#include "game/CMain.h"
#include "game/CUI.h"
#include "game/building/CBuilding.h"
#include "game/guild/CGuild.h"
#include "game/team/CTeam.h"
#include "game/war/CWar.h"
#include "game/war/VWar.h"
#include "game/war/VWarSubstitutes.h"

// The war of the player's guild.
namespace game {

constexpr double SUBSTITUTES_W = 660, SUBSTITUTES_H = 440;

static const auto& log() { return Log::using_<CUI>(); }

Promise<> CUI::showWar(bool reset)
{
    log().info("showWar");
    const auto page = getDialog<VWar>();
    if (reset)
        page->war = nullptr;
    addBackFn("showWar", [this] { showWar(false); });
    const auto shown = addView(page);
    const auto team = co_await page->withLoading(cmain().cteam->getMyTeam());
    Ref<War> war;
    if (team->guild) {
        const auto loaded = co_await page->withLoading(all(cmain().cguild->getMyGuild(), cmain().cwar->getMyWar(true)));
        war = std::get<1>(loaded);
    }
    const double victory = cmain().cbuilding->getWarReward();
    page->setup({
        .war = war,
        .team = team,
        .rewards = std::vector<VMatchmakerRewardItem::Reward> { { std::string(C::WAR_REWARD_TYPE().text()),
            { victory, victory * C::WAR_DRAW_RATE(), 0 } } },
        .selectGuildFn = [this](const Ref<Guild>& guild) { showGuild(guild); },
        .selectTeamFn
        = [this, asked = page.get()](const Ref<Team>& club) { showTeam(club, false, asked->canPlay()).silent(); },
        .selectMatchFn = [this](const Ref<Match>& match) { showMatchSummary(match); },
        .swapFn = [this](const Ref<WarTeam>& fighter) { swapWarTeams(fighter).silent(); },
        .challengeFn = [this](const Ref<Team>& opponent) { playWarMatch(opponent).silent(); },
        .searchFn = [this] { return cmain().cwar->joinWar(); },
        .rankingFn = [this] { return showGuildsRanking("warPoints"); },
    });
    co_await shown;
}

Promise<> CUI::swapWarTeams(Ref<WarTeam> warTeam)
{
    const auto team = co_await showWarSubstitutes(warTeam);
    co_await peekDialog<VWar>()->withLoading(cmain().cwar->swapTeams(warTeam, team));
}

Promise<> CUI::playWarMatch(Ref<Team> opponent)
{
    co_await trainingMatchConfirm();
    const auto match = co_await peekDialog<VWar>()->withLoading(cmain().cwar->playWarMatch(opponent));
    co_await showMatchSummary(match);
}

Promise<Ref<Team>> CUI::showWarSubstitutes(Ref<WarTeam> warTeam)
{
    log().info("showWarSubstitutes", warTeam->teamId());
    const auto dialog = getDialog<VWarSubstitutes>();
    dialog->isModal = true;
    const auto [war, guild] = co_await all(cmain().cwar->getMyWar(), cmain().cguild->getMyGuild());
    std::vector<Ref<GuildTeam>> candidates;
    for (const auto& member : guild->teams) {
        const auto fighter = war->getWarTeam(member->team());
        if (fighter && std::ranges::count(war->teams, fighter))
            continue;
        candidates.push_back(member);
        cmain().cteam->getTeam(member->teamId()).silent();
    }
    const Deferred<Ref<Team>> chosen;
    dialog->setup({
        .guild = guild,
        .teams = candidates,
        .selectFn =
            [=, this, asking = dialog.get()](const Ref<GuildTeam>& member) {
                const auto substitute = member->team();
                showConfirm(game.lang.t("war.action.swap.confirm",
                                { { "team1", warTeam->team->name() }, { "team2", substitute->name() } }))
                    .then(asking->life(),
                        [=, this] {
                            chosen.resolve(substitute);
                            hideDialog(asking);
                        })
                    .silent();
            },
    });
    dialog->resize(SUBSTITUTES_W, SUBSTITUTES_H);
    showDialog(dialog, false);
    dialog->promise().after([chosen] { chosen.reject(Err::CANCELLED); });
    co_return co_await chosen.promise();
}

}
