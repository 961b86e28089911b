#pragma once

#include "runtime/Tween.h"
#include "runtime/display/Quad.h"
#include "ui/Container.h"
#include "ui/FrameListener.h"
#include "ui/TouchListener.h"

#include <array>

namespace ui {

// A window that shows a part of its content, scrolled by finger, wheel and scrollbars, with elastic edges and inertia.
// The position of the content is the scroll offset: the left or top padding at the start, and less further on.
class Scroller : public Container {
public:
    // Defaults for new scrollers.
    static inline double defaultElastic = 1;
    static inline double defaultInertia = 1;

    // Whether the user can scroll along each axis. scrollTo() and the like ignore this.
    bool scrollingX = true;
    bool scrollingY = true;
    // Whether scrollbars appear. If false, they can't be dragged either.
    bool scrollbarsShow = true;
    // Fade the scrollbars in and out. Without the first they stay invisible, without the second they never fade out.
    Ref<Animation> scrollbarsShowAnimation;
    Ref<Animation> scrollbarsHideAnimation;
    // Hides touch movements from other listeners while there is something to scroll.
    bool stopPropagation = false;
    // Multiplies how far the content can be dragged beyond its edges, and how long it takes to return. 0 makes the
    // edges hard.
    double elastic = defaultElastic;
    // Multiplies how far the content glides after a fling. 0 turns that off.
    double inertia = defaultInertia;
    // How far the content is visible beyond the right edge. Takes effect with the next resize.
    int overhangR = 0;
    // The padding around the content.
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

    // Scroll to an offset, or by a distance, but not beyond the edges. Without a duration they scroll immediately, and
    // the returned animation is complete.
    Animation& scrollTo(double x, double y, Millis duration = 0ms, Ease ease = quadOut);
    Animation& scrollBy(double dx, double dy, Millis duration = 0ms, Ease ease = quadOut);
    // Scrolls a point of the content to the middle of the window.
    Animation& centerTo(double x, double y, Millis duration = 0ms, Ease ease = quadOut);
    // Scroll to an object in the content. Return null if the object isn't there.
    Animation* scrollToChild(const DisplayObject& child, Millis duration = 0ms, Ease ease = quadOut);
    Animation* centerToChild(const DisplayObject& child, Millis duration = 0ms, Ease ease = quadOut);
    Animation* centerToChildVertical(const DisplayObject& child, Millis duration = 0ms, Ease ease = quadOut);
    virtual void stopScroll();
    // The last scroll animation, or null before the first.
    Animation* tween() const { return _scroll.get(); }

    // Call this after the size of the content or a padding has changed. It stops a running scroll.
    virtual void update();
    // Whether the scroller hides the children of the content that are outside of the window, and shows all others, even
    // those that you have hidden.
    bool visibleFilter() const { return _visibleFilter; }
    void setVisibleFilter(bool filter);

    void setW(double w) override;
    void setH(double h) override;
    // Add and remove children of the content.
    void addChild(Ref<DisplayObject> child) override { _content->addChild(std::move(child)); }
    void removeChild(DisplayObject& child, bool dispose = false) override { _content->removeChild(child, dispose); }
    void removeChildren(int first = 0, int last = -1, bool dispose = false) override;

    // The bounds of the window, not of the content.
    Rectangle boundsThrough(const Matrix& matrix) const override { return matrix.around(_window->getBounds()); }
    DisplayObject* hitTest(Point point) override;

protected:
    // Sizes and scroll limits along one axis.
    struct Axis {
        double window;
        double content;
        double full; // the content with its paddings
        double before; // padding at the start
        double after; // padding at the end
        bool scrolls;

        double inBounds(double offset) const;
        // Returns the offset after a drag. The drag has less effect the further the content is beyond its edge.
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
    void inputScrollBy(double dx, double dy); // like a finger: stretches elastic edges, and shows the scrollbars
    // Called after each scroll step and each update.
    virtual void updateViewport();
    // Places new content. Unlike a scroll, that ends no taps.
    void startAt(Point offset);
    void updateScrollbars();
    void updateVisibleChildren();
    void animateElastic();
    void animateInertia();
    double inBoundsX(double x) const { return axisX().inBounds(x); }
    double inBoundsY(double y) const { return axisY().inBounds(y); }
    // Call this after the top or bottom edge has moved. A running scroll that would end beyond the edge then ends at
    // the edge, sooner.
    void updateScrollTween();

    TouchListener& touch() const { return *_touch; }
    // The visible area without the overhang, in coordinates of the content.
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
    Point _lost; // rounded off by the last alignment to the screen
    bool _visibleFilter = false;

    // Scroll speeds in the last frames of a touch, newest first, in points per second.
    static constexpr int VELOCITY_MEMORY = 4;
    std::array<Point, VELOCITY_MEMORY> _speeds;
    int _speedCount = 0;

    // The time of the last frame of a touch, and how far the finger has scrolled since. What the program scrolls
    // meanwhile doesn't count.
    Millis _lastTime { 0 };
    Point _way;
};

}
