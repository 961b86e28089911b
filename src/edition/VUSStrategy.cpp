/*
 * Runs a line-up page on which one selected formation decides what the field and the bench show.
 * setup() stores the data that is given, a tab click changes _selected and calls update(), and
 * show() fills the tabs, lines up the players and filters the bench by the formation's type.
 * init() has to come first, since it creates the controls that the other methods use.
 */
#include "edition/VUSStrategy.h"

#include "core/ArrayUtils.h"
#include "core/Lang.h"
#include "edition/USPlayer.h"
#include "edition/VUSStrategyPositionItem.h"
#include "game/Theme.h"
#include "game/field/VField.h"
#include "game/team/Team.h"
#include "game/view/createLeft.h"
#include "ui/HorizontalSelect.h"

#include <algorithm>

namespace edition {

constexpr double TABS_WIDTH = 150, BENCH_WIDTH = 160, ZOOM = 1.1;

void VUSStrategy::init()
{
    VStrategy::init();
    _vfield->zoom = ZOOM;
    _plans->setVisible(false);
    _tabs = put(G::theme().createVerticalTabset(InfiniteContainer::rowsOf<VUSStrategyPositionItem>()));
    _tabs->signalClick.listen(life(), [this] {
        const int tab = _tabs->selectedIndex();
        // A negative index means that no tab is selected; show() replaces the null by the first
        // formation.
        _selected = tab < 0 ? nullptr : _strategies[std::size_t(tab)];
        update();
    });
    _advanced->setW(TABS_WIDTH);
    _note = put(createLeft(G::theme().textSettingsWhiteSmall, true));
    _note->setWidth(TABS_WIDTH);
    _note->setText(G::lang().t("strategy.late"));
    _note->setVisible(false);
}

void VUSStrategy::setup(const Data& data)
{
    data.strategies.applyTo(_strategies);
    data.postsPerBaseStrategy.applyTo(_postsPerBaseStrategy);
    data.swapPlayersFn.applyTo(_swapPlayersFn);
    data.isPlayingFn.applyTo(_isPlayingFn);
    // Must follow the update of _strategies, against which the index is checked. With 3
    // formations, tab 2 selects the last one, while tab 3 gives null.
    if (const int tab = data.tab.value())
        _selected = tab > 0 && std::size_t(tab) < _strategies.size() ? _strategies[std::size_t(tab)] : nullptr;
    VStrategy::setup({ .team = data.team, .selectPlayerFn = data.selectPlayerFn, .advancedFn = data.advancedFn });
}

void VUSStrategy::show()
{
    // layOut() reserves room for the note only while it is visible, so a change needs a new layout
    // at the same size.
    if (_note->visible() != _isPlayingFn()) {
        _note->setVisible(!_note->visible());
        resize(w(), h());
    }
    if (!_selected && !_strategies.empty())
        _selected = _strategies.front();
    _tabs->setItems(_strategies);
    _tabs->setSelectedIndex(int(std::ranges::find(_strategies, _selected) - _strategies.begin()));
    if (!_selected || !team())
        return;
    const auto placeOf = [type = _selected->type](
                             const Player& player) { return static_cast<const USPlayer&>(player).getPosition(type); };
    lineUp(*_selected, placeOf);
    const auto& posts = _postsPerBaseStrategy[_selected->type];
    // The bench gets players who have no place in this formation and whose post is listed for it.
    // A type without listed posts leaves the bench empty.
    setBench(ArrayUtils::filter(team()->players, [&](const Ref<Player>& player) {
        return placeOf(*player) == USPlayer::BENCH && std::ranges::count(posts, player->post);
    }));
}

void VUSStrategy::swapPlayers(const Ref<Player>& player1, const Ref<Player>& player2)
{
    _swapPlayersFn(player1, player2, _selected->type);
}

void VUSStrategy::cleanup()
{
    VStrategy::cleanup();
    _tabs->setItems({});
    _selected = nullptr;
}

void VUSStrategy::layOut(Room inner)
{
    const double gap = G::theme().gap;
    // Each take shrinks the room that is left, so the order matters: tab column, then bench, and
    // the field gets the remainder.
    Room column = inner.takeLeft(TABS_WIDTH, gap);
    ui::place(*_advanced, column.takeBottom(_advanced->h(), gap));
    if (_note->visible())
        ui::place(*_note, column.takeBottom(_note->height(), gap));
    fill(*_tabs, column);
    fill(*_bench, inner.takeRight(BENCH_WIDTH, gap));
    fill(*_vfield, inner);
}

}
