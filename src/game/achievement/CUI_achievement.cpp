#include "core/Promises.h"
#include "game/CMain.h"
#include "game/CUI.h"
#include "game/achievement/CAchievement.h"
#include "game/achievement/CRecords.h"
#include "game/achievement/VAchievements.h"
#include "game/achievement/VRecords.h"
#include "game/team/CTeam.h"
#include "services/ExternalAPI.h"
#include "services/gamecenter/GameCenterAPI.h"

// What clubs have achieved.
namespace game {

constexpr double ACHIEVEMENTS_DIALOG_W = 800, ACHIEVEMENTS_DIALOG_H = 600;

static const auto& log() { return Log::using_<CUI>(); }

Promise<> CUI::showAchievements(unsigned tab)
{
    log().info("showAchievements", tab);
    auto& achievements = *cmain().cachievements;
    auto& records = *cmain().crecords;
    auto& gamecenter = *game.external().gamecenter;
    const bool showsRecords = tab == VAchievements::RECORDS;
    const auto [team, goals, seasons] = co_await withLoadingModal(all(cmain().cteam->getMyTeam(),
        showsRecords ? resolvedWith(CAchievement::Achievements()) : achievements.getAchievements(),
        showsRecords ? records.getRecords() : resolvedWith(CRecords::Records())));
    const auto dialog = getDialog<VAchievements>();
    auto& screen = *dialog;
    dialog->setup({
        .tab = int(tab),
        .team = team,
        .achievements = goals,
        .records = seasons,
        .ranking = nullptr,
        .gamecenter = gamecenter.isAvailable(),
        .selectAchievementFn = [this](const Ref<Achievement>& achievement) { claim(achievement); },
        .selectTeamFn = nullptr,
        .achievementsFn =
            [this, &achievements, &screen] {
                return withLoadingModal(achievements.getAchievements())
                    .then(screen.life(), [&screen](const CAchievement::Achievements& list) {
                        screen.setup({ .tab = VAchievements::ACHIEVEMENTS, .achievements = list });
                    });
            },
        .recordsFn =
            [this, &records, &screen] {
                return withLoadingModal(records.getRecords())
                    .then(screen.life(), [&screen](const CRecords::Records& list) {
                        screen.setup({ .tab = VAchievements::RECORDS, .records = list });
                    });
            },
        .rankingFn = nullptr,
        .gamecenterFn = [this] { return showGamecenterAchievements(); },
    });
    dialog->resize(ACHIEVEMENTS_DIALOG_W, ACHIEVEMENTS_DIALOG_H);
    co_await showDialog(dialog, false);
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
