#pragma once

#include "runtime/Ease.h"
#include "runtime/Tween.h"
#include "runtime/display/Mouse.h"
#include "runtime/display/Touch.h"
#include "ui/Forward.h"

namespace ui {

// Pans and zooms an object within its parent, by touch, mouse wheel or code. If the object is large enough, it
// covers the viewport, which is the parent's rectangle.
class ZoomManager : public Object {
public:
    explicit ZoomManager(DisplayObject* target = nullptr) { setTarget(target); }

    // Defaults for new zoom managers.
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
    double wheelFactor = defaultWheelFactor; // by how much each unit of the wheel enlarges: 0.02 for 2 %
    // How far the object moves on after a fling or a pinch; 0 turns that off.
    double inertia = defaultInertia;
    Millis inertiaDuration = defaultInertiaDuration;
    // Whether the object can be dragged beyond its limits, and returns afterwards.
    bool elastic = defaultElastic;
    Millis elasticDuration = defaultElasticDuration;
    // Whether the bounds of parent and target are measured only once, and by updateParentSize() and updateTargetSize().
    bool cacheBounds = defaultCacheBounds;
    Ease ease = defaultEase;
    // Called after every change, and in each step of an animation.
    Fn<void()> onUpdate;

    DisplayObject* target() const { return _target.get(); }
    void setTarget(DisplayObject* target);

    double scaleMin() const { return _scaleMin; }
    double scaleMax() const { return std::max(_scaleMax, _scaleMin); }
    void setScaleMin(double scale) { _scaleMin = _scaleMinCopy = scale; }
    void setScaleMax(double scale) { _scaleMax = scale; }
    // Raises the smallest scale as far as the target needs to cover the viewport, and enlarges a smaller target. When
    // the viewport needs less again, the target returns to its former scale, unless it was zoomed since.
    void updateScaleMin();

    // The center of the viewport and the visible area, in coordinates of the target. Wrong until the parent has been
    // measured, as by centerAt() or updateParentSize().
    double centerX() const;
    double centerY() const;
    Rectangle getViewport() const;
    // Returns how far centerAt() would move the center at that scale, in coordinates of the target.
    double distanceFromCenter(double x, double y, double scale = 1);

    // Moves a point of the target to the center, as far as the limits allow. Scale 0 keeps the scale. Returns null if
    // there is no animation.
    Animation* centerAt(double x, double y, double scale = 0, Millis duration = 0ms, Millis delay = 0ms);

    // Set the bounds of the parent, in its own coordinates, and of the target, in the target's. Without a rectangle
    // they are measured.
    void updateParentSize(std::optional<Rectangle> bounds = {});
    void updateTargetSize(std::optional<Rectangle> bounds = {});

protected:
    void onDispose() override { setTarget(nullptr); }

private:
    // A target state. Absent values stay unchanged.
    struct Vars {
        std::optional<double> x {};
        std::optional<double> y {};
        std::optional<double> pivotX {};
        std::optional<double> pivotY {};
        std::optional<double> scale {};

        bool operator==(const Vars&) const = default;
    };

    // The fingers at one moment: their number, their center, and the distance between two of them.
    struct Trace {
        std::size_t fingers;
        double time; // milliseconds
        Point place;
        double apart;
    };
    // The movement of the fingers per frame, averaged over the last frames.
    struct Pace {
        Point way;
        double zoom = 1;
    };

    void onTouch(const TouchEvent& event);
    void onFinger(const Touch& finger);
    void onFingers(const Touch& one, const Touch& other);
    void pinch(const Touch& one, const Touch& other);
    // Called when a finger is lifted. `vars` is the present state, `carried` where a fling leads; `glides` tells
    // whether the fingers were still moving.
    void release(const Vars& vars, const Vars& carried, bool glides);
    void addTrace(const Trace& trace);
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
    double _scaleMinCopy = defaultScaleMin; // the value that was set
    double _scaleMax = defaultScaleMax;
    std::optional<Rectangle> _bounds;
    std::optional<Rectangle> _parentBounds;
    Ref<Animation> _tween;
    Vars _heading; // the target state of the tween
    std::vector<Trace> _traces;
    Point _start; // where the finger was put down, in the parent's coordinates
    double _scaleChosen = 0; // the scale before the viewport needed a larger one
    double _scaleForced = 0; // the larger scale that the viewport needed
};

}
