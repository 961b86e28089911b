#include "game/building/VBuildings.h"

#include "core/MathUtils.h"
#include "core/Promises.h"
#include "framework/MiniGameDisplay.h"
#include "framework/view/VMiniGameDisplayRoot.h"
#include "game/C.h"
#include "game/G.h"
#include "game/building/Building.h"
#include "game/building/VBuilding.h"
#include "game/building/VBuildingMap.h"
#include "game/building/VBuildingsUI.h"
#include "game/tutorial/VAdvice.h"
#include "runtime/Sort.h"
#include "ui/viewAt.h"

namespace game {

constexpr double SCALE_MIN = 0.57, SCALE_MAX = 3;
// While a building is dragged this near to an edge, the map scrolls each second by EDGE_PULL times the depth in that
// zone.
constexpr double EDGE = 100, EDGE_PULL = 10;
constexpr double ALPHA_DISABLED = 0.7;
// Room above a building for its name.
constexpr double NAME_HEIGHT = 50;
constexpr double GAUGES_WIDTH = 170; // also fits the buttons below the gauges
constexpr Millis UNCOVER_TIME = 250ms;
constexpr unsigned ADVICE_WIDTH = 390; // ends left of the name and the time above the stadium
// Animations advance only in every other frame, so that the frames between need not be drawn. In seconds.
constexpr double STEP_SECONDS = 1.5 / 60, UNSEEN_STEP_SECONDS = 0.2;
// Far more than there are slots. A faulty server may put any number of buildings on one slot.
constexpr std::size_t MOST_BUILDINGS = 500;

void VBuildings::construct()
{
    Container::construct();
    _map = &add<VBuildingMap>();
    _ui = &add<VBuildingsUI>();
    _zoom = make<ZoomManager>(_map);
    _zoom->setScaleMin(SCALE_MIN);
    _zoom->setScaleMax(SCALE_MAX);
    _touch = make<TouchListener>(this);
    _touch->down = [this] { _beganInMove = bool(_dragged); };
    _touch->move = [this] { drag(); };
    _touch->up = [this] { drop(); };
    _touch->click = [this] { tap(); };
    _frames = make<FrameListener>(this, [this](double seconds) { enterFrame(seconds); });
}

static bool isBehindDialog()
{
    const auto* const root = G::display().root();
    return root && !root->layerDialogs.views.empty();
}

void VBuildings::enterFrame(double elapsed)
{
    scrollAtEdge(elapsed);
    _waited += elapsed;
    if (_waited < (visible() ? STEP_SECONDS : UNSEEN_STEP_SECONDS))
        return;
    const double seconds = std::exchange(_waited, 0);
    const bool paused = isBehindDialog();
    _map->enterFrame(seconds, paused);
    for (VBuilding* view : _used)
        view->enterFrame(seconds, paused);
    if (!paused)
        _ui->enterFrame(seconds);
}

void VBuildings::resize(double width, double height)
{
    Container::resize(width, height);
    const Spacing& edges = G::display().spacing();
    _ui->setPosition(edges.paddingL, edges.paddingT);
    _ui->resize(w() - edges.paddingH(), h() - edges.paddingV());
    _zoom->updateParentSize(Rectangle { 0, 0, w(), h() });
    _zoom->updateScaleMin();
}

void VBuildings::setup(const MapData& data)
{
    data.team.applyTo(_team);
    data.home.applyTo(_home);
    data.selectFn.applyTo(_selectFn);
    data.clickFn.applyTo(_clickFn);
    data.dropFn.applyTo(_dropFn);
    data.dragBuilding.applyTo(_dragBuilding);
    _ui->setup(data);
    _map->setup(data);
    if (data.buildings.isGiven()) {
        data.buildings.applyTo(_buildings);
        showBuildings();
    }
    updateDrag(data.nextMatch.isGiven());
}

// Shows every slot: one without a building is locked, and a building with an invalid position gets a free slot.
void VBuildings::showBuildings()
{
    for (VBuilding* view : _used)
        view->setVisible(false);
    _pool.insert(_pool.end(), _used.begin(), _used.end());
    _used.clear();

    const auto& points = C::BUILDING_POSITIONS;
    std::vector<bool> taken(points.size());
    std::vector<Ref<Building>> misplaced;
    for (const auto& building : _buildings) {
        if (building->position < 0 || building->position >= std::ssize(points)) {
            misplaced.push_back(building);
            continue;
        }
        taken[std::size_t(building->position)] = true;
        if (_used.size() < MOST_BUILDINGS)
            showBuilding(building);
    }
    for (int position = 0; position < std::min<double>(std::ssize(points), C::BUILDING_MAX_POSITIONS()); ++position) {
        if (taken[std::size_t(position)])
            continue;
        auto& locked = _locked[position];
        if (!locked)
            locked = make<Building>();
        const auto building = misplaced.empty() ? locked : misplaced.back();
        if (!misplaced.empty())
            misplaced.pop_back();
        building->position = position;
        showBuilding(building);
    }
    sortBuildings();
}

void VBuildings::showBuilding(const Ref<Building>& building)
{
    if (_pool.empty()) {
        const auto made = make<VBuilding>();
        _map->addBuilding(*made);
        _pool.push_back(made.get());
    }
    // A building keeps its view, so that a tap on it isn't lost when the buildings are loaded again.
    const auto former = std::ranges::find(_pool, building, &VBuilding::building);
    if (former != _pool.end())
        std::iter_swap(former, _pool.end() - 1);
    else
        _pool.back()->endTaps();
    VBuilding& view = *_pool.back();
    _pool.pop_back();
    _used.push_back(&view);
    view.setVisible(true);
    view.cleanup();
    const Point point = C::BUILDING_POSITIONS[std::size_t(building->position)];
    view.setup({ .building = building, .team = _team, .home = _home, .x = point.x, .y = point.y });
}

// Nearer buildings cover those behind them. Locked slots lie flat beneath all others.
void VBuildings::sortBuildings()
{
    const auto depth = [](const VBuilding* view) {
        return view->building()->buildingId ? view->y() - view->groundMiddle() : -INFINITY;
    };
    sortStable(_used, [&](const VBuilding* a, const VBuilding* b) { return depth(a) < depth(b); });
    for (VBuilding* view : _used)
        _map->addBuilding(*view);
}

VBuilding* VBuildings::getVBuilding(const Ref<Building>& building) const
{
    const auto found = std::ranges::find(_used, building, &VBuilding::building);
    return found == _used.end() ? nullptr : *found;
}

VBuilding* VBuildings::getVBuildingAt(int position) const
{
    const auto found
        = std::ranges::find(_used, position, [](const VBuilding* view) { return view->building()->position; });
    return found == _used.end() ? nullptr : *found;
}

void VBuildings::updateDrag(bool keepsFrozen)
{
    if (!_dragBuilding) {
        if (!keepsFrozen)
            unfreeze();
        if (_dragged)
            _dragged->setTouchable(true);
        _dragged = nullptr;
        return;
    }
    VBuilding* const view = getVBuilding(_dragBuilding);
    if (!view)
        return;
    freeze();
    _dragged = view;
    _dragged->setTouchable(false);
    _draggedArea = _dragged->getBounds();
    _draggedArea.x -= _dragged->x();
    _draggedArea.y -= _dragged->y();
}

bool VBuildings::isDragging() const { return _dragged && _beganInMove && _touch->isDragging(); }

// Moves the building so that its middle is under the finger.
void VBuildings::drag()
{
    if (!isDragging())
        return;
    const Point point = _map->matrix().inverse() * _touch->stopPoint();
    const Rectangle map = _map->getBounds(*_map), &area = _draggedArea;
    _dragged->setX(MathUtils::clamp(point.x, map.x - area.x, map.right() - area.right()));
    _dragged->setY(MathUtils::clamp(point.y + _dragged->h() / 2, map.y - area.y, map.bottom() - area.bottom()));
    _map->addBuilding(*_dragged);
}

// Scrolls even while the finger doesn't move.
void VBuildings::scrollAtEdge(double seconds)
{
    if (!isDragging())
        return;
    const Point touch = _touch->stopPoint();
    const auto depth
        = [](double at, double length) { return at < EDGE ? at - EDGE : std::max(0.0, at - (length - EDGE)); };
    const double dx = depth(touch.x, w()), dy = depth(touch.y, h()), pull = EDGE_PULL * seconds;
    if (dx == 0 && dy == 0)
        return;
    _zoom->centerAt(_zoom->centerX() + dx * pull, _zoom->centerY() + dy * pull);
    drag();
}

// Drops the dragged building on the one that lies under the middle of its ground, or else under the finger.
void VBuildings::drop()
{
    if (!_dragged || !_beganInMove)
        return;
    const Point touch = _touch->stopPoint();
    const double down = (_dragged->h() / 2 - _dragged->groundMiddle()) * _map->scale();
    _dragged->setVisible(false);
    VBuilding* found = _touch->isDragging() ? buildingAt({ touch.x, touch.y + down }) : nullptr;
    if (!found)
        found = buildingAt(touch);
    _dragged->setVisible(true);
    _dropFn(found ? found->building() : nullptr);
}

void VBuildings::tap()
{
    if (_beganInMove)
        return;
    // Uses the target of the touch: the map may have moved since then.
    const auto* const view = dynamic_cast<VBuilding*>(_touch->touches().front()->target.get());
    // Locked slots are hidden from new clubs.
    if (view && (_ui->full() || !view->building()->isLocked()))
        _selectFn(view->building());
    else
        _clickFn();
}

VBuilding* VBuildings::buildingAt(Point point) { return viewAt<VBuilding>(*this, point); }

Promise<> VBuildings::centerAt(double x, double y, double zoom, Millis duration, Millis delay)
{
    return delayTween(_zoom->centerAt(x, y, zoom, duration, delay), true);
}

double VBuildings::distanceFrom(double x, double y) const { return MathUtils::distance({ x, y }, getCenter()); }

Promise<> VBuildings::showActions(const VBuildingActions::Data& data, bool animation)
{
    VBuildingActions& actions = _ui->actions();
    actions.cleanup();
    actions.setup(data);
    if (!animation)
        return resolvedWith();
    Ref<Building> building;
    data.building.applyTo(building);
    if (const auto* const view = getVBuilding(building))
        uncover(*view);
    return actions.show();
}

// Never moves the building's name out of sight.
void VBuildings::uncover(const VBuilding& view)
{
    const Rectangle shown = view.getBounds(*this);
    const double buttons = _ui->y() + _ui->actions().y() - _ui->actions().h();
    const double left = std::max(0.0, std::min(shown.right() + GAUGES_WIDTH - w(), shown.x));
    const double up = std::max(0.0, std::min(shown.bottom() - buttons, shown.y - NAME_HEIGHT));
    if (left + up > 0)
        _zoom->centerAt(
            _zoom->centerX() + left / _map->scaleX(), _zoom->centerY() + up / _map->scaleY(), 0, UNCOVER_TIME);
}

Promise<> VBuildings::hideActions() { return _ui->actions().hide(); }

void VBuildings::enableActions()
{
    _ui->actions().setAlpha(1);
    _ui->actions().setTouchable(true);
}

void VBuildings::disableActions()
{
    _ui->actions().setAlpha(ALPHA_DISABLED);
    _ui->actions().setTouchable(false);
}

Promise<> VBuildings::showAdvice(const std::string& text, const Fn<void()>& showFn)
{
    _ui->advice().setup({ .text = text, .showFn = showFn, .maxWidth = ADVICE_WIDTH });
    return _ui->advice().show();
}

Promise<> VBuildings::hideAdvice() { return _ui->advice().hide(); }

}
