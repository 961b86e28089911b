/*
 * Shows a movable content container through a mask, with the position of the content as the scroll
 * offset. Drags, the wheel and animations change this position and then call updateViewport(),
 * which rounds it to pixels, moves the scrollbars, ends taps and refreshes the visible children. A
 * touch runs through onDown(), onMove() and onUp(), while a frame listener samples the speed. On
 * release, the content either returns from beyond an edge or glides on, both by scrollTo().
 * Changes to the size of the content need a call of update(), since the scrollbars are only
 * measured there.
 */
#include "ui/Scroller.h"

#include "core/MathUtils.h"
#include "runtime/Loop.h"
#include "runtime/Numbers.h"
#include "runtime/display/Mouse.h"
#include "runtime/display/Stage.h"

#include <algorithm>
#include <numbers>

namespace ui {

constexpr double BAR_THICKNESS = 8, BAR_LENGTH = 100, BAR_ALPHA = 0.7;
constexpr Millis BAR_APPEARS = 200ms, BAR_STAYS = 1s, BAR_FADES = 500ms;
constexpr Millis SNAP_BACK = 400ms;
constexpr double WHEEL_STEP = 10;
constexpr double SLOWING = 100;
constexpr double SHORTEST = 0.001; // the least part of its time that a scroll takes when its end has moved

double Scroller::Axis::inBounds(double offset) const
{
    // With a window of 100, a content of 300 and paddings of 10, offsets run from -210 to 10. If
    // the content fits with its paddings, the lower limit is the padding too, which pins the
    // content to the start.
    return MathUtils::clamp(offset, std::min(before, window - content - after), before);
}

double Scroller::Axis::pulled(double offset, double by, double stretch) const
{
    if (stretch == 0)
        return inBounds(offset + by);
    if (full <= window || window <= 0)
        return offset;
    const double moved = offset + by;
    // How far the drag would leave a gap at the start or the end. Within the bounds this is 0, and
    // the drag counts in full.
    const double over = std::max({ 0.0, moved - before, window - after - (moved + content) });
    // The effect fades but doesn't reach zero: with a stretch of 1 and half a window beyond the
    // edge, about a fifth of the drag is left.
    return offset + by * (1 - std::atan(over * std::numbers::pi / (window / 2) / stretch) / (std::numbers::pi / 2));
}

void Scroller::construct()
{
    _content = make<Container>();
    _window = make<Quad>(1, 1);
    for (auto* bar : { &_scrollbarV, &_scrollbarH }) {
        const bool vertical = bar == &_scrollbarV;
        *bar = make<Quad>(vertical ? BAR_THICKNESS : BAR_LENGTH, vertical ? BAR_LENGTH : BAR_THICKNESS, 0x000000);
        (*bar)->setAlpha(0);
    }
    // The own addChild() would put these parts into the content, so the one of Group is called.
    // The scrollbars come after the content to lie above it.
    for (const auto& part :
        { Ref<DisplayObject>(_content), Ref<DisplayObject>(_scrollbarV), Ref<DisplayObject>(_scrollbarH) })
        Group::addChild(part);
    setMask(_window);

    const std::vector bars { _scrollbarV, _scrollbarH };
    scrollbarsShowAnimation = &runtime::tween(life(), bars, BAR_APPEARS).to(ALPHA, BAR_ALPHA);
    scrollbarsHideAnimation = &runtime::tween(life(), bars, BAR_FADES).to(ALPHA, 0).delay(BAR_STAYS);
    // Both wait here until showScrollbars() or hideScrollbars() renews them.
    scrollbarsShowAnimation->pause();
    scrollbarsHideAnimation->pause();

    // Without a target it is idle. onDown() sets one and onUp() removes it, so speed is only
    // sampled during a touch.
    _frame = own(make<FrameListener>(nullptr, [this] { saveSpeed(); }));
    _touch = own(make<TouchListener>(this));
    _touch->down = [this] { onDown(); };
    _touch->move = [this] { onMove(); };
    _touch->up = [this] { onUp(); };
    signalWheel.listen(life(), [this](WheelEvent& event) { onMouseWheel(event); });
}

void Scroller::removeChildren(int first, int last, bool dispose) { _content->removeChildren(first, last, dispose); }

void Scroller::setW(double w)
{
    Container::setW(w);
    // The overhang widens only the mask. Scroll limits and scrollbars go by w().
    _window->setWidth(std::max(0.0, w + overhangR));
    update();
}

void Scroller::setH(double h)
{
    Container::setH(h);
    _window->setHeight(std::max(0.0, h));
    update();
}

DisplayObject* Scroller::hitTest(Point point)
{
    if (!visible() || !touchable() || !_window->getBounds().contains(point))
        return nullptr;
    // Where no child is hit, the scroller itself is, so a drag can also start in a gap of the
    // content.
    DisplayObject* const hit = Container::hitTest(point);
    return hit ? hit : this;
}

bool Scroller::inBounds() const
{
    return _content->x() == inBoundsX(_content->x()) && _content->y() == inBoundsY(_content->y());
}

void Scroller::stopScroll()
{
    if (!_scroll || !_scroll->live())
        return;
    _scroll->end();
    // Ending the animation skips its Complete event, which would have hidden the scrollbars.
    hideScrollbars();
}

void Scroller::updateScrollTween()
{
    if (!_scroll || !_scroll->active())
        return;
    const double end = *_scroll->endOf(Y), edge = inBoundsY(end), from = _content->y();
    if (edge == end)
        return;
    // Keeps its speed: the time for the way beyond the edge is left out.
    const double part = (1 - _scroll->progress()) * (edge - from) / (end - from);
    // Renewing starts the full duration over, so the time scale has to make up for it. At half of
    // the time, with 60 points to go of which 30 remain allowed, the part is 0.5 * 30 / 60 = 0.25,
    // and the scroll runs four times as fast: half the remaining way in half the remaining time.
    _scroll->setTimeScale(_scroll->timeScale() / std::min(std::max(SHORTEST, part), 1.0));
    _scroll->to(Y, edge);
    _scroll->renew();
}

Animation& Scroller::scrollTo(double x, double y, Millis duration, Ease ease)
{
    // The old scroll must end first, or two animations would move the content at once.
    stopScroll();
    auto& moves = runtime::tween(life(), *_content, duration)
                      .to(X, inBoundsX(std::trunc(x)))
                      .to(Y, inBoundsY(std::trunc(y)))
                      .ease(ease)
                      .onUpdate([this] { updateViewport(); });
    _scroll = Ref<Tween<Container>>(moves);
    // Completing it here means that the content is in its new place when this returns.
    if (duration <= 0ms)
        moves.complete();
    return moves;
}

Animation& Scroller::scrollBy(double dx, double dy, Millis duration, Ease ease)
{
    return scrollTo(_content->x() + dx, _content->y() + dy, duration, ease);
}

Animation& Scroller::centerTo(double x, double y, Millis duration, Ease ease)
{
    // In a window 200 wide, the point 300 needs the offset 100 - 300 = -200 to appear in the
    // middle.
    return scrollTo(half(w()) - x, half(h()) - y, duration, ease);
}

Animation* Scroller::scrollToChild(const DisplayObject& child, Millis duration, Ease ease)
{
    if (!child.isIn(*_content))
        return nullptr;
    // The child's origin in coordinates of the content. Its negative is the offset that brings it
    // to the top left corner of the window.
    const Point at = child.matrixTo(*_content) * Point {};
    return &scrollTo(-nearest(at.x), -nearest(at.y), duration, ease);
}

Animation* Scroller::centerToChild(const DisplayObject& child, Millis duration, Ease ease)
{
    if (!child.isIn(*_content))
        return nullptr;
    const Point at = child.matrixTo(*_content) * Point {};
    return &centerTo(nearest(at.x) + half(getWidth(child)), nearest(at.y) + half(getHeight(child)), duration, ease);
}

Animation* Scroller::centerToChildVertical(const DisplayObject& child, Millis duration, Ease ease)
{
    if (!child.isIn(*_content))
        return nullptr;
    const double top = nearest((child.matrixTo(*_content) * Point {}).y);
    return &scrollTo(_content->x(), half(h()) - top - half(getHeight(child)), duration, ease);
}

// While a finger is down, the content may stay beyond an edge; onUp() checks the bounds again.
void Scroller::update()
{
    stopScroll();
    _viewport.width = w();
    _viewport.height = h();
    updateScrollbars();
    // Content that became shorter must not leave empty space.
    if (!_touch->isDown())
        _content->setPosition(inBoundsX(_content->x()), inBoundsY(_content->y()));
    updateViewport();
}

void Scroller::startAt(Point offset)
{
    _content->setPosition(offset.x, offset.y);
    alignToScreen();
    // Storing the new place here keeps the next updateViewport() from seeing a movement, which
    // would end taps.
    _viewport.x = -_content->x();
    _viewport.y = -_content->y();
}

void Scroller::updateScrollbars()
{
    // Hides the bar if there is nothing to scroll, and returns the bar's length.
    const auto measure = [](Quad& bar, const Axis& axis) {
        // A bar that passes has a window above 0 and a longer content, so the divisions by these
        // lengths and by their difference work, here and in updateViewport().
        bar.setVisible(axis.scrolls && axis.window > 0 && axis.full > axis.window);
        // The bar is to the window as the window is to the content: 200 of 800 points give a bar
        // of 50.
        return bar.visible() ? axis.window * axis.window / axis.full : BAR_LENGTH;
    };
    _scrollbarV->setSize(BAR_THICKNESS, measure(*_scrollbarV, axisY()));
    _scrollbarH->setSize(measure(*_scrollbarH, axisX()), BAR_THICKNESS);
    _scrollbarV->setX(w() - BAR_THICKNESS);
    _scrollbarH->setY(h() - BAR_THICKNESS);
}

// Rounds the offset to whole pixels of the screen, so that texts stay sharp.
void Scroller::alignToScreen()
{
    const Stage* const stage = this->stage();
    const double pixels = stage ? std::max(matrixTo(*stage).a, 1.0) : 1; // pixels per point
    const auto aligned = [pixels](const Axis& axis, double offset) {
        const double near = nearest(offset * pixels) / pixels;
        // Rounding must not push an offset out of bounds, or inBounds() would fail at the edge. An
        // offset that is already beyond, as in an elastic drag, is only rounded.
        return axis.inBounds(offset) == offset ? axis.inBounds(near) : near;
    };
    const Point exact { _content->x(), _content->y() };
    _content->setPosition(aligned(axisX(), exact.x), aligned(axisY(), exact.y));
    // inputScrollBy() adds this rest to the next drag. Otherwise slow drags of less than half a
    // pixel would never move the content.
    _lost = exact - Point { _content->x(), _content->y() };
}

void Scroller::updateViewport()
{
    alignToScreen();
    const auto along = [](const Axis& axis, double offset) {
        // The free part of the track times the part scrolled. With a window of 200, 800 points of
        // content and an offset of -300, that is 150 * 0.5 = 75, which centers the bar of 50.
        return axis.window * (1 - axis.window / axis.full) * (offset - axis.before) / (axis.window - axis.full);
    };
    if (_scrollbarV->visible())
        _scrollbarV->setY(along(axisY(), _content->y()));
    if (_scrollbarH->visible())
        _scrollbarH->setX(along(axisX(), _content->x()));
    // What a finger has pressed here is elsewhere now.
    if (_viewport.x != -_content->x() || _viewport.y != -_content->y())
        endTaps();
    _viewport.x = -_content->x();
    _viewport.y = -_content->y();
    if (_visibleFilter)
        updateVisibleChildren();
}

void Scroller::setVisibleFilter(bool filter)
{
    _visibleFilter = filter;
    if (filter)
        return updateVisibleChildren();
    for (const auto& child : _content->children())
        child->setVisible(true);
}

void Scroller::updateVisibleChildren()
{
    for (const auto& child : _content->children()) {
        const auto* view = dynamic_cast<const Container*>(child.get());
        // Views count with their layout size, other objects with their actual bounds.
        const Rectangle box = view ? Rectangle { view->x(), view->y(), view->w(), view->h() } : child->getBounds();
        // The comparisons are strict: a child that only touches the edge of the viewport is
        // hidden.
        child->setVisible(box.x < _viewport.right() && box.right() > _viewport.x && box.y < _viewport.bottom()
            && box.bottom() > _viewport.y);
    }
}

void Scroller::onDown()
{
    stopScroll();
    _lost = {};
    // Speeds of an earlier touch must not count toward the next fling.
    _speedCount = 0;
    _way = {};
    _lastTime = Loop::current().clock().elapsed();
    _frame->listen(this);
}

void Scroller::onMove()
{
    const auto scrolls = [](const Axis& axis) { return axis.scrolls && axis.window < axis.full; };
    if (stopPropagation && (scrolls(axisX()) || scrolls(axisY())))
        _touch->event()->stopAtOnce();
    const Point start = _touch->startPoint(), at = _touch->stopPoint();
    // While a scrollbar is dragged, its middle follows the finger.
    const auto dragged = [](const Axis& axis, double length, double finger) {
        // Reverses the calculation in updateViewport(): in a window of 200 with a bar of 50, a
        // finger at 100 gives 75 / 150 = 0.5, half of the scroll range.
        const double part = (finger - length / 2) / (axis.window - length);
        return axis.inBounds(axis.before + part * (axis.window - axis.full));
    };
    const auto isTaken = [this](const Quad& bar, double place, double edge) {
        // The whole strip along the edge counts, not just the bar. The start of the touch is
        // tested, so a finger that slides off the strip keeps its hold.
        return scrollbarsShow && bar.visible() && place >= edge - BAR_THICKNESS;
    };
    Point by;
    if (isTaken(*_scrollbarH, start.y, h()))
        by.x = dragged(axisX(), _scrollbarH->width(), at.x) - _content->x();
    else if (isTaken(*_scrollbarV, start.x, w()))
        by.y = dragged(axisY(), _scrollbarV->height(), at.y) - _content->y();
    else if (_touch->isDragging())
        by = { scrollingX ? _touch->movement().x : 0, scrollingY ? _touch->movement().y : 0 };
    if (by != Point {})
        inputScrollBy(by.x, by.y);
}

void Scroller::onUp()
{
    _frame->listen(nullptr);
    // Beyond an edge there is no glide, however fast the finger was: the content only returns.
    if (!inBounds())
        animateElastic();
    else if (_touch->isDragging())
        animateInertia();
}

// A scroller that only scrolls sideways reacts to the vertical wheel, too.
void Scroller::onMouseWheel(const WheelEvent& event)
{
    const double x = scrollingX ? event.aside + (scrollingY ? 0 : event.delta) : 0, y = scrollingY ? event.delta : 0;
    if (x == 0 && y == 0)
        return;
    stopScroll();
    // The wheel stops hard at the edges, since no release follows that could bring the content
    // back.
    _content->setPosition(inBoundsX(_content->x() + x * WHEEL_STEP), inBoundsY(_content->y() + y * WHEEL_STEP));
    updateViewport();
    if (scrollbarsShow)
        showScrollbars();
}

void Scroller::inputScrollBy(double dx, double dy)
{
    const Point from { _content->x(), _content->y() };
    _content->setX(axisX().pulled(from.x + _lost.x, dx, elastic));
    _content->setY(axisY().pulled(from.y + _lost.y, dy, elastic));
    updateViewport();
    // Adds up what the content really moved, after resistance and rounding, so a fling continues
    // at the visible speed.
    _way = _way + Point { _content->x(), _content->y() } - from;
    if (scrollbarsShow)
        showScrollbars();
}

void Scroller::showScrollbars()
{
    if (scrollbarsShowAnimation && !scrollbarsShowAnimation->active())
        scrollbarsShowAnimation->renew();
    // Each call restarts the wait before fading, so the bars stay while scrolling goes on.
    hideScrollbars();
}

void Scroller::hideScrollbars()
{
    if (scrollbarsHideAnimation)
        scrollbarsHideAnimation->renew();
}

void Scroller::saveSpeed()
{
    const Millis now = Loop::current().clock().elapsed();
    const double seconds = (now - _lastTime).count() / 1000;
    // If no time has passed, the way is kept for the next sample, and nothing is divided by zero.
    if (seconds <= 0)
        return;
    const Point way = std::exchange(_way, {});
    // Moves the oldest speed to the front, where the new one replaces it.
    std::ranges::rotate(_speeds, _speeds.end() - 1);
    _speeds[0] = { way.x / seconds, way.y / seconds };
    _speedCount = std::min(_speedCount + 1, VELOCITY_MEMORY);
    _lastTime = now;
}

// Returns the average speed of the last frames, in which newer frames count more.
Point Scroller::speed() const
{
    Point sum;
    double weights = 0;
    for (int i = 0; i < _speedCount; ++i) {
        // Four samples weigh 1, 0.75, 0.5 and 0.25. Speeds of 400, 200, 0 and 0 thus average to
        // 550 / 2.5 = 220.
        const double weight = 1 - double(i) / _speedCount;
        sum = sum + Point { _speeds[std::size_t(i)].x * weight, _speeds[std::size_t(i)].y * weight };
        weights += weight;
    }
    return weights > 0 ? Point { sum.x / weights, sum.y / weights } : Point {};
}

void Scroller::animateElastic()
{
    // With hard edges, pulled() has already kept the drag within the bounds.
    if (elastic != 0)
        scrollTo(inBoundsX(_content->x()), inBoundsY(_content->y()), SNAP_BACK * elastic, cubicOut);
}

void Scroller::animateInertia()
{
    Point fling = speed();
    if (!scrollingX || contentFullW() <= w())
        fling.x = 0;
    if (!scrollingY || contentFullH() <= h())
        fling.y = 0;
    // Also keeps the division by the root of the speed below from being one by zero.
    if (inertia == 0 || fling == Point {})
        return;

    const double speed = std::hypot(fling.x, fling.y), slowing = SLOWING / inertia;
    // The way grows with the speed to the power of 1.5, and the time with 0.75. With an inertia of
    // 1, a fling along one axis at 625 points per second glides 156.25 points in 1.25 seconds.
    // abs(v) * v keeps the direction.
    const auto target = [&](double from, double v) { return from + std::abs(v) * v / slowing / std::sqrt(speed); };
    const double x = target(_content->x(), fling.x), y = target(_content->y(), fling.y);
    // The duration is cut by the part of the way that lies beyond the edge.
    const auto beyond
        = [](double from, double to, double bound) { return from == to ? 0 : (bound - to) / (from - to); };
    // From -100 to -300 with the edge at -250, a quarter of the way is beyond, so a quarter of the
    // time is cut. Both axes share one duration, and the larger cut decides.
    const double cut = std::max(beyond(_content->x(), x, inBoundsX(x)), beyond(_content->y(), y, inBoundsY(y)));
    const std::chrono::duration<double> time(std::pow(speed, 0.75) / slowing * (1 - cut));

    auto& glide = scrollTo(x, y, time, cubicOut);
    // At the edge the scroll has ended already.
    if (!scrollbarsShow || !scrollbarsHideAnimation || !_scroll->live() || time.count() <= 0)
        return;
    // Keeps the bars visible during the glide; the wait before they fade starts when it completes.
    scrollbarsHideAnimation->pause();
    glide.on(Animation::Event::Complete) = [this] { hideScrollbars(); };
}

}
