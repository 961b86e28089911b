#include "game/match/VMatchSummary.h"

#include "core/Lang.h"
#include "core/LangUtils.h"
#include "core/StringUtils.h"
#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/country/VFlag.h"
#include "game/market/VGearsList.h"
#include "game/match/Match.h"
#include "game/match/StatisticMatch.h"
#include "game/match/VMatchResult.h"
#include "game/match/VMatchTimelineItem.h"
#include "game/match/VPlayerStatisticItem.h"
#include "game/team/Team.h"
#include "game/team/VTeamComparison.h"
#include "runtime/Tween.h"
#include "ui/Button.h"
#include "ui/FrameListener.h"

namespace game {

constexpr double FIGURE_WIDTH = 350, FIGURE_HEIGHT = 50, FIGURE_GAP = 20;
constexpr double BAND_MARGIN = 5;
constexpr double FIGURES_WIDTH = 2 * FIGURE_WIDTH + FIGURE_GAP;

void VMatchSummary::init()
{
    VPage::init();
    addStadium();
    addTeams(); // before the views, so that the fireworks of a victory don't cover their texts
    addViews();
    addButtons();
    _frames = make<FrameListener>(this, [this] { countDown(); });
    cleanup();
}

void VMatchSummary::addTeams()
{
    auto& theme = G::theme();
    _result = add<VMatchResult>();
    const auto addTeam = [&](Ref<MatchTeam> Match::* side, VFlag*& flag) {
        const auto button = put(theme.createButton("?"));
        button->setW(Theme::buttonLargeW);
        button->click = [this, side] {
            if (_match)
                _selectTeamFn(((*_match).*side)->team);
        };
        flag = &button->add<VFlag>();
        flag->setPosition(theme.gap, half(button->h() - flag->h()));
        return button;
    };
    _home = addTeam(&Match::dom, _homeFlag);
    _away = addTeam(&Match::ext, _awayFlag);
    _date = put(theme.createTextWhite());
    _band = &add<Image>(ScaleGridTexture(theme.texture("item_background_green_dark"), { 1, 2, 2, 42 }));
    _gain = put(theme.createTextWhite());
}

void VMatchSummary::addViews()
{
    auto& theme = G::theme();
    _timeline = put(theme.createListOf<VMatchTimelineItem>());
    _figures = add<ListOf<VComparisonItem::Item, InfiniteTiledList>>(
        InfiniteContainer::rowsOf<VComparisonItem>(), FIGURE_WIDTH, FIGURE_HEIGHT, FIGURE_GAP);
    _gears = add<VGearsList>();
    _players = put(theme.createTableOf<VPlayerStatisticItem>(playerRows()));
    _players->select = [this](const Ref<StatisticPlayer>& row) { _selectPlayerFn(row->player); };
    _comparison = add<VTeamComparison>();
}

Ref<Button> VMatchSummary::addViewButton(const char* name, View view)
{
    const auto button = G::theme().createButton(titleOf(name));
    button->click = [this, view] {
        _players->show({});
        show(view);
    };
    return _viewButtons[view] = button;
}

void VMatchSummary::addButtons()
{
    auto& theme = G::theme();
    const auto& lang = G::lang();
    _share = theme.createButton(lang.t("lib.fb.share"));
    _live = theme.createButtonMain(lang.t("match.show"));
    _replay = theme.createButton(lang.t("match.show"));
    for (const auto& button : { addViewButton("timeline", View::Timeline), addViewButton("title", View::Statistics),
             addViewButton("dom", View::Home), addViewButton("ext", View::Away), _share, _live, _replay }) {
        button->setW(Theme::buttonSmallW);
        addButton(button);
    }
}

void VMatchSummary::setup(const Data& data)
{
    data.match.applyTo(_match);
    data.stats.applyTo(_stats);
    data.showFn.applyTo(_live->click);
    data.showFn.applyTo(_replay->click);
    data.selectPlayerFn.applyTo(_selectPlayerFn);
    data.selectTeamFn.applyTo(_selectTeamFn);
    data.shareFn.applyTo(_share->click);
    update();
}

void VMatchSummary::update()
{
    if (_match)
        showMatch();
    for (const auto& [view, button] : _viewButtons)
        button->setVisible(bool(_stats));
    _share->setVisible(_stats && _share->click);
    if (_stats) {
        _timeline->refill(_stats->timeline);
        _figures->show(getStatistics(*_stats));
    }
    // Keeps the view that the manager has chosen when the match is updated.
    if (!_stats)
        show(View::Teams);
    else if (_view != View::Teams)
        show(_view);
    else
        show(_stats->timeline.empty() ? View::Statistics : View::Timeline);
    updateWatchButton();
}

static std::string countryOf(const MatchTeam& side) { return side.team ? side.team->country : ""; }

void VMatchSummary::showMatch()
{
    _home->setTextLabel(_match->dom->name());
    _away->setTextLabel(_match->ext->name());
    _homeFlag->setCountry(countryOf(*_match->dom));
    _awayFlag->setCountry(countryOf(*_match->ext));
    _date->setText(StringUtils::ucfirst(_match->getDateTime(true)));
    _result->setMatch(_match);
    _gain->setText(gain());
    _comparison->setup({ .team1 = _match->dom->team, .team2 = _match->ext->team });
    _onMatch = _match->signalUpdated.listen(shown(), [this] { update(); });
}

std::string VMatchSummary::gain() const
{
    if (!_match->own())
        return {};
    const auto& side = _match->dom->team->me ? *_match->dom : *_match->ext;
    if (!side.moneyEarned && !side.spectatorsEarned)
        return {};
    const bool lost = side.spectatorsEarned < 0;
    return G::lang().t(lost ? "match.statistics.lostFans" : "match.statistics.earnedFans",
        { { "fans", std::abs(side.spectatorsEarned) }, { "money", side.moneyEarned } });
}

void VMatchSummary::show(View view)
{
    _view = view;
    for (const auto& [other, button] : _viewButtons)
        button->setEnabled(other != view);
    const bool showsPlayers = view == View::Home || view == View::Away;
    _timeline->setVisible(view == View::Timeline);
    _figures->setVisible(view == View::Statistics);
    _gain->setVisible(_timeline->visible() || _figures->visible());
    _band->setVisible(_gain->visible() && !_gain->text().empty() && _match->won());
    _gears->setVisible(showsPlayers);
    _players->setVisible(showsPlayers);
    _comparison->setVisible(view == View::Teams);
    if (showsPlayers && _stats)
        showPlayers(view == View::Home);
}

void VMatchSummary::showPlayers(bool home)
{
    _players->refill(_stats->side(home).players);
    _gears->setupGears((home ? _match->dom : _match->ext)->matchGears);
}

std::string VMatchSummary::titleOf(const char* name) { return G::lang().t(std::string("match.statistics.") + name); }

static std::string percent(double share)
{
    return LangUtils::percent(G::lang(), std::isnan(share) ? 0 : nearest(100 * share));
}

VComparisonItem::Figure VMatchSummary::possession(const StatisticMatch& stats)
{
    const double dom = stats.dom->ballPossessionTime, ext = stats.ext->ballPossessionTime;
    return { titleOf("possession"), dom, ext, percent(dom / (dom + ext)), percent(ext / (dom + ext)) };
}

VComparisonItem::Figure VMatchSummary::passSuccess(const StatisticMatch& stats)
{
    const double dom = stats.dom->passSuccessRate(), ext = stats.ext->passSuccessRate();
    return { titleOf("passSuccess"), dom, ext, percent(dom), percent(ext) };
}

VMatchSummary::Figures VMatchSummary::getStatistics(const StatisticMatch& stats) const
{
    const auto& dom = *stats.dom;
    const auto& ext = *stats.ext;
    const auto& lang = G::lang();
    const unsigned fans = _match->dom->spectatorsStart, guests = _match->ext->spectatorsStart;
    return {
        possession(stats),
        compare("shots", dom, ext, &StatisticTeam::shots),
        compare("passes", dom, ext, &StatisticTeam::passes),
        compare("shotsOnTarget", dom, ext, &StatisticTeam::shotsOnTarget),
        passSuccess(stats),
        compare("fouls", dom, ext, &StatisticTeam::fouls),
        { lang.t("team.carac.fans"), double(fans), double(guests), lang.numberShort(fans), lang.numberShort(guests) },
        compare("injuries", dom, ext, &StatisticTeam::injuries),
    };
}

InfiniteContainer::RowFactory VMatchSummary::playerRows() const
{
    return InfiniteContainer::rowsOf<VPlayerStatisticItem>();
}

void VMatchSummary::updateWatchButton()
{
    const bool isLive = _match && _match->running, isOpen = _match && !(_match->relativeTime() > 0);
    _live->setVisible(isLive);
    _replay->setVisible(!isLive && (!_match || _replay->click));
    _live->setEnabled(isOpen);
    _replay->setEnabled(isOpen);
    _kickOff.end();
    if (_match && !isOpen)
        _kickOff = delayedCall(shown(), Millis(_match->relativeTime()), [this] { update(); });
}

// Replaces the date by a countdown in the last hour.
void VMatchSummary::countDown()
{
    if (_match && _match->relativeTime() > 0 && _match->relativeTime() < C::HOUR)
        _date->setText(_match->getRelativeTime());
}

void VMatchSummary::cleanup()
{
    VPage::cleanup();
    _match = nullptr;
    _stats = nullptr;
    _home->setTextLabel("?");
    _away->setTextLabel("?");
    _date->setText("");
    _gain->setText("");
    _result->setMatch(nullptr);
    _comparison->cleanup();
    _timeline->show({});
    _players->show({});
    update();
}

void VMatchSummary::layOut(Room inner)
{
    const double gap = G::theme().gap;
    Room top = inner;
    ui::place(*_home, top.takeLeft(_home->w(), gap).takeTop(_home->h()));
    ui::place(*_away, top.takeRight(_away->w(), gap).takeTop(_away->h()));
    ui::place(*_result, Room(inner).takeTop(_result->h()), HorizontalAlign::Center);
    top.takeTop(_result->h());
    spread(*_date, top.takeTop(_date->boxHeight()));
    inner.takeTop(std::max(_result->h() + _date->boxHeight(), _home->h()), gap);

    const auto figures = [](Room room) {
        return Room { { room.x + half(room.width - FIGURES_WIDTH), room.y, FIGURES_WIDTH, room.height } };
    };
    fill(*_comparison, inner);
    Room told = inner;
    const Room gained = told.takeBottom(_gain->boxHeight(), gap);
    spread(*_gain, gained);
    fill(*_band, { gained.x, gained.y - BAND_MARGIN, gained.width, gained.height + 2 * BAND_MARGIN });
    fill(*_timeline, told);
    fill(*_figures, figures(told));
    _gears->setPosition(inner.x, inner.y);
    _gears->setW(inner.width);
    if (_gears->h() > 0)
        inner.takeTop(_gears->h(), gap);
    fill(*_players, inner);
}

}
