#include "game/CMain.h"
#include "game/CUI.h"
#include "game/achievement/CAchievement.h"
#include "game/achievement/VAchievements.h"
#include "game/market/Auction.h"
#include "game/ranking/CRanking.h"
#include "game/ranking/CRecords.h"
#include "game/ranking/VRecords.h"
#include "game/team/CTeam.h"
#include "services/ExternalAPI.h"
#include "services/gamecenter/GameCenterAPI.h"
#include "ui/Action.h"

// What clubs have achieved.
namespace game {

constexpr double ACHIEVEMENTS_DIALOG_W = 800, ACHIEVEMENTS_DIALOG_H = 600;

static const auto& log() { return Log::using_<CUI>(); }

Promise<> CUI::showAchievements(unsigned tab)
{
    log().info("showAchievements", tab);
    const auto team = co_await withLoadingModal(cmain().cteam->getMyTeam());
    const auto dialog = getDialog<VAchievements>();
    // The button that is tapped doesn't wait for it: then it is that of the open tab.
    const auto opener
        = [this](VAchievements::Tab chosen) { return Action([=, this] { openAchievements(chosen).silent(); }); };
    dialog->setup({
        .team = team,
        .achievements = nullptr,
        .records = nullptr,
        .ranking = nullptr,
        .gamecenter = game.external().gamecenter->isAvailable(),
        .selectAchievementFn = [this](const Ref<Achievement>& achievement) { claim(achievement); },
        .selectTeamFn = [this](const Ref<Team>& club) { showRankedTeam(club); },
        .achievementsFn = opener(VAchievements::ACHIEVEMENTS),
        .recordsFn = opener(VAchievements::RECORDS),
        .rankingFn = opener(VAchievements::RANKING),
        .gamecenterFn = [this] { return showGamecenterAchievements(); },
    });
    co_await openAchievements(tab);
    dialog->resize(ACHIEVEMENTS_DIALOG_W, ACHIEVEMENTS_DIALOG_H);
    co_await showDialog(dialog, false);
}

Promise<> CUI::showRanking() { return showAchievements(VAchievements::RANKING); }

// Only the list of that tab is loaded.
Promise<> CUI::openAchievements(unsigned tab)
{
    const auto dialog = peekDialog<VAchievements>();
    VAchievements::Data data { .tab = int(tab) };
    if (tab == VAchievements::RECORDS)
        data.records = co_await withLoadingModal(cmain().crecords->getRecords());
    else if (tab == VAchievements::RANKING)
        data.ranking = co_await withLoadingModal(cmain().cranking->getRanking());
    else
        data.achievements = co_await withLoadingModal(cmain().cachievements->getAchievements());
    dialog->setup(data);
}

// The way back leads to the ranking, above the page that lay behind it.
void CUI::showRankedTeam(const Ref<Team>& team)
{
    hideDialog(peekDialog<VAchievements>());
    if (team->me)
        return;
    addBackFn("showAchievements", [this] {
        showLastView();
        showRanking();
    });
    showTeam(team);
}

Promise<> CUI::claim(Ref<Achievement> achievement)
{
    if (!achievement->waitingReward())
        co_return;
    co_await withLoadingModal(cmain().cachievements->completeAchievement(achievement));
    playPremiumFly();
}

Promise<> CUI::showGamecenterAchievements()
{
    auto& gamecenter = *game.external().gamecenter;
    if (!gamecenter.isConnected())
        co_await gamecenter.login(true);
    co_await gamecenter.showAchievements();
}

Promise<> CUI::showRecords(Ref<Team> team)
{
    log().info("showRecords", team->toString());
    const auto dialog = getDialog<VRecords>();
    const auto records = co_await withLoadingModal(cmain().crecords->loadRecord(team), 500ms);
    dialog->setup({ .team = team, .records = records });
    theme().dialogAutoSize(*dialog);
    co_await showDialog(dialog, false);
}

}
