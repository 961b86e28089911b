/*
 * Shows a team as a formation on the field with a bench beside it, and turns a drag from one tile
 * to another into a call of the swap function. setup stores what it is given and calls show, which
 * runs again whenever the team signals an update. A drag goes from mouseDown through mouseMove to
 * mouseUp, which share the source, the destination, the ghost and the bench offset. The team
 * itself isn't changed here; that is left to the callback.
 */
#include "game/strategy/VStrategy.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/field/Field.h"
#include "game/field/FieldPlayer.h"
#include "game/field/FieldTeam.h"
#include "game/field/VField.h"
#include "game/strategy/StrategyGroup.h"
#include "game/strategy/VPlayerStrategyItem.h"
#include "game/strategy/VStrategyGroupItemSelect.h"
#include "game/team/Team.h"
#include "ui/Button.h"
#include "ui/viewAt.h"

#include <algorithm>

namespace game {

constexpr double PLANS_WIDTH = 300, BENCH_WIDTH = 190, BENCH_ROW = 58;
constexpr double DRAGGED_ALPHA = 0.5, TARGET_ALPHA = 0.7;
// Height of the zones at the ends of the bench where a dragged player makes the list scroll, and the distance it
// scrolls in each frame.
constexpr double EDGE = 80, SCROLL_STEP = 4;

void VStrategy::init()
{
    VPage::init();
    auto& theme = G::theme();
    title->setText(G::lang().t("strategy.title"));
    _plans = put(theme.createHorizontalSelect<VStrategyGroupItemSelect>());
    _plans->signalClick.listen(life(), [this] {
        if (const auto* const plan = _plans->selected())
            _selectStrategyFn(*plan);
    });
    _plans->resize(PLANS_WIDTH, _plans->h());
    _bench = add<ListOf<Player>>(InfiniteContainer::rowsOf<VPlayerStrategyItem>(), BENCH_ROW);
    _bench->setName("bench");
    _advanced = put(theme.createButton(G::lang().t("strategy.formation.button")));
    _advanced->setW(Theme::buttonMediumW);
    _field = make<Field>(Field::MODE_COMPOSITION);
    _field->teams = { make<FieldTeam>(*_field) };
    _vfield = add<VField>();
    _ghost = add<VPlayerStrategyItem>();
    _ghost->centerPivot();
    // The ghost lies right under the finger, and must not take the touches meant for the tiles
    // below it.
    _ghost->setTouchable(false);
    _ghost->setVisible(false);

    _touch = make<TouchListener>(this);
    _touch->down = [this] { mouseDown(); };
    _touch->move = [this] { mouseMove(); };
    _touch->up = [this] { mouseUp(); };
    _touch->click = [this] {
        if (const auto* const card = viewAt<VPlayerStrategyItem>(*this, _touch->startPoint()); card && card->player())
            _selectPlayerFn(card->player());
    };
    // Without a target it rests; mouseMove gives it one while the finger is over the bench.
    _frames = make<FrameListener>(nullptr, [this] { scrollBench(); });
}

void VStrategy::setup(const Data& data)
{
    data.team.applyTo(_team);
    data.strategyGroups.applyTo(_strategyGroups);
    data.selectStrategyFn.applyTo(_selectStrategyFn);
    data.selectPlayerFn.applyTo(_selectPlayerFn);
    data.swapPlayersFn.applyTo(_swapPlayersFn);
    data.advancedFn.applyTo(_advanced->click);
    // Follows the team given last. Without a team, the handle is empty.
    _onTeam = _team ? _team->signalUpdated.listen(life(), [this] { update(); }) : Handle();
    show();
}

void VStrategy::show()
{
    _plans->show(_strategyGroups);
    const auto plan = std::ranges::find(_strategyGroups, true, [](const auto& group) { return group->enabled; });
    if (plan != _strategyGroups.end())
        _plans->setSelectedIndex(int(plan - _strategyGroups.begin()));
    if (!_team)
        return;
    // While no plan is enabled, the squad stands as in the first. Without a formation, the places stay where they are.
    Ref<Strategy> base;
    if (!_strategyGroups.empty())
        base = (plan == _strategyGroups.end() ? _strategyGroups.front() : *plan)->base;
    lineUp(base ? *base : *make<Strategy>(), [](const Player& player) { return player.position; });
    setBench(_team->substitutes());
}

void VStrategy::lineUp(const Strategy& formation, const Fn<int(const Player&)>& placeOf)
{
    const auto& places = _field->teams[0]->players;
    for (std::size_t place = 0; place < places.size(); ++place) {
        if (place < formation.me.size()) {
            places[place]->x = formation.me[place]->x0;
            places[place]->y = formation.me[place]->y0;
        }
        // Place 3 gets the first player for whom placeOf returns 3. If nobody has the place, it is
        // emptied, so that no player of an earlier line-up remains.
        const auto player
            = std::ranges::find(_team->players, int(place), [&](const auto& each) { return placeOf(*each); });
        places[place]->player = player == _team->players.end() ? nullptr : *player;
    }
    _vfield->setup({ .field = _field });
}

std::optional<VStrategy::Swap> VStrategy::findSwap() const
{
    const auto* const card = _bench->getItemRenderer(0);
    if (!card)
        return {};
    const auto& places = _field->teams[0]->players;
    // _waiting[0] is the player on the first card, since setBench hands the same list to both.
    const auto place = std::ranges::find_if(
        places, [&](const auto& each) { return each->player && each->player->post == _waiting[0]->post; });
    if (place == places.end())
        return {};
    // The place's coordinates are those of the field's container, so that container converts them.
    return Swap { card->toStage({ card->w() / 2, card->h() / 2 }),
        _vfield->container().toStage({ (*place)->x, (*place)->y }) };
}

void VStrategy::setBench(const Players& waiting)
{
    _waiting = waiting;
    _bench->refill(waiting);
}

void VStrategy::cleanup()
{
    VPage::cleanup();
    // Lets go of the tiles and stops the scrolling before the bench is emptied.
    endDrag();
    _onTeam.end();
    _plans->show({});
    setBench({});
    _vfield->cleanup();
}

static void dim(const Ref<VPlayerStrategyItem>& card, double alpha)
{
    if (card)
        card->setAlpha(alpha);
}

void VStrategy::mouseDown()
{
    // Finishes a drag that is still open, so that each touch starts without a source or
    // destination.
    mouseUp();
    _source = viewAt<VPlayerStrategyItem>(*this, _touch->startPoint());
}

// A player of the bench is only dragged once the finger has left the bench. Until then the list scrolls.
void VStrategy::mouseMove()
{
    if (!_source)
        return;
    const Point at = _touch->stopPoint();
    const auto bench = _bench->getBounds(*this);
    const bool isOnBench = bench.contains(at);
    // Once the ghost is visible, the drag goes on even if the finger returns to the bench.
    if (!_ghost->visible()) {
        if (isOnBench)
            return;
        startDrag();
    }
    _frames->listen(isOnBench ? _bench.get() : nullptr);
    // Holds the list at the offset of the drag, since the finger must no longer scroll it. Reading
    // the position back keeps steps that the list didn't follow from adding up.
    _bench->scrollTo(0, _benchOffset);
    _benchOffset = _bench->content().y();

    const auto& dragged = _ghost->player();
    // The list reuses its tiles. After scrolling, the source may show another player, who must not
    // look dragged.
    dim(_source, _source->player() == dragged ? DRAGGED_ALPHA : 1);
    _ghost->setPosition(at);
    // If the last target was the source, its alpha has just been set and must stay.
    if (_destination != _source)
        dim(_destination, 1);
    _destination = viewAt<VPlayerStrategyItem>(*this, at);
    // A player can't be swapped with himself, so his own tile is no target.
    if (_destination && _destination->player() == dragged)
        _destination = nullptr;
    dim(_destination, TARGET_ALPHA);
}

void VStrategy::startDrag()
{
    _ghost->setData(_source->player());
    _ghost->setVisible(true);
    _benchOffset = _bench->content().y();
}

// Called in every frame, so that the list also scrolls under a resting finger.
void VStrategy::scrollBench()
{
    const double y = _touch->stopPoint().y - _bench->getBounds(*this).y;
    // With a bench 400 high, a finger at 79 moves the content down by 4 in each frame and one at
    // 321 moves it up. From 80 to 320 it rests.
    if (y < EDGE)
        _benchOffset += SCROLL_STEP;
    else if (y > _bench->h() - EDGE)
        _benchOffset -= SCROLL_STEP;
    // Applies the new offset, and finds the tile that has moved under the finger.
    mouseMove();
}

void VStrategy::mouseUp()
{
    // Both are copied first, because endDrag clears them.
    const auto dragged = _ghost->player();
    const auto destination = _destination;
    endDrag();
    // The ghost has no player unless a drag began on a tile with one, so a plain tap swaps
    // nothing. The destination's player may be null.
    if (dragged && destination)
        swapPlayers(dragged, destination->player());
}

void VStrategy::endDrag()
{
    _frames->listen(nullptr);
    for (auto* const card : { &_source, &_destination }) {
        dim(*card, 1);
        *card = nullptr;
    }
    _ghost->setVisible(false);
    _ghost->setData(nullptr);
}

void VStrategy::swapPlayers(const Ref<Player>& player1, const Ref<Player>& player2)
{
    _swapPlayersFn(player1, player2);
}

void VStrategy::layOut(Room inner)
{
    const double gap = G::theme().gap;
    // Cut from a copy, so that `inner` keeps its full height for the bench. Only the field is
    // moved below the head.
    Room head = Room(inner).takeTop(_plans->h());
    ui::place(*_plans, head, HorizontalAlign::Center);
    ui::place(*_advanced, head, HorizontalAlign::Right);
    fill(*_bench, inner.takeLeft(BENCH_WIDTH, gap));
    inner.takeTop(_plans->h(), gap);
    fill(*_vfield, inner);
}

}
