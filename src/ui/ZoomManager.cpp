#include "ui/ZoomManager.h"

#include "core/MathUtils.h"
#include "runtime/Numbers.h"
#include "runtime/display/Group.h"

#include <array>
#include <cmath>

namespace ui {

// How far a finger or mouse may move while it taps.
constexpr double TAP = 30; // as in TouchListener
// How many frames' worth of movement the target goes on in a second.
constexpr double GLIDE = 10, ZOOM_GLIDE = 4;
// Milliseconds: the length of a frame, and the time for which traces of the fingers are kept.
constexpr double FRAME = 1000.0 / 60, PACE_TIME = 3 * FRAME + 1;

void ZoomManager::setTarget(DisplayObject* target)
{
    stop();
    _target = Ref<DisplayObject>(target);
    _bounds.reset();
    _parentBounds.reset();
    _onTouch.end();
    _onWheel.end();
    if (!target)
        return;
    _onTouch = target->signalTouch.listen(life(), [this](const TouchEvent& event) { onTouch(event); });
    _onWheel = target->signalWheel.listen(life(), [this](const WheelEvent& event) { onMouseWheel(event); });
}

void ZoomManager::updateParentSize(std::optional<Rectangle> bounds)
{
    _parentBounds = bounds;
    if (bounds || !_target || !_target->parent())
        return;
    // The target doesn't count for the size of its parent, so it is scaled to nothing meanwhile.
    const double x = _target->x(), y = _target->y(), scale = _target->scale();
    _target->setPosition(0, 0);
    _target->setScale(0);
    _parentBounds = _target->parent()->getBounds(*_target->parent());
    _target->setPosition(x, y);
    _target->setScale(scale);
}

void ZoomManager::updateTargetSize(std::optional<Rectangle> bounds)
{
    _bounds = bounds || !_target ? bounds : _target->getBounds(*_target);
}

void ZoomManager::measure()
{
    if (!_parentBounds || !cacheBounds)
        updateParentSize();
    if (!_bounds || !cacheBounds)
        updateTargetSize();
}

void ZoomManager::updateScaleMin()
{
    measure();
    if (!_bounds || !_parentBounds)
        return;
    _scaleMin = _scaleMinCopy;
    for (const double covering : { _parentBounds->width / _bounds->width, _parentBounds->height / _bounds->height }) {
        if (std::isfinite(covering))
            _scaleMin = std::max(_scaleMin, covering);
    }
    // If only a narrow viewport forced a larger scale, the former scale returns when the viewport grows.
    const double scale = _target->scale(), chosen = scale == _scaleForced ? _scaleChosen : scale;
    const double needed = std::max(chosen, _scaleMin);
    if (needed == scale)
        return;
    _scaleChosen = chosen;
    _scaleForced = needed;
    centerAt(centerX(), centerY(), needed);
}

double ZoomManager::centerX() const
{
    return _target ? (parentCenterX() - _target->x()) / _target->scale() + _target->pivotX() : 0;
}

double ZoomManager::centerY() const
{
    return _target ? (parentCenterY() - _target->y()) / _target->scale() + _target->pivotY() : 0;
}

Rectangle ZoomManager::getViewport() const
{
    if (!_target || !_parentBounds)
        return {};
    const double width = _parentBounds->width / _target->scale(), height = _parentBounds->height / _target->scale();
    return { centerX() - width / 2, centerY() - height / 2, width, height };
}

double ZoomManager::distanceFromCenter(double x, double y, double scale)
{
    if (!_target)
        return 0;
    measure();
    const Vars reached = clampVars({ parentCenterX(), parentCenterY(), x, y, scale });
    return std::hypot((parentCenterX() - *reached.x) / *reached.scale + x - centerX(),
        (parentCenterY() - *reached.y) / *reached.scale + y - centerY());
}

Animation* ZoomManager::centerAt(double x, double y, double scale, Millis duration, Millis delay)
{
    if (!_target)
        return nullptr;
    measure();
    Vars vars { parentCenterX(), parentCenterY(), x, y };
    if (isSet(scale))
        vars.scale = scale;
    return goTo(clampVars(vars), duration, delay);
}

ZoomManager::Vars ZoomManager::clampVars(Vars vars)
{
    // While an animation runs, its target state counts, not the current one.
    const Vars heading = _tween && _tween->live() ? _heading : Vars { _target->x(), _target->y() };
    for (const auto var : { &Vars::x, &Vars::y, &Vars::pivotX, &Vars::pivotY, &Vars::scale }) {
        if (!(vars.*var))
            vars.*var = heading.*var;
    }
    if (vars.scale)
        vars.scale = MathUtils::clamp(*vars.scale, scaleMin(), scaleMax());
    measure();
    if (!_bounds || !_parentBounds)
        return vars;

    const double scale = vars.scale.value_or(_target->scale());
    const auto covering = [scale](double at, double pivot, double start, double end, double from, double to) {
        const double most = std::floor(from - (start - pivot) * scale);
        // An object that is too small stands at the start.
        const double least = std::min(std::ceil(to - (end - pivot) * scale), most);
        return MathUtils::clamp(at, least, most);
    };
    const Rectangle &bounds = *_bounds, &window = *_parentBounds;
    vars.x = covering(
        *vars.x, vars.pivotX.value_or(_target->pivotX()), bounds.x, bounds.right(), window.x, window.right());
    vars.y = covering(
        *vars.y, vars.pivotY.value_or(_target->pivotY()), bounds.y, bounds.bottom(), window.y, window.bottom());
    return vars;
}

Animation* ZoomManager::goTo(Vars vars, Millis duration, Millis delay)
{
    for (const auto var : { &Vars::x, &Vars::y, &Vars::pivotX, &Vars::pivotY, &Vars::scale }) {
        if (vars.*var && std::isnan(*(vars.*var)))
            return nullptr;
        // Final positions of animations are rounded, so that pictures are sharp. While a finger holds the target,
        // positions stay exact.
        if (vars.*var && var != &Vars::scale && duration > 0ms)
            vars.*var = nearest(*(vars.*var));
    }
    const auto forEach = [&vars](const auto& call) {
        const auto given = [&](const auto& property, const std::optional<double>& value) {
            if (value)
                call(property, *value);
        };
        given(X, vars.x);
        given(Y, vars.y);
        given(PIVOT_X, vars.pivotX);
        given(PIVOT_Y, vars.pivotY);
        given(SCALE, vars.scale);
    };
    forEach([this](const auto& property, double) { endTweensOf(*_target, property); });
    _tween = nullptr;
    if (duration <= 0ms && delay <= 0ms) {
        forEach([this](const auto& property, double value) { property.write(*_target, value); });
        onUpdate();
        return nullptr;
    }
    // The new pivot is taken at once, with the picture in its place. If it moved there during the animation, the edges
    // of the target would bend into the viewport.
    const Point pivot { vars.pivotX.value_or(_target->pivotX()), vars.pivotY.value_or(_target->pivotY()) };
    const Point place = _target->matrix() * pivot;
    _target->setPivot(pivot.x, pivot.y);
    _target->setPosition(place.x, place.y);
    auto& moves = tween(life(), *_target, duration);
    forEach([&moves](const auto& property, double value) { moves.to(property, value); });
    _tween = Ref<Animation>(moves);
    _heading = vars;
    moves.delay(delay).ease(ease).onUpdate([this] { onUpdate(); }).onComplete([this] { _tween = nullptr; });
    return &moves;
}

void ZoomManager::stop()
{
    if (const auto tween = std::exchange(_tween, nullptr))
        tween->end();
}

void ZoomManager::onTouch(const TouchEvent& event)
{
    if (!touchable || !_target->parent())
        return;
    std::array<const Touch*, 2> fingers {};
    std::size_t count = 0;
    for (const Touch& touch : event.touches) {
        if (touch.target->isIn(*_target) && count++ < fingers.size())
            fingers[count - 1] = &touch;
    }
    const DisplayObject& parent = *_target->parent();
    if (count == 1) {
        addTrace({ 1, event.timestamp, fingers[0]->location(parent), 0 });
        onFinger(*fingers[0]);
    } else if (count == 2) {
        const Point a = fingers[0]->location(parent), b = fingers[1]->location(parent);
        addTrace({ 2, event.timestamp, { (a.x + b.x) / 2, (a.y + b.y) / 2 }, std::hypot(a.x - b.x, a.y - b.y) });
        onFingers(*fingers[0], *fingers[1]);
    }
}

// Keeps the traces of the last frames only: if the fingers rest before they are lifted, the target doesn't glide on.
void ZoomManager::addTrace(const Trace& trace)
{
    const auto counts = [&](const Trace& former) {
        return former.fingers == trace.fingers && former.time < trace.time && trace.time - former.time <= PACE_TIME;
    };
    std::erase_if(_traces, [&](const Trace& former) { return !counts(former); });
    _traces.push_back(trace);
}

ZoomManager::Pace ZoomManager::pace() const
{
    const Trace &first = _traces.front(), &last = _traces.back();
    const double frames = (last.time - first.time) / FRAME;
    if (!(frames > 0))
        return {};
    const Point way = last.place - first.place;
    const double zoom = std::pow(last.apart / first.apart, 1 / frames);
    return { { way.x / frames, way.y / frames }, isSet(zoom) && std::isfinite(zoom) ? zoom : 1 };
}

void ZoomManager::onFinger(const Touch& finger)
{
    if (finger.phase == Touch::Phase::Began) {
        _traces = { _traces.back() };
        _start = _traces.back().place;
    }
    if (finger.phase == Touch::Phase::Moved) {
        stop();
        const Point way = finger.movement(*_target->parent());
        const Vars vars { _target->x() + way.x, _target->y() + way.y };
        goTo(elastic ? vars : clampVars(vars));
    }
    if (finger.phase == Touch::Phase::Ended) {
        const double far = inertia * inertiaDuration.count() / 1000 * GLIDE;
        // Two fingers may have left the scale beyond its limits.
        const Vars vars { .x = _target->x(), .y = _target->y(), .scale = _target->scale() };
        // A tap that trembles mustn't carry the target away from under the next tap.
        const Point moved = finger.location(*_target->parent()) - _start;
        const Point way = std::hypot(moved.x, moved.y) > TAP ? pace().way : Point {};
        release(vars, { *vars.x + way.x * far, *vars.y + way.y * far }, way != Point {});
    }
}

void ZoomManager::onFingers(const Touch& one, const Touch& other)
{
    const auto either = [&](Touch::Phase phase) { return one.phase == phase || other.phase == phase; };
    if (either(Touch::Phase::Hovers))
        return;
    // Whoever taps with one thumb after the other zooms nothing, however far apart they are.
    if (either(Touch::Phase::Began))
        _traces = { _traces.back() };
    if (either(Touch::Phase::Ended)) {
        const double scale = _target->scale(), zoom = pace().zoom;
        release({ _target->x(), _target->y(), {}, {}, scale },
            { .scale = scale * std::pow(zoom, inertia * inertiaDuration.count() / 1000 * ZOOM_GLIDE) }, zoom != 1);
    } else if (either(Touch::Phase::Moved)) {
        pinch(one, other);
    }
}

// Keeps the point between the fingers in place, and scales by the change of their distance.
void ZoomManager::pinch(const Touch& one, const Touch& other)
{
    stop();
    const DisplayObject& parent = *_target->parent();
    const Point a = one.location(parent), b = other.location(parent), apart = a - b;
    const Point former = one.previousLocation(parent) - other.previousLocation(parent);
    const Point pivot = one.previousLocation(*_target) + other.previousLocation(*_target);
    double zoom = std::hypot(apart.x, apart.y) / std::hypot(former.x, former.y);
    if (!isSet(zoom) || !std::isfinite(zoom))
        zoom = 1;
    const Vars vars { (a.x + b.x) / 2, (a.y + b.y) / 2, pivot.x / 2, pivot.y / 2, _target->scale() * zoom };
    goTo(elastic ? vars : clampVars(vars));
}

// Returns within the limits, or glides on after a fling or pinch.
void ZoomManager::release(const Vars& vars, const Vars& carried, bool glides)
{
    const Vars clamped = elastic ? clampVars(vars) : vars;
    if (clamped != vars)
        goTo(clamped, elasticDuration);
    else if (inertia != 0 && glides)
        goTo(clampVars(carried), inertiaDuration);
}

void ZoomManager::onMouseWheel(const WheelEvent& event)
{
    if (!wheelEnabled)
        return;
    measure();
    const double former = _target->scale();
    const double scale = MathUtils::clamp(former * std::pow(1 + wheelFactor, event.delta), scaleMin(), scaleMax());
    if (scale == former)
        return;
    // What is under the mouse stays there.
    const Point middle { centerX(), centerY() }, way = _target->fromStage(event.place) - middle;
    const double part = 1 - former / scale;
    centerAt(middle.x + way.x * part, middle.y + way.y * part, scale);
}

}
