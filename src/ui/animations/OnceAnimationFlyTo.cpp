/*
 * Lets a list of objects fly one after the other from one place to another, with property changes
 * at the start, on the way and at the end. start() finds the way once and builds a timeline, to
 * which insert() adds the steps of one object. The flight itself comes from insertFlight(), which
 * the cloud variant replaces by a burst to a random place followed by the curve. Both variants get
 * the curve from getBezier() and correct the landing place with getTargetPivot().
 */
#include "ui/animations/OnceAnimationFlyTo.h"

#include "core/MathUtils.h"
#include "runtime/Numbers.h"
#include "ui/DisplayUtils.h"

namespace ui {

OnceAnimationFlyToOptionsCloud::OnceAnimationFlyToOptionsCloud(Millis time_)
    : OnceAnimationFlyToOptions(time_)
{
    interval = 50ms;
    nodes[0].distance = 0.25;
    transitionTime = 0.1 * time_;
    cloudRadius = 200;
    cloudDirection = -std::numbers::pi / 2;
    cloudSpan = std::numbers::pi;
}

// Keeps the object alive and works out its center at each call, so the place follows an object
// that has moved since.
FlightEnd::FlightEnd(DisplayObject& object)
    : _locate([held = Ref(object)] { return held->toStage(DisplayUtils::getLocalCenterPosition(*held)); })
{
}

OnceAnimationFlyTo::OnceAnimationFlyTo(Targets targets, FlightEnd start, FlightEnd end, Options options)
    : BaseAnimation(targets.empty() ? nullptr : targets[0].get(), {}, {}, options.time, options.ease)
    , _targets(std::move(targets))
    , _start(std::move(start))
    , _end(std::move(end))
    , _options(std::move(options))
{
}

// Start and end are in the coordinates of this target's parent, or of the stage if it has none.
// start() uses the way of the first target for the whole list, so the targets should share a
// parent.
OnceAnimationFlyTo::Way OnceAnimationFlyTo::findWay(const DisplayObject& target) const
{
    const auto inParent = [&](Point point) { return target.parent() ? target.parent()->fromStage(point) : point; };
    const Point start = inParent(_start.onStage()), end = inParent(_end.onStage()), way = end - start;
    return { start, end, std::hypot(way.x, way.y), std::atan2(way.y, way.x) };
}

Animation& OnceAnimationFlyTo::start(DisplayObject& target)
{
    const Way way = findWay(target);
    // A speed replaces the given time and must do so before insert() reads it: 500 units at speed
    // 250 take 2000 ms.
    if (_options.speed > 0)
        time = _options.time = Millis(1000 * way.distance / _options.speed);
    // The animation belongs to the parent, since an object may be disposed as soon as it has landed.
    auto& flights = timeline(target.parent() ? target.parent()->life() : target.life());
    const auto hide = [targets = _targets, state = _options.transitionStart] {
        for (const auto& object : targets)
            set(*object, state);
    };
    // Applied at once, and again at the beginning of the timeline for the sake of restart(). The
    // call is added before the flights, because the first of them shows its object at 0 ms too.
    hide();
    flights.call(Millis(0), hide);
    for (std::size_t i = 0; i < _targets.size(); ++i)
        insert(flights, *_targets[i], double(i) * _options.interval, way);
    return flights;
}

void OnceAnimationFlyTo::insert(Timeline& timeline, DisplayObject& object, Millis at, const Way& way)
{
    timeline.call(at, [held = Ref(object), start = way.start] {
        held->setPosition(start);
        held->setVisible(true);
    });
    timeline.insert(at, tweenTo(object, _options.transitionAppear, _options.transitionTime));
    if (_options.onFlightStart)
        timeline.call(at + _options.onFlightStartDelay, _options.onFlightStart);
    insertFlight(timeline, object, at, way);
    if (!_options.transitionMove.empty())
        timeline.insert(at, tweenTo(object, _options.transitionMove, time));
    // Never longer than the flight, so that the last transition starts no earlier than the flight
    // and ends with it. For 1000 ms and a transition of 100 ms it starts at 900 ms; a flight of 50
    // ms shortens it to 50 ms.
    const Millis fading = std::min(_options.transitionTime, time);
    timeline.insert(at + time - fading, tweenTo(object, _options.transitionStop, fading));
    if (_options.onFlightComplete)
        timeline.call(at + time, _options.onFlightComplete);
}

void OnceAnimationFlyTo::insertFlight(Timeline& timeline, DisplayObject& object, Millis at, const Way& way)
{
    const Point landing = way.end - getTargetPivot(object);
    timeline.insert(at, tween(object, time).along(getBezier(way.start, landing, way)).ease(ease));
}

std::vector<Point> OnceAnimationFlyTo::getBezier(Point start, Point end, const Way& way) const
{
    // Values below 1, negative ones included, are parts of the distance, others are absolute: on a
    // way of 400, 0.25 gives 100 and 30 stays 30.
    const auto length = [&](double given) { return given < 1 ? given * way.distance : given; };
    std::vector<Point> points;
    for (const auto& node : _options.nodes) {
        const double aside = length(node.distance), chance = length(node.radius);
        // The angle is relative to the direction of the whole way, also when the curve starts at a
        // cloud.
        const double direction = way.direction + node.angle;
        points.push_back({ start.x + node.ratio * (end.x - start.x) + aside * std::cos(direction)
                + MathUtils::randomNumber(-chance, chance),
            start.y + node.ratio * (end.y - start.y) + aside * std::sin(direction)
                + MathUtils::randomNumber(-chance, chance) });
    }
    points.push_back(end);
    return points;
}

// Returns how far the middle of the object will lie from its pivot on landing. Scales in
// `transitionMove` count instead of the present ones, as they are reached by then: a middle 50
// away from the pivot is 25 away at scale 0.5.
Point OnceAnimationFlyTo::getTargetPivot(const DisplayObject& object) const
{
    Point scale { object.scaleX(), object.scaleY() };
    for (const Setting& setting : _options.transitionMove) {
        if (setting.isOf(SCALE) || setting.isOf(SCALE_X))
            scale.x = setting.value;
        if (setting.isOf(SCALE) || setting.isOf(SCALE_Y))
            scale.y = setting.value;
    }
    const Point middle = DisplayUtils::getLocalCenterPosition(object);
    return { (middle.x - object.pivotX()) * scale.x, (middle.y - object.pivotY()) * scale.y };
}

void OnceAnimationFlyTo::resume(Animation& animation)
{
    // Only a paused flight goes on from where it was; one that is running or has ended begins
    // again on the timeline already built.
    if (animation.paused())
        animation.play();
    else
        animation.restart();
}

void OnceAnimationFlyTo::reset(DisplayObject& target)
{
    const Point start = findWay(target).start;
    for (const auto& object : _targets) {
        object->setPosition(start);
        set(*object, _options.transitionStart);
    }
}

void OnceAnimationFlyToCloud::insertFlight(Timeline& timeline, DisplayObject& object, Millis at, const Way& way)
{
    constexpr double BURST = 0.3; // part of the flight's time
    constexpr double NEAREST = 0.7; // part of the radius
    // The span reaches to both sides, so the default of pi covers the full circle.
    const double direction = MathUtils::randomNumber(
        options().cloudDirection - options().cloudSpan, options().cloudDirection + options().cloudSpan);
    const int farthest = int(options().cloudRadius);
    // With the default radius of 200 the distance lies between 140 and 200.
    const double radius = MathUtils::randomInt(toInt(farthest * NEAREST), farthest);
    const Point cloud = way.start + Point { radius * std::cos(direction), radius * std::sin(direction) };
    const Point landing = way.end - getTargetPivot(object);
    // Burst and curve share the time, 300 and 700 ms of 1000, so the flight still ends when
    // insert() expects it.
    timeline.insert(at, tween(object, BURST * time).to(X, cloud.x).to(Y, cloud.y).ease(ease));
    timeline.insert(
        at + BURST * time, tween(object, (1 - BURST) * time).along(getBezier(cloud, landing, way)).ease(ease));
}

}
