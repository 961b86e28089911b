#pragma once

#include "runtime/Tween.h"
#include "runtime/display/Quad.h"
#include "ui/Container.h"
#include "ui/FrameListener.h"
#include "ui/TouchListener.h"

#include <array>

namespace ui {

// A window onto content that may be larger: moved by finger, wheel and bars, with elastic edges and a glide after a
// fling. The content's place is the offset: 0 at the start, negative further on.
class Scroller : public Container {
public:
    // What new ones begin with.
    static inline double defaultElastic = 1;
    static inline double defaultInertia = 1;

    bool scrollingX = true;
    bool scrollingY = true;
    // Bars that never show can't be dragged either.
    bool scrollbarsShow = true;
    // Run again and again; there may be others, or none.
    Ref<Animation> scrollbarsShowAnimation;
    Ref<Animation> scrollbarsHideAnimation;
    // Nobody else hears of a finger that moves while there is something to scroll.
    bool stopPropagation = false;
    // How far the content follows beyond its edges, and how long it takes to come back; 0 makes them hard.
    double elastic = defaultElastic;
    // How far a fling carries; 0 not at all.
    double inertia = defaultInertia;
    // How far the content shows beyond the right edge; counts from the next size on.
    int overhangR = 0;
    // Room around the content.
    int paddingL = 0;
    int paddingR = 0;
    int paddingT = 0;
    int paddingB = 0;
    void setPadding(int all) { paddingL = paddingR = paddingT = paddingB = all; }

    Container& content() const { return *_content; }
    double contentW() const { return _content->w(); }
    double contentH() const { return _content->h(); }
    double contentFullW() const { return contentW() + paddingL + paddingR; }
    double contentFullH() const { return contentH() + paddingT + paddingB; }

    // To an offset, no further than the edges; at once without a duration.
    Animation& scrollTo(double x, double y, Millis duration = 0ms, Ease ease = quadOut);
    Animation& scrollBy(double dx, double dy, Millis duration = 0ms, Ease ease = quadOut);
    // Brings a point of the content to the middle of the window.
    Animation& centerTo(double x, double y, Millis duration = 0ms, Ease ease = quadOut);
    // Null for what is not in the content.
    Animation* scrollToChild(const DisplayObject& child, Millis duration = 0ms, Ease ease = quadOut);
    Animation* centerToChild(const DisplayObject& child, Millis duration = 0ms, Ease ease = quadOut);
    Animation* centerToChildVertical(const DisplayObject& child, Millis duration = 0ms, Ease ease = quadOut);
    void stopScroll();
    // The last one; null before the first.
    Animation* tween() const { return _scroll.get(); }

    // After the content has changed its size.
    virtual void update();
    // Hides the children of the content that lie outside of the window.
    bool visibleFilter() const { return _visibleFilter; }
    void setVisibleFilter(bool filter);

    void setW(double w) override;
    void setH(double h) override;
    // These act on the content.
    void addChild(Ref<DisplayObject> child) override { _content->addChild(std::move(child)); }
    void removeChild(DisplayObject& child, bool dispose = false) override { _content->removeChild(child, dispose); }
    void removeChildren(int first = 0, int last = -1, bool dispose = false) override;

    // Its window, never the whole content.
    Rectangle boundsThrough(const Matrix& matrix) const override { return matrix.around(_window->getBounds()); }
    DisplayObject* hitTest(Point point) override;

protected:
    // What x and y have in common.
    struct Axis {
        double window;
        double content;
        double full;
        double before;
        double after;
        bool scrolls;

        double inBounds(double offset) const;
        // A drag, weaker the further the content is beyond its edge.
        double pulled(double offset, double by, double stretch) const;
    };
    Axis axisX() const { return { w(), contentW(), contentFullW(), double(paddingL), double(paddingR), scrollingX }; }
    virtual Axis axisY() const
    {
        return { h(), contentH(), contentFullH(), double(paddingT), double(paddingB), scrollingY };
    }

    void construct() override;

    virtual void onDown();
    virtual void onMove();
    virtual void onUp();
    virtual void onMouseWheel(const WheelEvent& event);
    void inputScrollBy(double dx, double dy);
    // After each step of a scroll and each update.
    virtual void updateViewport();
    void updateScrollbars();
    void updateVisibleChildren();
    void animateElastic();
    void animateInertia();
    double inBoundsX(double x) const { return axisX().inBounds(x); }
    double inBoundsY(double y) const { return axisY().inBounds(y); }
    // After an edge has moved: what scrolls to it ends there, and takes its whole time from here.
    void updateScrollTween();

    TouchListener& touch() const { return *_touch; }
    // What is visible, in the content's coordinates.
    const Rectangle& viewport() const { return _viewport; }

private:
    void showScrollbars();
    void hideScrollbars();
    void saveSpeed();
    Point speed() const;
    bool inBounds() const;
    void alignToScreen();

    Ref<Container> _content;
    Ref<Quad> _window;
    Ref<Quad> _scrollbarV;
    Ref<Quad> _scrollbarH;
    Ref<TouchListener> _touch;
    Ref<FrameListener> _frame;
    Ref<Tween<Container>> _scroll;
    Rectangle _viewport;
    Point _lost; // by the last alignment to the screen
    bool _visibleFilter = false;

    // Of the last frames with a finger down, newest first, in points a second.
    static constexpr int VELOCITY_MEMORY = 4;
    std::array<Point, VELOCITY_MEMORY> _speeds;
    int _speedCount = 0;
    Point _lastPlace;
    Millis _lastTime { 0 };
};

}
