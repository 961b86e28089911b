#include "game/cup/VHCup.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/cup/VHCupLeagueItem.h"
#include "game/cup/VHCupRewardItem.h"
#include "game/league/VLeaguePrizes.h"
#include "game/match/VMatchItem.h"

#include <algorithm>

namespace game {

constexpr double CARD_WIDTH = 230, CARD_HEIGHT = 94;
constexpr int GROUP_ROWS = 5;
constexpr double GROUP_GAP = 20, REWARD_HEIGHT = 60;

void VHCup::init()
{
    VPage::init();
    auto& theme = G::theme();
    const auto& lang = G::lang();
    title->setVisible(false);
    _description = theme.createTextWhite();
    _description->setAutoSizeV(true);
    addChild(_description);

    const auto group = [this]() -> Ref<Container> {
        const auto row = make<VHCupLeagueItem>();
        row->teamFn = [this](const Ref<Team>& team) {
            if (_teamFn)
                _teamFn(team);
        };
        return row;
    };
    _groups = make<InfiniteList>(group, GROUP_ROWS * Theme::listItemHeight, GROUP_GAP);
    _header = make<VTournamentHeader>(CARD_WIDTH);
    _tree = make<VTournamentTree>(CARD_WIDTH, CARD_HEIGHT, 0, theme.gap);
    _tree->scrollFn = [this] { _header->scrollTo(_tree->content().x(), 0); };
    _schedule = theme.createInfiniteList<VMatchItem>();
    _schedule->signalClick.listen(life(), [this] {
        if (const auto match = dynamic_cast<Match*>(_schedule->selectedItem().get()); match && _matchFn)
            _matchFn(match);
    });
    _rewards = make<InfiniteList>(InfiniteContainer::rowsOf<VHCupRewardItem>(), REWARD_HEIGHT);
    for (const auto& panel : std::initializer_list<Ref<Container>> { _groups, _header, _tree, _schedule, _rewards })
        addChild(panel);

    constexpr std::array TITLES { "hcup.phases.group", "hcup.phases.knockout", "match.schedule.title",
        "league.rewards.title" };
    for (int tab = 0; tab < int(TITLES.size()); ++tab) {
        auto& button = _tabs[std::size_t(tab)];
        button = theme.createButton(lang.t(TITLES[std::size_t(tab)]));
        button->setW(Theme::buttonMediumW);
        button->click = [this, tab] { setup({ .tab = tab }); };
        addButton(button);
    }
}

void VHCup::setup(const Data& data)
{
    data.hcup.applyTo(_hcup);
    data.teamFn.applyTo(_teamFn);
    data.matchFn.applyTo(_matchFn);
    if (!data.tab.isGiven() && _hcup) {
        const auto next = _hcup->getNextMatch();
        _tab = next && std::ranges::count(_hcup->cup, next) ? Knockout : Groups;
    }
    data.tab.applyTo(_tab);
    _onCup = _hcup ? _hcup->signalUpdated.listen(life(), [this] { update(); }) : Handle();
    showTab();
}

void VHCup::showTab()
{
    const int shown = _tab > Groups && _tab <= Rewards ? _tab : Groups;
    for (int tab = 0; tab < int(_tabs.size()); ++tab)
        _tabs[std::size_t(tab)]->setEnabled(tab != shown);
    _groups->setVisible(shown == Groups);
    _header->setVisible(shown == Knockout);
    _tree->setVisible(shown == Knockout);
    _schedule->setVisible(shown == Matches);
    _rewards->setVisible(shown == Rewards);
    _description->setVisible((shown == Groups || shown == Rewards) && _hcup && isSet(_hcup->maxLevel));
    _description->setText(_description->visible() ? descriptionText() : "");
    resize(w(), h());
    if (!_hcup)
        return;
    if (shown == Groups) {
        _groups->setItems(_hcup->leagues);
    } else if (shown == Knockout) {
        _header->setRounds(TournamentRound::of(_hcup->steps));
        _tree->setup({ .steps = _hcup->steps, .selectFn = _matchFn });
    } else if (shown == Matches) {
        _schedule->setItems(_hcup->matches);
        const auto& matches = _hcup->matches;
        const auto next = std::ranges::find(matches, _hcup->getNextMatch());
        if (next != matches.end())
            _schedule->centerAt(int(next - matches.begin()));
    } else {
        _rewards->setItems(VHCupRewardItem::rowsOf(_hcup->rewards));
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
    _onCup = {};
    _hcup = nullptr;
    _tree->cleanup();
    for (const auto& list : { _groups, _schedule, _rewards })
        list->setItems(InfiniteContainer::Items());
}

void VHCup::resize(double width, double height)
{
    VPage::resize(width, height);
    if (!_tabs.back())
        return;
    const double gap = G::theme().gap;
    _description->setX(innerL());
    _description->setY(innerT());
    _description->setWidth(innerW());
    const double top = _description->visible() ? innerT() + _description->height() + gap : innerT();
    for (const auto& list : { _groups, _rewards, _schedule }) {
        list->setX(innerL());
        list->setY(top);
        list->resize(innerW(), innerB() - top);
    }
    _header->setX(innerL());
    _header->setY(innerT());
    _header->resize(innerW(), VTournamentHeaderItem::HEIGHT);
    // Four rounds fill the page.
    const double column = std::max(CARD_WIDTH, std::floor(innerW() / 4));
    _header->setItemWidth(column);
    _tree->setX(innerL());
    _tree->setY(innerT() + VTournamentHeaderItem::HEIGHT + gap);
    _tree->resize(innerW(), innerB() - _tree->y());
    _tree->setItemWidth(column);
}

}
