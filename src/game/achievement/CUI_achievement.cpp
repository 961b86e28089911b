/*
 * Runs the dialog with achievements, records and ranking, and the one with another club's records.
 * CUI makes a visit for each showing, whose open() loads the data, fills the page and shows it
 * last, so a failed load opens nothing. In the first dialog the tabs call show() again, which
 * loads one list at a time. Claims go through CAchievement, and the game service's own screens are
 * opened after signIn().
 */
#include "game/G.h"
#include "game/Theme.h"
#include "game/Visit.h"
#include "game/achievement/CAchievement.h"
#include "game/achievement/VAchievements.h"
#include "game/ranking/CRanking.h"
#include "game/ranking/CRecords.h"
#include "game/ranking/VRecords.h"
#include "game/team/CTeam.h"
#include "services/ExternalAPI.h"
#include "services/gamecenter/GameCenterAPI.h"

// The dialogs with achievements, records and ranking.
namespace game {

constexpr double ACHIEVEMENTS_DIALOG_W = 800, ACHIEVEMENTS_DIALOG_H = 600;

class AchievementsVisit : public Visit<VAchievements> {
public:
    using Visit::Visit;
    Promise<> open(unsigned tab);

private:
    Promise<> show(unsigned tab);
    Promise<> showGoals() { return show(VAchievements::ACHIEVEMENTS); }
    Promise<> showRecords() { return show(VAchievements::RECORDS); }
    Promise<> showRanking() { return show(VAchievements::RANKING); }
    void visit(const Ref<Team>& team);
    Promise<> claim(Ref<Achievement> achievement);
    Promise<> showGamecenter();
    Promise<> showLeaderboard();
    Promise<> signIn();

    // Shared by overlapping calls of show(), which use it to tell whether their answer is still
    // wanted.
    unsigned _chosen = 0; // the tab that was chosen last
};

Promise<> AchievementsVisit::open(unsigned tab)
{
    const auto team = co_await loadDialog(side.teams->getMyTeam());
    // Team and button actions are passed once, here. The calls of setup() in show() bring just a
    // tab and its list.
    page.setup({
        .team = team,
        .achievements = nullptr,
        .records = nullptr,
        .ranking = nullptr,
        .gamecenter = cmain.external().gamecenter->isAvailable(),
        .selectAchievementFn = on(&AchievementsVisit::claim),
        .selectTeamFn = on(&AchievementsVisit::visit),
        .achievementsFn = on(&AchievementsVisit::showGoals),
        .recordsFn = on(&AchievementsVisit::showRecords),
        .rankingFn = on(&AchievementsVisit::showRanking),
        .gamecenterFn = on(&AchievementsVisit::showGamecenter),
        .leaderboardFn = on(&AchievementsVisit::showLeaderboard),
    });
    // Loads the first list before the dialog is shown, so that it doesn't open empty.
    co_await show(tab);
    page.resize(ACHIEVEMENTS_DIALOG_W, ACHIEVEMENTS_DIALOG_H);
    co_await ui.showDialog(page, false);
}

// Loads only the list of the given tab.
Promise<> AchievementsVisit::show(unsigned tab)
{
    // Set before the wait. If the manager taps records and then ranking, this holds RANKING when
    // the late records arrive, and they are dropped.
    _chosen = tab;
    VAchievements::Data data { .tab = int(tab) };
    // A tab that is neither records nor ranking is treated as achievements.
    if (tab == VAchievements::RECORDS)
        data.records = co_await loadDialog(cmain.crecords->getRecords());
    else if (tab == VAchievements::RANKING)
        data.ranking = co_await loadDialog(cmain.cranking->getRanking());
    else
        data.achievements = co_await loadDialog(cmain.cachievements->getAchievements());
    if (tab == _chosen) // else the manager has chosen another tab meanwhile
        page.setup(data);
}

// Shows a club of the ranking. The back button returns to the ranking, above the page that was open before.
void AchievementsVisit::visit(const Ref<Team>& team)
{
    ui.hideDialog(page);
    // For the manager's own club, closing the dialog is enough.
    if (team->me)
        return;
    // Captures the CUI and not this visit, which ends with its dialog, long before the back button
    // is pressed.
    ui.addBackFn("showAchievements", [&screens = ui] {
        screens.showLastView();
        screens.showRanking();
    });
    ui.showTeam(team);
}

Promise<> AchievementsVisit::claim(Ref<Achievement> achievement)
{
    // Rows without a claimable reward do nothing when tapped, for example at 5 of 10 or after the
    // final step was claimed.
    if (!achievement->waitingReward())
        co_return;
    co_await ui.withLoadingModal(cmain.cachievements->completeAchievement(achievement), 0ms);
    // Reached only if the claim succeeded. The page isn't set up again here, since
    // completeAchievement() signals the change on the object itself.
    ui.playPremiumFly();
}

// Signs in to the game service, and reports what the manager has achieved so far.
Promise<> AchievementsVisit::signIn()
{
    auto& gamecenter = *cmain.external().gamecenter;
    // When already connected, neither login nor report is repeated. If the login fails, the
    // callers stop, too, and open no screen.
    if (gamecenter.isConnected())
        co_return;
    co_await gamecenter.login(true);
    co_await cmain.cachievements->syncGamecenter().silent();
}

Promise<> AchievementsVisit::showGamecenter()
{
    co_await signIn();
    co_await cmain.external().gamecenter->showAchievements();
}

Promise<> AchievementsVisit::showLeaderboard()
{
    co_await signIn();
    // The same board to which CAchievement submits the number of spectators.
    co_await cmain.external().gamecenter->showLeaderboard("fans");
}

Promise<> CUI::showAchievements(unsigned tab)
{
    log<CUI>().info("showAchievements", tab);
    // The reference made here is gone after this statement. The visit lives on because its page
    // holds it.
    return make<AchievementsVisit>(cmain())->open(tab);
}

Promise<> CUI::showRanking() { return showAchievements(VAchievements::RANKING); }

// The dialog with the records of another club.
class RecordsVisit : public Visit<VRecords> {
public:
    using Visit::Visit;
    Promise<> open(Ref<Team> team);
};

Promise<> RecordsVisit::open(Ref<Team> team)
{
    // Waits 500 ms instead of the usual second before the loading modal.
    const auto records = co_await loadDialog(cmain.crecords->loadRecord(team), 500ms);
    page.setup({ .team = team, .records = records });
    // Sized after setup(), since the size depends on the records.
    G::theme().dialogAutoSize(page);
    co_await ui.showDialog(page, false);
}

Promise<> CUI::showRecords(Ref<Team> team)
{
    // The team is dereferenced for the log, so it must not be null.
    log<CUI>().info("showRecords", team->toString());
    return make<RecordsVisit>(cmain())->open(team);
}

}
