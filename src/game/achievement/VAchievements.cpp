/*
 * Runs a dialog that switches between three lists, of which one is visible at a time. init()
 * builds all lists and buttons, and has to come before setup(), which writes into them. setup()
 * stores the data, then derives every title, list and button state from the stored members.
 * Tapping a tab only calls the caller's action; the view changes when the caller passes the new
 * tab to setup().
 */
#include "game/achievement/VAchievements.h"

#include "core/Lang.h"
#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/achievement/VAchievementItem.h"
#include "game/ranking/VRankingTeamItem.h"
#include "game/team/Team.h"
#include "ui/Button.h"

namespace game {

// Indexed by Tab. init() fills _tabs in this order too, so the enum and this array must stay in
// step.
constexpr const char* TITLES[] { "achievements.title", "records.title", "lib.general.ranking" };

void VAchievements::init()
{
    VDialog::init();
    auto& theme = G::theme();
    const auto& lang = G::lang();
    _achievementsList
        = add<ListOf<Achievement>>(InfiniteContainer::rowsOf<VAchievementItem>(), VAchievementItem::HEIGHT);
    _recordsList = add<VRecordList>();
    _rankingList = put(theme.createTableOf<VRankingTeamItem>());
    _ownRanking = put(theme.createTextWhite());

    for (const auto* text : TITLES)
        _tabs.push_back(addButton(theme.createButton(lang.t(text)), Theme::buttonMediumW));
    // The two game service buttons stay out of _tabs, so the loop in setup() that enables the tabs
    // doesn't touch them.
    _gamecenter = theme.createButtonMain(lang.t("lib.gamecenter.achievements"));
    _gamecenter->setVisible(false);
    addButton(_gamecenter);
    _leaderboard = theme.createButtonMain(lang.t("lib.gamecenter.leaderboard"));
    _leaderboard->setVisible(false);
    addButton(_leaderboard);
}

void VAchievements::setup(const Data& data)
{
    data.tab.applyTo(_tab);
    data.team.applyTo(_team);
    data.achievements.applyTo(_achievements);
    data.records.applyTo(_records);
    data.ranking.applyTo(_ranking);
    data.selectAchievementFn.applyTo(_achievementsList->select);
    data.selectTeamFn.applyTo(_rankingList->select);
    data.achievementsFn.applyTo(_tabs[ACHIEVEMENTS]->click);
    data.recordsFn.applyTo(_tabs[RECORDS]->click);
    data.rankingFn.applyTo(_tabs[RANKING]->click);
    data.gamecenterFn.applyTo(_gamecenter->click);
    data.leaderboardFn.applyTo(_leaderboard->click);
    data.gamecenter.applyTo(_hasGamecenter);

    // An unknown tab, such as 7 or -1, becomes ACHIEVEMENTS, which keeps _tab a valid index into
    // TITLES.
    if (_tab != RECORDS && _tab != RANKING)
        _tab = ACHIEVEMENTS;
    const auto& lang = G::lang();
    title->setText(lang.t(TITLES[_tab]));
    _achievementsList->show(_achievements);
    _recordsList->setRecords(_records);
    _rankingList->show(_ranking);
    _ownRanking->setText(lang.t("match.matchmaker.ranking", { { "ranking", _team ? _team->ranking : 0 } }));
    _achievementsList->setVisible(_tab == ACHIEVEMENTS);
    _recordsList->setVisible(_tab == RECORDS);
    _rankingList->setVisible(_tab == RANKING);
    _ownRanking->setVisible(_tab == RANKING);
    // There is only room for one of these buttons.
    _gamecenter->setVisible(_hasGamecenter && _tab != RANKING);
    _leaderboard->setVisible(_hasGamecenter && _tab == RANKING);
    // The button of the open tab is disabled, the others can be tapped.
    for (int tab = 0; tab < std::ssize(_tabs); ++tab)
        _tabs[std::size_t(tab)]->setEnabled(tab != _tab);
    _tabs[RANKING]->setVisible(C::RANKING_ENABLED() && _tabs[RANKING]->click);
}

void VAchievements::layOut(Room inner)
{
    fill(*_achievementsList, inner);
    fill(*_recordsList, inner);
    // This takes its strip off the bottom of the room, so it must come before the ranking list
    // fills what is left. The lists above get the whole room.
    spread(*_ownRanking, inner.takeBottom(_ownRanking->height(), G::theme().gap));
    fill(*_rankingList, inner);
}

}
