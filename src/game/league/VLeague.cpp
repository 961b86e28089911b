/*
 * Shows a league in three tabs: ranking, matches and rewards. setup() stores the fields it is
 * given and then redraws the title and the open tab from everything stored, so a caller can change
 * the tab or the prizes alone. A signal from the league leads to update(), and cleanup() drops the
 * league together with its listener.
 */
#include "game/league/VLeague.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/league/League.h"
#include "game/match/VMatchItem.h"
#include "game/match/VMatches.h"
#include "ui/Button.h"

namespace game {

void VLeague::init()
{
    VPage::init();
    title->setVisible(true);
    auto& theme = G::theme();
    const auto& lang = G::lang();

    _ranking = put(theme.createTableOf<VLeagueTeamItem>());
    // Looks up the function at the tap, so one that setup() brings later is used.
    _ranking->select = [this](const Ref<LeagueTeam>& row) { _selectTeamFn(row->team); };

    _schedule = put(theme.createListOf<VMatchItem>());
    _schedule->select = [this](const Ref<Match>& match) {
        if (match->matchId) // a match with the id 0 is the title of a day
            _selectMatchFn(match);
    };

    _rewards = &add<VLeaguePrizes>();

    // The order must match the values of Ranking, Matches and Rewards, which serve as indices of
    // _tabs.
    constexpr std::array TITLES { "league.ranking.title", "league.matches.title", "league.rewards.title" };
    for (std::size_t tab = 0; tab < TITLES.size(); ++tab)
        _tabs[tab] = addButton(theme.createButton(lang.t(TITLES[tab])), Theme::buttonMediumW);
    _tabs[Ranking]->addIconImage(theme.texture("icon_black_ranking"));
    _tabs[Ranking]->alignRight = true;
    const auto invite = theme.createButtonMain(lang.t("lib.fb.invite"), theme.texture("icon_friends"));
    _invite = addButton(invite, Theme::buttonMediumW);
    _invite->setVisible(false);
    _inviteText = put(theme.createTextWhite());
    _inviteText->setText(lang.t("league.invite"));
    _inviteText->setVisible(false);
}

void VLeague::setup(const Data& data)
{
    data.tab.applyTo(_tab);
    data.league.applyTo(_league);
    data.matches.applyTo(_matches);
    data.rewards.applyTo(_prizes);
    data.selectTeamFn.applyTo(_selectTeamFn);
    data.selectMatchFn.applyTo(_selectMatchFn);
    data.rankingFn.applyTo(_tabs[Ranking]->click);
    data.matchesFn.applyTo(_tabs[Matches]->click);
    data.rewardsFn.applyTo(_tabs[Rewards]->click);
    data.inviteFn.applyTo(_invite->click);
    // The button and its text appear only once there is a function to call.
    _invite->setVisible(bool(_invite->click));
    _inviteText->setVisible(_invite->visible());
    // Renewed on every call, so that the page follows the league it shows now; without a league
    // the handle is empty.
    _onLeague = _league ? _league->signalUpdated.listen(life(), [this] { update(); }) : Handle();

    const auto& lang = G::lang();
    std::string text = lang.t("league.title");
    if (_league) {
        // The day counts from 0, so day 2 of 14 reads "3 / 14". A duration of 0 leaves out the
        // total.
        text += " - " + lang.t("lib.general.level") + " " + std::to_string(_league->level) + " - "
            + lang.t("league.day") + " " + std::to_string(_league->day + 1);
        if (_league->duration)
            text += " / " + std::to_string(_league->duration);
    }
    title->setText(text);

    // Any other value of _tab falls back to the ranking, so exactly one of the three views is
    // visible.
    const int shown = _tab == Matches || _tab == Rewards ? _tab : Ranking;
    _ranking->setVisible(shown == Ranking);
    _schedule->setVisible(shown == Matches);
    _rewards->setVisible(shown == Rewards);
    for (int tab = 0; tab < int(_tabs.size()); ++tab)
        _tabs[std::size_t(tab)]->setEnabled(tab != shown);
    // Only the open tab is filled; the others get their data when setup() opens them.
    if (shown == Ranking)
        _ranking->refill(_league ? _league->teams : std::vector<Ref<LeagueTeam>>());
    else if (shown == Matches)
        showMatches();
    else if (_league)
        _rewards->setup(*_league, _prizes);
}

void VLeague::showMatches()
{
    // The titles of the days are rows, too, so the index to centre on has to be computed from
    // `rows`, not from _matches.
    const auto rows = VMatches::addSeparators(_matches);
    _schedule->refill(rows, VMatches::centerIndex(rows));
}

void VLeague::cleanup()
{
    VPage::cleanup();
    _tab = Ranking;
    _league = nullptr;
    _matches.clear();
    _onLeague = {};
    // The tab is the ranking by now, and setup() refills the schedule only while that is open, so
    // it is emptied here.
    _schedule->show({});
    update();
}

void VLeague::layOut(Room inner)
{
    // The rewards get the whole room, before the invitation takes its strip from the bottom. The
    // ranking and the schedule share what remains.
    fill(*_rewards, inner);
    if (_inviteText->visible())
        spread(*_inviteText, inner.takeBottom(_inviteText->height(), G::theme().gap));
    fill(*_ranking, inner);
    VMatches::fillAround(*_schedule, inner, VMatches::centerIndex(VMatches::addSeparators(_matches)));
}

}
