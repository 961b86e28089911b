/*
 * Places a bubble beside its target, keeps it on the screen and slides it in and out. position()
 * works in coordinates of the root view: it picks a side, finds the anchor on the target,
 * subtracts the arrow's tip to get the bubble's corner, clamps that corner and lets the arrow make
 * up for the shift. The chosen side stays in _placement and also sets the direction of the slide,
 * so show() positions first. Starting an animation completes the one that still runs.
 */
#include "ui/Callout.h"

#include "core/Log.h"
#include "core/MathUtils.h"
#include "core/TweenUtils.h"
#include "runtime/Numbers.h"
#include "runtime/Tween.h"
#include "runtime/display/Stage.h"
#include "ui/FrameListener.h"
#include "ui/Text.h"

#include <numbers>

namespace ui {

constexpr double SLIDE_DISTANCE = 50;

void Callout::addArrow(Ref<DisplayObject> arrow)
{
    // Measured once, before pointArrow() rotates the arrow. The pivot in the middle of the top
    // edge becomes the end that touches the bubble, so the picture has to point down.
    _arrowLength = toInt(arrow->height());
    arrow->alignPivot(0.5, 0);
    _arrow = arrow;
    addChild(std::move(arrow));
}

void Callout::addLabel(Ref<Text> label)
{
    // The label is also the content, so it is fitted and centered like any other.
    _label = label;
    addContent(std::move(label));
}

void Callout::addContent(Ref<DisplayObject> content)
{
    _content = content;
    addChild(std::move(content));
}

void Callout::setText(std::string text)
{
    if (!_label || _label->text() == text)
        return;
    _label->setText(std::move(text));
    if (autoResize)
        fitContent();
}

void Callout::fitContent()
{
    if (!_content)
        return;
    // With a padding of 10 and a least width of 100, content 120 wide gives 140, while content 60
    // wide gives 100 instead of 80.
    const auto fitting = [this](double least, double content) {
        return double(toInt(std::max(least, toInt(content) + 2 * settings.padding)));
    };
    const double width = fitting(settings.minWidth, getWidth(*_content));
    const double height = fitting(settings.minHeight, getHeight(*_content));
    if (width != w() || height != h())
        resize(width, height);
    // A new size moves the arrow's tip. A callout that follows corrects this in its next frame.
    if (!follow())
        position();
}

void Callout::setW(double w)
{
    BackedContainer::setW(w);
    if (!_content)
        return;
    // With autoResize, the bubble takes its size from the content, so the content keeps its own
    // and is only centered.
    if (!autoResize)
        setWidth(*_content, innerW());
    _content->setX(settings.padding + half(innerW() - toInt(getWidth(*_content))));
}

void Callout::setH(double h)
{
    BackedContainer::setH(h);
    if (!_content)
        return;
    if (!autoResize)
        setHeight(*_content, innerH());
    _content->setY(settings.padding + half(innerH() - toInt(getHeight(*_content))));
}

void Callout::setFollow(bool follows)
{
    if (follows == follow())
        return;
    if (_frames)
        _frames->dispose();
    _frames = follows ? make<FrameListener>(this,
                            [this] {
                                if (visible())
                                    position();
                            })
                      : nullptr;
}

static DisplayObject& rootOf(DisplayObject& object)
{
    DisplayObject* root = &object;
    while (root->parent() && root->parent() != object.stage())
        root = root->parent();
    return *root;
}

Placement Callout::choosePlacement(double targetTop, const DisplayObject& root) const
{
    if (settings.placement != Placement::Auto)
        return settings.placement;
    // Prefers the side above the target. With the target's top at 100, a height of 80 and a margin
    // of 30, only 20 would remain, so the callout goes below.
    return targetTop - getBounds(root).height < settings.margin ? Placement::S : Placement::N;
}

// Returns the middle of the target's side that the arrow points at, in coordinates of the root.
Point Callout::anchorOn(const DisplayObject& target, const DisplayObject& root) const
{
    const auto* view = dynamic_cast<const Container*>(&target);
    const double width = view ? view->w() : target.width(), height = view ? view->h() : target.height();
    // The upper left corner in the target's parent. For a target of 60 by 20 at (100, 40) without
    // a pivot, Placement::S gives (130, 60), the middle of its lower side.
    Point anchor { target.x() - target.pivotX(), target.y() - target.pivotY() };
    if (_placement == Placement::N || _placement == Placement::S)
        anchor = anchor + Point { double(half(width)), _placement == Placement::S ? height : 0 };
    else
        anchor = anchor + Point { _placement == Placement::E ? width : 0, double(half(height)) };
    return target.parent()->matrixTo(root) * anchor;
}

// Returns the position of the arrow's tip, relative to the upper left corner of the bubble.
Point Callout::arrowTip() const
{
    const double beyond = _arrowLength + settings.arrowOffset;
    switch (_placement) {
    case Placement::S:
        return { double(half(w())), -beyond };
    case Placement::W:
        return { w() + beyond, double(half(h())) };
    case Placement::E:
        return { -beyond, double(half(h())) };
    default:
        return { double(half(w())), h() + beyond };
    }
}

void Callout::position()
{
    Stage* const stage = this->stage();
    if (!stage || !parent() || std::holds_alternative<std::monostate>(_target))
        return;
    const DisplayObject& root = rootOf(*this);
    Point corner;
    if (const auto* point = std::get_if<Point>(&_target)) {
        _placement = choosePlacement(point->y, root);
        corner = *point;
    } else {
        const auto& target = *std::get<Ref<DisplayObject>>(_target);
        if (target.stage() == stage && target.parent()) {
            _placement = choosePlacement(target.getBounds(root).y, root);
            corner = anchorOn(target, root);
        } else {
            // Without a shared stage, the target's own x and y stand in. A following callout stays
            // silent, since it would log this in every frame.
            if (!follow())
                log<Callout>().error("position: failed to get target bounds");
            _placement = choosePlacement(target.y(), root);
            corner = { target.x(), target.y() };
        }
    }
    corner = corner - arrowTip();

    // Moves the bubble back onto the screen, but only along the side of the target.
    const double margin = settings.margin;
    // The screen size is divided by the scale because the corner is in root units. With a screen
    // of 800, a scale of 2, a length of 150 and a margin of 10, a corner at 300 moves to 240. The
    // inner max() keeps the range valid for a bubble longer than the screen, which then starts at
    // the margin.
    const auto kept = [margin](double at, double length, double screen, double scale) {
        return MathUtils::clamp(at, margin, std::max(margin, toInt(screen / scale) - length - margin));
    };
    Point moved;
    if (_placement == Placement::N || _placement == Placement::S)
        moved.x = kept(corner.x, w(), stage->size().x, root.scaleX()) - corner.x;
    else
        moved.y = kept(corner.y, h(), stage->size().y, root.scaleY()) - corner.y;
    pointArrow(moved);
    // The parent may have other coordinates than the root. The offsets come after clamping, so
    // they shift bubble and arrow together.
    const Point place = root.matrixTo(*parent()) * (corner + moved);
    setPosition(place.x + settings.offsetX, place.y + settings.offsetY);
}

void Callout::pointArrow(Point shift)
{
    if (!_arrow)
        return;
    const double offset = settings.arrowOffset, padding = settings.arrowPadding;
    // Takes the shift back: a bubble 150 wide that moved by -60 has its arrow at 75 + 60 = 135,
    // still over the target. The padding keeps the arrow off the corners, even if it then misses
    // the target's middle.
    const double x = MathUtils::clamp(half(w()) - shift.x, padding, w() - padding);
    const double y = MathUtils::clamp(half(h()) - shift.y, padding, h() - padding);
    const auto place = [this](double at, double down, double quarters) {
        _arrow->setPosition(at, down);
        _arrow->setRotation(quarters * std::numbers::pi / 2);
    };
    switch (_placement) {
    case Placement::S:
        return place(x, -offset, 2);
    case Placement::W:
        return place(w() + offset, y, -1);
    case Placement::E:
        return place(-offset, y, -3);
    default:
        return place(x, h() + offset, 0);
    }
}

// The hidden callout is farther from the target.
Point Callout::hiddenPivot() const
{
    // A larger pivot draws the callout further up or left, so the signs are the reverse of the
    // movement. Sliding by the pivot leaves x and y free for position() to change meanwhile.
    switch (_placement) {
    case Placement::S:
        return { 0, -SLIDE_DISTANCE };
    case Placement::W:
        return { SLIDE_DISTANCE, 0 };
    case Placement::E:
        return { -SLIDE_DISTANCE, 0 };
    default:
        return { 0, SLIDE_DISTANCE };
    }
}

Animation& Callout::show(Millis duration)
{
    // Completing a hide() that still runs also turns following off, so call setFollow(true) after
    // show(), not before.
    if (_animation)
        _animation->complete();
    position();
    const Point from = hiddenPivot();
    return start(tween(_motion, *this, duration == AS_SET ? settings.animationDuration : duration)
            .from(ALPHA, 0)
            .to(ALPHA, 1)
            .from(PIVOT_X, from.x)
            .to(PIVOT_X, 0)
            .from(PIVOT_Y, from.y)
            .to(PIVOT_Y, 0)
            .ease(cubicOut)
            .onStart([this] {
                setVisible(true);
                autoResize ? fitContent() : position();
            }));
}

Animation& Callout::hide(Millis duration)
{
    if (_animation)
        _animation->complete();
    // Uses the side from the last position(), so the callout leaves the way it came.
    const Point to = hiddenPivot();
    return start(tween(_motion, *this, duration == AS_SET ? settings.animationDuration : duration)
            .to(ALPHA, 0)
            .to(PIVOT_X, to.x)
            .to(PIVOT_Y, to.y)
            .ease(cubicIn)
            .onComplete([this] {
                setVisible(false);
                setPivot(0, 0);
                setFollow(false);
            }));
}

Animation& Callout::start(Animation& animation)
{
    _animation = Ref<Animation>(animation);
    // Registered before a zero duration completes the animation below, so that _animation is
    // cleared in that case too.
    TweenUtils::onComplete(&animation, [this] { _animation = nullptr; });
    if (animation.duration() <= 0ms)
        animation.complete();
    return animation;
}

void Callout::onDispose()
{
    // Following ends first, so no frame positions a callout that is going away. Completing the
    // animation runs its callbacks while the parts still exist.
    setFollow(false);
    if (_animation)
        _animation->complete();
    _target = {};
    Container::onDispose();
}

}
