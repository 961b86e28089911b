#include "ui/ViewStack.h"

#include "core/Promises.h"
#include "core/TweenUtils.h"

#include <algorithm>
#include <ranges>

namespace ui {

constexpr Millis MOVE_TIME = 300ms;
constexpr double LANDING_HEIGHT = 40;

static bool contains(const std::vector<ViewStack::View>& views, const ViewStack::View& view)
{
    return std::ranges::find(views, view) != views.end();
}

static void addOnce(std::vector<ViewStack::View>& views, const ViewStack::View& view)
{
    if (!contains(views, view))
        views.push_back(view);
}

// Returns a promise of the animation's end. An animation without a duration is completed immediately instead of in the
// next frame.
static Promise<> endOf(const Ref<Animation>& animation)
{
    if (animation->duration() == 0ms)
        animation->complete();
    return delayTween(animation);
}

Promise<ViewStack::View> ViewStack::addView(View view, bool resize, Transition type)
{
    std::erase(_disposables, view);
    std::erase(_leaving, view);
    if (!hasView(view)) {
        if (views.empty())
            signalFirstViewAdded.dispatch();
        views.push_back(view);
        signalViewAdded.dispatch();
    }
    if (resize)
        addOnce(_resizables, view);
    return replaceView(view, type);
}

Promise<ViewStack::View> ViewStack::removeView(View view, bool dispose, Transition type)
{
    if (!view)
        return resolvedWith(View());
    if (dispose)
        addOnce(_disposables, view);
    // Whoever listens to the end of this view may remove others, whose removal must not show this one again.
    const bool isListed = std::erase(views, view), isLast = isListed && views.empty();
    auto removed = resolvedWith(view);
    if (view == current)
        removed = replaceView(lastBeside(view), type);
    else
        detach(view);
    if (isListed) {
        signalViewRemoved.dispatch();
        if (isLast && views.empty())
            signalLastViewRemoved.dispatch();
    }
    std::erase(_resizables, view);
    return removed;
}

Promise<> ViewStack::removeAllViews(bool dispose)
{
    _leaving = views;
    const auto remove = [this, dispose] {
        if (contains(_leaving, current))
            current = nullptr;
        while (!_leaving.empty()) {
            const View view = _leaving.back();
            _leaving.pop_back();
            std::erase(views, view);
            removeView(view, dispose);
        }
    };
    return _change ? _change->after(life(), remove) : resolvedWith().then(life(), remove);
}

bool ViewStack::hasView(const View& view) const { return contains(views, view); }

void ViewStack::resize(double width, double height)
{
    Container::resize(width, height);
    // The appearing view was moving to its former position.
    if (_tweenShow)
        _tweenShow->complete();
    for (const auto& view : std::vector(views)) {
        if (!view->disposed())
            positionView(*view);
    }
}

void ViewStack::onDispose()
{
    for (const auto& view : std::exchange(views, {})) {
        try {
            view->dispose();
        } catch (...) {
            log<ViewStack>().warn("dispose: couldn't dispose", view->name(), Failure::caught());
        }
    }
    Container::onDispose();
}

void ViewStack::addChildView(View view)
{
    addChild(view);
    view->setVisible(true);
    view->setTouchable(true);
}

void ViewStack::removeChildView(View view)
{
    if (std::erase(_disposables, view)) {
        log<ViewStack>().debug("disposing", view->name());
        view->dispose();
        return;
    }
    view->setVisible(false);
    view->setTouchable(false);
}

void ViewStack::positionView(Container& view)
{
    view.setPosition(paddingL, paddingT);
    if (contains(_resizables, &view))
        view.resize(w() - paddingL - paddingR, h() - paddingT - paddingB);
}

Animation& ViewStack::getShowAnimation(Container& view, Transition type)
{
    const double x = view.x(), y = view.y();
    view.setAlpha(0);
    // The animation belongs to the stack, not to the view: if the view is disposed meanwhile, the animation must still
    // end, or the stack would wait forever.
    const auto comes = [&](Millis time) -> auto& { return tween(life(), view, time).to(ALPHA, 1); };
    switch (type) {
    case TRANSITION_LAND:
        view.setY(y - LANDING_HEIGHT);
        return comes(MOVE_TIME).to(Y, y).ease(backOut);
    case TRANSITION_SLIDE_LEFT:
    case TRANSITION_SLIDE_RIGHT:
        view.setX(type == TRANSITION_SLIDE_LEFT ? w() : -w());
        return comes(MOVE_TIME).to(X, x).ease(cubicOut);
    default:
        return comes(transitionTime);
    }
}

Animation& ViewStack::getHideAnimation(Container& view, Transition type)
{
    const auto goes = [&](Millis time) -> auto& { return tween(life(), view, time).to(ALPHA, 0); };
    switch (type) {
    case TRANSITION_LAND:
        return goes(MOVE_TIME).to(Y, view.y() - LANDING_HEIGHT).ease(backIn);
    case TRANSITION_SLIDE_LEFT:
        return goes(MOVE_TIME).to(X, -w()).ease(cubicIn);
    case TRANSITION_SLIDE_RIGHT:
        return goes(MOVE_TIME).to(X, w()).ease(cubicOut);
    default:
        return goes(transitionTime).to(VISIBLE, false);
    }
}

// The promise is kept before the change begins, because a listener may ask for another view immediately.
template <class F> Promise<ViewStack::View> ViewStack::change(F&& begin)
{
    const Deferred<View> changed;
    _change = changed.promise();
    try {
        changed.resolve(begin());
    } catch (...) {
        _showing = nullptr;
        changed.reject(Failure::caught());
    }
    return changed.promise();
}

Promise<ViewStack::View> ViewStack::replaceView(View view, Transition type)
{
    if (type == TRANSITION_DEFAULT)
        type = transitionTypeDefault;
    if (_hiding) {
        _next = view;
        return *_change;
    }
    if (_showing) {
        if (_showing == view)
            return *_change;
        _next = view;
        return change([&] {
            cancelShowAndHide(type);
            return showNext(type);
        });
    }
    if (view == current)
        return resolvedWith(view);
    _next = view;
    return change([&] {
        if (!current)
            return showNext(type);
        // If a listener throws, the next view is shown all the same.
        return hideView(current, type).otherwise(life(), reportUnhandled).then(life(), [this, type] {
            return showNext(type);
        });
    });
}

void ViewStack::cancelShowAndHide(Transition type)
{
    endShow();
    // Whoever listens to the end of this view may show another one.
    const View view = std::exchange(current, nullptr);
    if (!view)
        return;
    getHideAnimation(*view, type).complete();
    removeChildView(view);
    signalViewHide.dispatch(view);
}

// The promise of the animation is settled later and then has no further effect.
void ViewStack::endShow()
{
    _showing = nullptr;
    if (const auto show = std::exchange(_tweenShow, nullptr))
        show->complete();
}

void ViewStack::detach(const View& view)
{
    if (view == _showing)
        endShow();
    // Completing the animation already removes the view from the stage.
    if (view == _hiding && _tweenHide)
        _tweenHide->complete();
    if (view != _hiding || contains(_disposables, view))
        removeChildView(view);
    if (view == _next)
        _next = lastBeside(view);
}

ViewStack::View ViewStack::lastBeside(const View& view) const
{
    for (const auto& other : views | std::views::reverse) {
        if (other != view && other != current && !contains(_leaving, other) && !other->disposed())
            return other;
    }
    return nullptr;
}

Promise<ViewStack::View> ViewStack::showNext(Transition type)
{
    _hiding = nullptr;
    _tweenHide = nullptr;
    const View next = std::exchange(_next, nullptr);
    if (!next || next->disposed() || !hasView(next))
        return resolvedWith(next);
    return showView(next, type);
}

Promise<ViewStack::View> ViewStack::showView(View view, Transition type)
{
    if (_showing || _hiding)
        throw Failure(Failure::Kind::Exception, "showView: wtf");
    positionView(*view);
    _showing = current = view;
    addChildView(view);
    const Ref<Animation> show = getShowAnimation(*view, type);
    // A listener has asked for another view meanwhile.
    if (_showing != view) {
        show->complete();
        return *_change;
    }
    _tweenShow = show;
    return endOf(show).then(life(), [this, view, show] {
        if (show == _tweenShow) {
            _showing = nullptr;
            _tweenShow = nullptr;
            signalViewShow.dispatch(view);
        }
        return view;
    });
}

Promise<> ViewStack::hideView(View view, Transition type)
{
    if (_showing || _hiding)
        throw Failure(Failure::Kind::Exception, "hideView: wtf");
    _hiding = view;
    current = nullptr;
    _tweenHide = Ref<Animation>(getHideAnimation(*view, type));
    TweenUtils::onComplete(_tweenHide.get(), [this, view] { removeChildView(view); });
    // _hiding stays set until the next view is shown, so that a listener can still replace that next view.
    return endOf(_tweenHide).then(life(), [this, view] { signalViewHide.dispatch(view); });
}

}
