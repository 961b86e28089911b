/*
 * Shows a cup on a page with four tabs for the groups, the knockout rounds, the schedule and the
 * rewards. init() creates all views, setup() takes over the data and chooses a tab, and showTab()
 * fills only the view of that tab. A signal from the cup triggers update(), until cleanup() drops
 * the listener and the cup and empties the views.
 */
#include "game/cup/VHCup.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/cup/VHCupLeagueItem.h"
#include "game/league/VLeaguePrizes.h"
#include "game/match/VMatchItem.h"
#include "ui/Button.h"

#include <algorithm>

namespace game {

constexpr int GROUP_ROWS = 5;
constexpr double GROUP_GAP = 20;

void VHCup::init()
{
    VPage::init();
    auto& theme = G::theme();
    const auto& lang = G::lang();
    _description = put(theme.createTextWhite());
    _description->setAutoSizeV(true);

    const auto group = [this]() -> Ref<Container> {
        const auto row = make<VHCupLeagueItem>();
        // Reads _teamFn at the time of the click, so a function that setup() sets later also works
        // for rows that exist already.
        row->teamFn = [this](const Ref<Team>& team) { _teamFn(team); };
        return row;
    };
    _groups = add<ListOf<League>>(group, GROUP_ROWS * Theme::listItemHeight, GROUP_GAP);
    _rounds = add<VTournamentRounds>();
    _schedule = put(theme.createListOf<VMatchItem>());
    _rewards = add<VHCupRewards>();

    constexpr std::array TITLES { "hcup.phases.group", "hcup.phases.knockout", "match.schedule.title",
        "league.rewards.title" };
    for (int tab = 0; tab < int(TITLES.size()); ++tab) {
        auto& button = _tabs[std::size_t(tab)];
        button = addButton(theme.createButton(lang.t(TITLES[std::size_t(tab)])), Theme::buttonMediumW);
        // By default a tab switches the page itself: only the tab is given, so the cup and the
        // callbacks stay. setup() can replace this click with a function of the caller.
        button->click = [this, tab] { setup({ .tab = tab }); };
    }
}

void VHCup::setup(const Data& data)
{
    data.hcup.applyTo(_hcup);
    data.teamFn.applyTo(_teamFn);
    data.matchFn.applyTo(_schedule->select);
    data.playerFn.applyTo(_rewards->selectPlayerFn);
    data.leaguesFn.applyTo(_tabs[Groups]->click);
    data.treeFn.applyTo(_tabs[Knockout]->click);
    data.matchesFn.applyTo(_tabs[Matches]->click);
    data.rewardsFn.applyTo(_tabs[Rewards]->click);
    _chosen = data.tab;
    // While the page is open, the final stays in view when it is over.
    if (const auto next = _hcup ? _hcup->getNextMatch() : nullptr; next || data.hcup.isGiven())
        _tab = next && std::ranges::count(_hcup->cup, next) ? Knockout : Groups;
    // Applied last, so that a given tab wins over the one derived from the next match.
    data.tab.applyTo(_tab);
    _onCup = _hcup ? _hcup->signalUpdated.listen(life(), [this] { update(); }) : Handle();
    showTab();
}

void VHCup::showTab()
{
    // Any value outside the range of tabs shows the groups.
    const int shown = _tab > Groups && _tab <= Rewards ? _tab : Groups;
    for (int tab = 0; tab < int(_tabs.size()); ++tab)
        _tabs[std::size_t(tab)]->setEnabled(tab != shown);
    _groups->setVisible(shown == Groups);
    _rounds->setVisible(shown == Knockout);
    _schedule->setVisible(shown == Matches);
    _rewards->setVisible(shown == Rewards);
    _description->setVisible((shown == Groups || shown == Rewards) && _hcup && isSet(_hcup->maxLevel));
    // descriptionText() needs a cup and converts maxLevel to unsigned, which is undefined for NaN.
    // The visibility set above guarantees both.
    _description->setText(_description->visible() ? descriptionText() : "");
    if (!_hcup)
        return;
    if (shown == Groups) {
        _groups->refill(_hcup->leagues);
    } else if (shown == Knockout) {
        // The rounds share the function of the schedule, so a chosen match leads to the same place
        // from both tabs.
        _rounds->setup(TournamentRound::of(_hcup->steps), { .steps = _hcup->steps, .selectFn = _schedule->select });
    } else if (shown == Matches) {
        const auto& matches = _hcup->matches;
        // When all matches are over, getNextMatch() returns null, which isn't in the list, so the
        // schedule starts at index 0.
        const auto next = std::ranges::find(matches, _hcup->getNextMatch());
        _schedule->refill(matches, next == matches.end() ? 0 : int(next - matches.begin()));
    } else {
        _rewards->show(_hcup->rewards);
    }
}

std::string VHCup::descriptionText() const
{
    const auto& lang = G::lang();
    if (_tab == Rewards)
        return promotionText(unsigned(_hcup->level), unsigned(_hcup->maxLevel));
    return lang.t("league.title") + " - " + lang.t("lib.general.level") + " " + std::to_string(_hcup->level);
}

void VHCup::cleanup()
{
    VPage::cleanup();
    // Without this, the page would still react to a cup that it no longer shows.
    _onCup = {};
    _hcup = nullptr;
    _rounds->cleanup();
    _groups->show({});
    _schedule->show({});
    _rewards->show({});
}

void VHCup::layOut(Room inner)
{
    // The order matters, because takeTop() cuts the room of the description off inner. The rounds
    // and the schedule come before it and get the whole area, while the groups and the rewards get
    // what is left. With a height of 500, a description of 40 and a gap of 10, that is 450.
    fill(*_rounds, inner);
    fill(*_schedule, inner);
    if (_description->visible()) {
        // The width comes first, since the automatic height depends on it.
        _description->setWidth(inner.width);
        ui::place(*_description, inner.takeTop(_description->height(), G::theme().gap));
    }
    fill(*_groups, inner);
    fill(*_rewards, inner);
}

}
