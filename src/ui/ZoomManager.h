#pragma once

#include "runtime/Ease.h"
#include "runtime/Tween.h"
#include "runtime/display/Mouse.h"
#include "runtime/display/Touch.h"
#include "ui/Forward.h"

namespace ui {

// Pans and zooms an object in its parent by finger, by two, by wheel and by code. The object always covers the parent's
// rectangle, the viewport, if it is large enough.
class ZoomManager : public Object {
public:
    explicit ZoomManager(DisplayObject* target = nullptr) { setTarget(target); }

    // What new ones begin with.
    static inline bool defaultTouchable = true;
    static inline bool defaultWheelEnabled = true;
    static inline double defaultWheelFactor = 0.02;
    static inline double defaultScaleMin = 0.5;
    static inline double defaultScaleMax = 2;
    static inline double defaultInertia = 1;
    static inline Millis defaultInertiaDuration = 600ms;
    static inline bool defaultElastic = false;
    static inline Millis defaultElasticDuration = 200ms;
    static inline bool defaultCacheBounds = true;
    static inline Ease defaultEase = quadOut;

    bool touchable = defaultTouchable;
    bool wheelEnabled = defaultWheelEnabled;
    double wheelFactor = defaultWheelFactor; // for each unit of the wheel
    // How far it goes on after a fling or a pinch; 0 not at all.
    double inertia = defaultInertia;
    Millis inertiaDuration = defaultInertiaDuration;
    // Follows the fingers beyond the limits and comes back afterwards.
    bool elastic = defaultElastic;
    Millis elasticDuration = defaultElasticDuration;
    // Measures only when told to.
    bool cacheBounds = defaultCacheBounds;
    Ease ease = defaultEase;
    // After every change, in each step of an animation.
    Fn<void()> onUpdate;

    DisplayObject* target() const { return _target.get(); }
    void setTarget(DisplayObject* target);

    double scaleMin() const { return _scaleMin; }
    double scaleMax() const { return std::max(_scaleMax, _scaleMin); }
    void setScaleMin(double scale) { _scaleMin = _scaleMinCopy = scale; }
    void setScaleMax(double scale) { _scaleMax = scale; }
    // No smaller than what covers the viewport.
    void updateScaleMin();

    // What lies in the middle of the viewport, and all that it shows, in the target's coordinates.
    double centerX() const;
    double centerY() const;
    Rectangle getViewport() const;
    // How far the middle would go with centerAt().
    double distanceFromCenter(double x, double y, double scale = 1);

    // Brings a point of the target to the middle; 0 keeps the scale. Null when it is done at once.
    Animation* centerAt(double x, double y, double scale = 0, Millis duration = 0ms, Millis delay = 0ms);

    // The viewport in the parent's coordinates, and the target in its own; without a rectangle they are measured.
    void updateParentSize(std::optional<Rectangle> bounds = {});
    void updateTargetSize(std::optional<Rectangle> bounds = {});

protected:
    void onDispose() override { setTarget(nullptr); }

private:
    // Where it is to go. What is absent stays.
    struct Vars {
        std::optional<double> x {};
        std::optional<double> y {};
        std::optional<double> pivotX {};
        std::optional<double> pivotY {};
        std::optional<double> scale {};

        bool operator==(const Vars&) const = default;
    };

    // Where the fingers were a moment ago: the middle of them all, and how far two are apart.
    struct Trace {
        std::size_t fingers;
        double time;
        Point place;
        double apart;
    };
    // How they went on lately, from one frame to the next.
    struct Pace {
        Point way;
        double zoom = 1;
    };

    void onTouch(const TouchEvent& event);
    void onFinger(const Touch& finger);
    void onFingers(const Touch& one, const Touch& other);
    void pinch(const Touch& one, const Touch& other);
    void release(const Vars& vars, const Vars& carried, bool glides);
    void follow(const Trace& trace);
    Pace pace() const;
    void onMouseWheel(const WheelEvent& event);

    void measure();
    Vars clampVars(Vars vars);
    Animation* goTo(Vars vars, Millis duration = 0ms, Millis delay = 0ms);
    void stop();
    double parentCenterX() const { return _parentBounds ? _parentBounds->x + _parentBounds->width / 2 : 0; }
    double parentCenterY() const { return _parentBounds ? _parentBounds->y + _parentBounds->height / 2 : 0; }

    Ref<DisplayObject> _target;
    Handle _onTouch;
    Handle _onWheel;
    double _scaleMin = defaultScaleMin;
    double _scaleMinCopy = defaultScaleMin; // as configured
    double _scaleMax = defaultScaleMax;
    std::optional<Rectangle> _bounds;
    std::optional<Rectangle> _parentBounds;
    Ref<Animation> _tween;
    Vars _heading; // of the tween
    std::vector<Trace> _traces;
    double _scaleChosen = 0; // before the viewport needed a larger one
    double _scaleForced = 0;
};

}
