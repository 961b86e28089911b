#pragma once

#include "runtime/Timeline.h"
#include "ui/animations/BaseAnimation.h"

#include <numbers>

namespace ui {

// Options of a flight.
struct OnceAnimationFlyToOptions {
    // A bend of the path. Its lengths are parts of the whole distance when below 1, and otherwise in points.
    struct Node {
        double ratio = 0.3; // position along the straight path, from 0 to 1
        double angle = std::numbers::pi / 2; // direction of the bend, clockwise from the straight path
        double distance = 0.5; // how far the bend lies from the straight path
        double radius = 0; // greatest random offset, both in x and in y
    };

    // Also derives `interval` and `transitionTime` from the time. Setting `time` later doesn't change them.
    explicit OnceAnimationFlyToOptions(Millis time_ = 1s)
        : time(time_)
        , interval(0.1 * time_)
        , transitionTime(0.2 * time_)
    {
    }

    Millis time; // duration of one flight, from appearing until it has disappeared
    Millis interval; // between the starts of two flights
    std::vector<Node> nodes { Node() };
    // All objects first take the state `transitionStart`. Each changes to `transitionAppear` in the first part of its
    // flight, and to `transitionStop` in the last part. These parts take this time each.
    Millis transitionTime;
    Properties transitionStart { { ALPHA, 0 }, { VISIBLE, false } };
    Properties transitionAppear { { ALPHA, 1 } };
    Properties transitionMove; // changes during the whole flight
    Properties transitionStop { { ALPHA, 0 }, { VISIBLE, false } };
    // Speed in points per second, from which the time of a flight follows. 0 uses `time`.
    double speed = 0;
    // Called for each flying object.
    Fn<void()> onFlightStart;
    Fn<void()> onFlightComplete;

    Millis onFlightStartDelay { 0 }; // from the start of a flight until onFlightStart is called
    Ease ease = cubicOut;

    // Only OnceAnimationFlyToCloud uses these, for the burst before the flight.
    double cloudDirection = 0; // mean direction of the burst, in radians clockwise from the right
    double cloudSpan = 0; // how far an object's direction can differ from it to either side, in radians
    unsigned cloudRadius = 0; // farthest that an object bursts, in points
};

// The usual options for OnceAnimationFlyToCloud. With others, set cloudRadius, or there is no burst.
struct OnceAnimationFlyToOptionsCloud : OnceAnimationFlyToOptions {
    explicit OnceAnimationFlyToOptionsCloud(Millis time_ = 1s);
};

// The start or end of a flight: a point on the stage, the center of an object, or a function that returns either and is
// called when the animation starts or is reset.
class FlightEnd {
public:
    FlightEnd(Point onStage)
        : _locate([onStage] { return onStage; })
    {
    }
    FlightEnd(DisplayObject& object);
    template <std::invocable F>
    FlightEnd(F find)
        : _locate([find = std::move(find)] { return FlightEnd(find()).onStage(); })
    {
    }

    Point onStage() const { return _locate(); }

private:
    Fn<Point()> _locate;
};

// Lets objects of one parent fly one after the other along a curve, fading in and out.
class OnceAnimationFlyTo : public BaseAnimation {
public:
    using Options = OnceAnimationFlyToOptions;
    using Targets = std::vector<Ref<DisplayObject>>;

    OnceAnimationFlyTo(Targets targets, FlightEnd start, FlightEnd end, Options options = Options());
    OnceAnimationFlyTo(DisplayObject& target, FlightEnd start, FlightEnd end, Options options = Options())
        : OnceAnimationFlyTo(Targets { target }, std::move(start), std::move(end), std::move(options))
    {
    }

protected:
    // The straight path of a flight, in coordinates of the parent.
    struct Way {
        Point start;
        Point end;
        double distance;
        double direction;
    };

    const Options& options() const { return _options; }
    // Returns the points of the curve: the nodes and the end. The nodes' angles and relative lengths refer to `way`.
    std::vector<Point> getBezier(Point start, Point end, const Way& way) const;
    virtual void insertFlight(Timeline& timeline, DisplayObject& object, Millis at, const Way& way);
    // Returns the offset from the object's pivot to its center, at the scale with which it lands.
    Point getTargetPivot(const DisplayObject& object) const;

    Animation& start(DisplayObject& target) override;
    void resume(Animation& animation) override;
    void reset(DisplayObject& target) override;

private:
    Way findWay(const DisplayObject& target) const;
    void insert(Timeline& timeline, DisplayObject& object, Millis at, const Way& way);

    Targets _targets;
    FlightEnd _start;
    FlightEnd _end;
    Options _options;
};

// Lets the objects burst into a cloud before they fly to the end.
class OnceAnimationFlyToCloud : public OnceAnimationFlyTo {
public:
    template <class T>
    OnceAnimationFlyToCloud(
        T&& targets, FlightEnd start, FlightEnd end, Options options = OnceAnimationFlyToOptionsCloud())
        : OnceAnimationFlyTo(std::forward<T>(targets), std::move(start), std::move(end), std::move(options))
    {
    }

protected:
    void insertFlight(Timeline& timeline, DisplayObject& object, Millis at, const Way& way) override;
};

}
