#pragma once

#include "runtime/Timeline.h"
#include "ui/animations/BaseAnimation.h"

#include <numbers>

namespace ui {

// How things fly. Lengths below 1 are parts of the distance, others points.
struct OnceAnimationFlyToOptions {
    // A bend of the way.
    struct Node {
        double ratio = 0.3; // of the straight way
        double angle = std::numbers::pi / 2; // from it, clockwise
        double distance = 0.5;
        double radius = 0; // of chance
    };

    explicit OnceAnimationFlyToOptions(Millis time_ = 1s)
        : time(time_)
        , interval(0.1 * time_)
        , transitionTime(0.2 * time_)
    {
    }

    Millis time; // of each flight
    Millis interval; // between two starts
    std::vector<Node> nodes { Node() };
    Millis transitionTime;
    Properties transitionStart { { ALPHA, 0 }, { VISIBLE, false } };
    Properties transitionAppear { { ALPHA, 1 } };
    Properties transitionMove; // during the whole flight
    Properties transitionStop { { ALPHA, 0 }, { VISIBLE, false } };
    // Points a second. It sets the time, unless it is 0.
    double speed = 0;
    // Called for each one.
    Fn<void()> onFlightStart;
    Fn<void()> onFlightComplete;
    Millis onFlightStartDelay { 0 };
    Ease ease = cubicOut;
    // Where those that first burst into a cloud go.
    double cloudDirection = 0;
    double cloudSpan = 0;
    unsigned cloudRadius = 0;
};

struct OnceAnimationFlyToOptionsCloud : OnceAnimationFlyToOptions {
    explicit OnceAnimationFlyToOptionsCloud(Millis time_ = 1s);
};

// An end of a flight: a point on the stage, the middle of an object, or a function that finds one of these in time.
class FlightEnd {
public:
    FlightEnd(Point onStage)
        : _find([onStage] { return onStage; })
    {
    }
    FlightEnd(DisplayObject& object);
    template <std::invocable F>
    FlightEnd(F find)
        : _find([find = std::move(find)] { return FlightEnd(find()).onStage(); })
    {
    }

    Point onStage() const { return _find(); }

private:
    Fn<Point()> _find;
};

// Objects of one parent fly one after the other along a bent way, fading in and out.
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
    // From the start to the end, in the parent's coordinates.
    struct Way {
        Point start;
        Point end;
        double distance;
        double direction;
    };

    const Options& options() const { return _options; }
    // Through the nodes to the end, from any start.
    std::vector<Point> getBezier(Point start, Point end, const Way& way) const;
    virtual void insertFlight(Timeline& timeline, DisplayObject& object, Millis at, const Way& way);
    // Where its middle lies from its pivot when it lands.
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

// They burst into a cloud first.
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
