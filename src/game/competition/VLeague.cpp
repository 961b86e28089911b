/*
 * Shows a league on a page with three tabs for the ranking, the matches and the rewards. init()
 * creates all views once. setup() takes over the data, picks the tab and fills only the view of
 * that tab, then calls resize() to place everything. While a league is set, its signal triggers
 * update(), until cleanup() drops the league and the listener.
 */
#include "game/competition/VLeague.h"

#include "core/Lang.h"
#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/competition/League.h"
#include "game/competition/VLeagueRewardItem.h"
#include "game/match/VMatchItem.h"
#include "game/match/VMatches.h"
#include "game/view/Boxed.h"

namespace game {

// The three constants are totals that include the better places, so each text gets the difference
// to the next better group. If they were 1, 3 and 5, one club would rise three levels, two clubs
// two levels and two clubs one level. They must not decrease in this order, or the unsigned
// subtraction would wrap around.
std::string promotionText(unsigned level, unsigned maxLevel)
{
    const unsigned triple = C::LEAGUE_DOUBLE_SKIP(), twice = C::LEAGUE_SKIP(), once = C::LEAGUE_PROMOTED();
    // Compared as int because the difference can be negative: with a maxLevel of 2 and a
    // difference of 3 the limit is -1, which no level is below. Unsigned, it would be a huge
    // number that every level is below.
    const bool canTriple = triple > 0 && int(level) < int(maxLevel) - int(C::LEAGUE_DOUBLE_SKIP_DIFF());
    const auto text = [&](const char* key, unsigned promoted2, unsigned promoted) {
        return G::lang().t(std::string("league.rewards.description") + key,
            Value::record({ { "promoted3", triple }, { "nextLevel3", level + 3 }, { "promoted2", promoted2 },
                { "nextLevel2", level + 2 }, { "promoted", promoted }, { "nextLevel", level + 1 } }));
    };
    if (canTriple)
        return text("3", twice - triple, once - twice);
    return level < maxLevel ? text("2", twice, once - twice) : text("", 0, once);
}

void VLeague::init()
{
    VPage::init();
    auto& theme = G::theme();
    const auto& lang = G::lang();

    _ranking = theme.createInfiniteList<VLeagueTeamItem>();
    // A selected item that isn't a LeagueTeam, or no item at all, makes the cast return null, and
    // the click is ignored.
    _ranking->signalClick.listen(life(), [this] {
        if (const auto row = dynamic_cast<LeagueTeam*>(_ranking->selectedItem().get()); row && _selectTeamFn)
            _selectTeamFn(row->team);
    });
    addChild(_ranking);

    _schedule = theme.createInfiniteList<VMatchItem>();
    _schedule->signalClick.listen(life(), [this] {
        const auto match = dynamic_cast<Match*>(_schedule->selectedItem().get());
        // A match without an id can't be opened, so a click on it does nothing.
        if (match && match->matchId && _selectMatchFn)
            _selectMatchFn(match);
    });
    addChild(_schedule);

    _rewards = &add<Container>();
    _description = theme.createTextWhite();
    _description->setAutoSizeV(true);
    _rewards->addChild(_description);
    for (auto& list : _rewardLists)
        _rewards->addChild(list = theme.createInfiniteList<VLeagueRewardItem>());

    // The order must be that of the tab constants, because _tabs is also indexed by Ranking,
    // Matches and Rewards.
    constexpr std::array TITLES { "league.ranking.title", "league.matches.title", "league.rewards.title" };
    for (std::size_t tab = 0; tab < TITLES.size(); ++tab)
        _tabs[tab] = theme.createButton(lang.t(TITLES[tab]));
    _tabs[Ranking]->addIconImage(theme.texture("icon_black_ranking"));
    _tabs[Ranking]->alignRight = true;
    for (const auto& tab : _tabs) {
        tab->setW(Theme::buttonMediumW);
        addButton(tab);
    }
    _invite = theme.createButtonMain(lang.t("lib.fb.invite"));
    _invite->addIconImage(theme.texture("icon_friends"));
    _invite->setW(Theme::buttonMediumW);
    _invite->setVisible(false);
    addButton(_invite);
    _inviteText = theme.createTextWhite();
    _inviteText->setText(lang.t("league.invite"));
    _inviteText->setVisible(false);
    addChild(_inviteText);
}

void VLeague::setup(const Data& data)
{
    // Each value that isn't given keeps what an earlier call has set.
    data.tab.applyTo(_tab);
    data.league.applyTo(_league);
    data.matches.applyTo(_matches);
    data.rewards.applyTo(_places);
    data.selectTeamFn.applyTo(_selectTeamFn);
    data.selectMatchFn.applyTo(_selectMatchFn);
    data.rankingFn.applyTo(_tabs[Ranking]->click);
    data.matchesFn.applyTo(_tabs[Matches]->click);
    data.rewardsFn.applyTo(_tabs[Rewards]->click);
    data.inviteFn.applyTo(_invite->click);
    // The invitation shows only if there is a function to call. Its text follows the button, and
    // resize() shortens the lists when the text is visible.
    _invite->setVisible(bool(_invite->click));
    _inviteText->setVisible(_invite->visible());
    _onLeague = _league ? _league->signalUpdated.listen(life(), [this] { update(); }) : Handle();

    const auto& lang = G::lang();
    std::string text = lang.t("league.title");
    if (_league) {
        // Days count from 0, so day 4 of a duration of 14 appears as "5 / 14". A duration of 0
        // leaves out the second number.
        text += " - " + lang.t("lib.general.level") + " " + std::to_string(_league->level) + " - "
            + lang.t("league.day") + " " + std::to_string(_league->day + 1);
        if (_league->duration)
            text += " / " + std::to_string(_league->duration);
    }
    title->setText(text);

    // Any other value of _tab falls back to the ranking, so exactly one view is visible and
    // exactly its button is disabled.
    const int shown = _tab == Matches || _tab == Rewards ? _tab : Ranking;
    _ranking->setVisible(shown == Ranking);
    _schedule->setVisible(shown == Matches);
    _rewards->setVisible(shown == Rewards);
    for (int tab = 0; tab < int(_tabs.size()); ++tab)
        _tabs[std::size_t(tab)]->setEnabled(tab != shown);
    if (shown == Ranking)
        showRanking();
    else if (shown == Matches)
        showMatches();
    else
        showRewards();
    // The size is the same, but the new texts and the visibility of the invitation can change the
    // heights that the layout depends on.
    resize(w(), h());
}

void VLeague::showRanking()
{
    // Without a league the list is still set, so that no clubs of a former league stay in it.
    InfiniteContainer::Items rows;
    if (_league)
        rows.assign(_league->teams.begin(), _league->teams.end());
    _ranking->setItems(insertHeader(std::move(rows)));
}

void VLeague::showMatches()
{
    _schedule->setItems(VMatches::addSeparators(_matches));
    // The index has to come from the list's own items, since the separators shift the matches away
    // from their positions in _matches.
    _schedule->centerAt(VMatches::centerIndex(_schedule->items()));
}

void VLeague::showRewards()
{
    if (!_league)
        return;
    _description->setText(promotionText(_league->level, _league->maxLevel) + "\n"
        + G::lang().t("league.rewards.date", Value::record({ { "days", _league->remainingDays() } })));
    std::array<InfiniteContainer::Items, 2> rows;
    // The first half of the places goes to the left list, the rest to the right one. With 10
    // teams, indexes 0 to 4 would go left and appear as places 1 to 5.
    for (int place = 0; place < int(_places.size()); ++place)
        rows[place < int(C::LEAGUE_TEAMS) / 2 ? 0 : 1].push_back(
            make<Boxed<VLeagueRewardItem::Data>>(VLeagueRewardItem::Data {
                place + 1, _places[std::size_t(place)], _league->isTop(), _league->isNearTop() }));
    for (std::size_t half = 0; half < rows.size(); ++half)
        _rewardLists[half]->setItems(std::move(rows[half]));
}

void VLeague::cleanup()
{
    // The fields are reset before update(), so that it already finds the ranking tab and no
    // league. Rewards and callbacks stay until a later setup() replaces them.
    VPage::cleanup();
    _tab = Ranking;
    _league = nullptr;
    _matches.clear();
    _onLeague = {};
    update();
}

void VLeague::resize(double width, double height)
{
    VPage::resize(width, height);
    // Before init() has created the views, there is nothing to place.
    if (!_rewards)
        return;
    const double gap = G::theme().gap;
    _inviteText->setX(innerL());
    _inviteText->setWidth(innerW());
    _inviteText->setY(innerB() - _inviteText->height());
    // With a visible invitation the lists end one gap above its text. If the inner area starts at
    // 100 and is 500 high, a text of height 20 sits at 580, and a gap of 10 leaves 470 for the
    // lists.
    const double listHeight = _inviteText->visible() ? _inviteText->y() - gap - innerT() : innerH();
    for (const auto& list : { _ranking, _schedule }) {
        list->setX(innerL());
        list->setY(innerT());
        list->resize(innerW(), listHeight);
    }
    _rewards->setX(innerL());
    _rewards->setY(innerT());
    _description->setWidth(innerW());
    // The width must be set first, as the automatic height of the description depends on it. For
    // an inner width of 610 and a gap of 10, both columns are 300 wide and start at 0 and 310
    // within _rewards.
    const double top = _description->height() + gap, columnWidth = half(innerW() - gap);
    for (std::size_t column = 0; column < _rewardLists.size(); ++column) {
        _rewardLists[column]->setX(double(column) * (columnWidth + gap));
        _rewardLists[column]->setY(top);
        _rewardLists[column]->resize(columnWidth, innerH() - top);
    }
}

}
