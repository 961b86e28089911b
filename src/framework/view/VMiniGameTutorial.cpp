#include "framework/view/VMiniGameTutorial.h"

#include "core/Err.h"
#include "core/Log.h"
#include "runtime/Numbers.h"
#include "runtime/Tween.h"

#include <algorithm>

namespace framework {

constexpr double HINT_FROM_BOTTOM = 200;
constexpr Millis HINT_DELAY = 400ms, HINT_FADES = 1s;
// The screen darkens slowly, above all at first, so that it doesn't flash for whoever hurries through the steps.
constexpr Millis DARKENS = 600ms;
constexpr double ARROW_FROM = 0.9, ARROW_TO = 1.1;
constexpr Millis ARROW_SWINGS = 500ms;
constexpr double FINGER_LIFTS = 100, FINGER_LANDS_FROM = 150, FINGER_NEAR = 1.2;
constexpr Millis FINGER_WAITS = 2s, FINGER_MOVES = 700ms, FINGER_TAPS = 200ms, FINGER_DRAGS = 1500ms;

void VMiniGameTutorial::construct()
{
    Container::construct();
    _layerOverlay = &add<Group>();
    _layerOverlay->setAlpha(0);
    _triggerTouchListener = own(make<TouchListener>());
    _triggerTouchListener->click = [this] { onNext(); };
}

void VMiniGameTutorial::onDispose()
{
    _waiting.end();
    removeTrigger();
    _deferred.reject(Err::CANCELLED);
    Container::onDispose();
}

void VMiniGameTutorial::addOverlay(Ref<DisplayObject> overlay)
{
    _overlays.push_back(_layerOverlay->put(std::move(overlay)));
}

void VMiniGameTutorial::addCorners(const std::array<Ref<DisplayObject>, 4>& clockwise)
{
    constexpr std::array MIRRORS { Point { 1, 1 }, Point { -1, 1 }, Point { -1, -1 }, Point { 1, -1 } };
    _corners = clockwise;
    for (std::size_t i = 0; i < _corners.size(); ++i) {
        if (!_corners[i])
            continue;
        _corners[i]->setTouchable(false);
        _corners[i]->setScaleX(MIRRORS[i].x);
        _corners[i]->setScaleY(MIRRORS[i].y);
        _layerOverlay->addChild(_corners[i]);
    }
}

void VMiniGameTutorial::addTouchCatcher(Ref<DisplayObject> catcher)
{
    _touchCatcher = std::move(catcher);
    _touchCatcher->setAlpha(0);
    _layerOverlay->insertChild(_touchCatcher, 0);
    _touchCatcher->signalTouch.listen(life(), [this](TouchEvent& event) { forward(event); });
}

void VMiniGameTutorial::forward(TouchEvent& event)
{
    if (!_trigger || event.touches.empty() || event.touches.front().phase == Touch::Phase::Hovers)
        return;
    TouchEvent forwarded(*_trigger, event.touches, event.timestamp);
    for (auto& touch : forwarded.touches)
        touch.target = _trigger;
    event.stopAtOnce();
    rise(forwarded, &DisplayObject::signalTouch, *Ref<DisplayObject>(_trigger));
}

void VMiniGameTutorial::addLabel(Ref<Text> label)
{
    _label = put(std::move(label));
    _label->setTouchable(false);
}

// Sets the arrow's pivot to its tip.
void VMiniGameTutorial::addArrow(Ref<DisplayObject> arrow)
{
    _arrow = put(std::move(arrow));
    const double width = _arrow->width();
    _arrow->setTouchable(false);
    _arrow->setPivot(width, half(_arrow->height()));
    _arrowAnimation = make<CycledAnimation>(_arrow, Properties { { PIVOT_X, ARROW_FROM * width } },
        Properties { { PIVOT_X, ARROW_TO * width } }, ARROW_SWINGS);
}

void VMiniGameTutorial::addFinger(Ref<DisplayObject> finger)
{
    _finger = put(std::move(finger));
    _finger->setTouchable(false);
    _finger->setVisible(false);
}

void VMiniGameTutorial::addTapToContinue(Ref<Text> text)
{
    _tapToContinue = put(std::move(text));
    _tapToContinue->setAutoSizeH(true);
    _tapToContinue->setTouchable(false);
    _tapToContinue->setVisible(false);
}

void VMiniGameTutorial::setup(const TutorialOptions& options)
{
    _options = options;
    _awaited = options.trigger.find();
    _deferred = {};
    showText(options.text);
    _layerOverlay->setVisible(options.overlay);
    _button->setVisible(false);
    if (const auto* object = std::get_if<Ref<DisplayObject>>(&_awaited))
        addTrigger(*object);
    // The step also ends when the promise rejects.
    if (const auto* promise = std::get_if<Promise<>>(&_awaited))
        promise->after(_waiting, [this] { onNext(); });
    blockTaps(waitsFor(TutorialTrigger::TAP) && !options.triggerTapAllowClicks);
}

bool VMiniGameTutorial::waitsFor(TutorialTrigger::Way way) const
{
    const auto* const awaited = std::get_if<TutorialTrigger::Way>(&_awaited);
    return awaited && *awaited == way;
}

void VMiniGameTutorial::blockTaps(bool blocks)
{
    if (_tapBlocker)
        std::exchange(_tapBlocker, nullptr)->dispose();
    if (!blocks)
        return;
    _tapBlocker = add<Quad>(100, 100);
    _tapBlocker->setAlpha(UNSEEN);
}

void VMiniGameTutorial::addTrigger(const Ref<DisplayObject>& object)
{
    removeTrigger();
    _trigger = object;
    auto* const button = dynamic_cast<Button*>(object.get());
    if (button && button->click && _options.waitForPromise)
        wrapClick(*button);
    else
        _triggerTouchListener->listen(object.get());
}

void VMiniGameTutorial::wrapClick(Button& button)
{
    _triggerClick = button.click;
    _wrappedClick = button.click = [this, step = _deferred, click = _triggerClick] {
        const Promise<> work = click().value_or(resolvedWith());
        step.resolve(work);
        removeTrigger();
        return work;
    };
}

void VMiniGameTutorial::pressTrigger()
{
    const Ref<Button> button(dynamic_cast<Button*>(_trigger.get()));
    if (!button || !button->enabled() || !button->click)
        return;
    const bool hearsTaps = _triggerTouchListener->target();
    button->press();
    if (hearsTaps)
        onNext();
}

void VMiniGameTutorial::removeTrigger()
{
    auto* const button = dynamic_cast<Button*>(_trigger.get());
    if (button && _wrappedClick && button->click == _wrappedClick)
        button->click = _triggerClick;
    _wrappedClick = _triggerClick = nullptr;
    _triggerTouchListener->listen(nullptr);
    _trigger = nullptr;
}

void VMiniGameTutorial::onNext()
{
    clearFingerAnimation();
    _deferred.resolve();
}

void VMiniGameTutorial::onSkip()
{
    clearFingerAnimation();
    _deferred.reject(Err::CANCELLED);
}

Promise<> VMiniGameTutorial::onShow()
{
    if (waitsFor(TutorialTrigger::TAP))
        delayTap(_options.triggerDelay, &VMiniGameTutorial::onNext);
    else if (waitsFor(TutorialTrigger::BUTTON))
        delayButton(_options.triggerDelay, &VMiniGameTutorial::onNext);
    else if (waitsFor(TutorialTrigger::NONE) || _options.skipSecurity) {
        const Millis delay = _options.skipDelay.value_or(0ms);
        if (_options.skip == TutorialOptions::Skip::Tap)
            delayTap(delay, &VMiniGameTutorial::onSkip);
        else if (_options.skip == TutorialOptions::Skip::Button)
            delayButton(delay, &VMiniGameTutorial::onSkip);
    }
    if (_finger && _trigger)
        playFingerTap();
    else if (_finger && _options.dragFrom.index() && _options.dragTo.index())
        playFingerDrag();
    return _options.onShow ? _options.onShow().value_or(resolvedWith()) : resolvedWith();
}

void VMiniGameTutorial::delayTap(Millis time, Click click)
{
    delayedCall(_waiting, time, [this, click] {
        if (!stage())
            return;
        std::vector<WeakRef<DisplayObject>> excluded;
        if (_options.target)
            for (const auto& object : _options.target.find().objects)
                excluded.emplace_back(object);
        const auto next = make<NextTap>(*stage(), NextTap::objects(std::move(excluded)));
        _waiting.atEnd([next] { next->dispose(); });
        next->promise().then(_waiting, [this, click] { (this->*click)(); });
    });
}

void VMiniGameTutorial::delayButton(Millis time, Click click)
{
    _button->click = [this, click] { (this->*click)(); };
    delayedCall(_waiting, time, [this] { _button->setVisible(true); });
}

void VMiniGameTutorial::playShow()
{
    setVisible(true);
    _overlayFades = tween(*_layerOverlay, DARKENS).to(ALPHA, 1).ease(cubicIn);
    showTapToContinue();
}

void VMiniGameTutorial::playHide()
{
    setVisible(false);
    // Not at once: the screen stays as dark as it is if the next step follows in this moment.
    _overlayFades = delayedCall(life(), 0ms, [this] { _layerOverlay->setAlpha(0); });
    _deferred.reject(Err::CANCELLED);
}

void VMiniGameTutorial::setText(const std::string& text)
{
    showText(text);
    update();
}

void VMiniGameTutorial::showText(const std::string& text) { _label->setText(text); }

void VMiniGameTutorial::showTapToContinue()
{
    if (!_tapToContinue)
        return;
    const bool shown = waitsFor(TutorialTrigger::TAP);
    _tapToContinue->setAlpha(0);
    _tapToContinue->setVisible(shown);
    _tapToContinueFades = shown ? Handle(tween(*_tapToContinue, HINT_FADES).to(ALPHA, 1).delay(HINT_DELAY)) : Handle();
}

void VMiniGameTutorial::cleanup()
{
    Container::cleanup();
    _waiting.end();
    removeTrigger();
    clearFingerAnimation();
    // The options may refer to objects that are gone from the screen.
    _options = {};
    _awaited = TutorialTrigger::NONE;
}

void VMiniGameTutorial::resize(double width, double height)
{
    Container::resize(width, height);
    update();
}

// Returns the area around all visible parts of the target, in this object's coordinates.
Rectangle VMiniGameTutorial::findHole() const
{
    std::optional<Rectangle> around;
    const auto add = [&](const Rectangle& onStage) {
        const Point start = fromStage({ onStage.x, onStage.y }), end = fromStage({ onStage.right(), onStage.bottom() });
        const auto area = Rectangle::between(start.x, start.y, end.x, end.y);
        around = around ? around->joinedWith(area) : area;
    };
    const auto parts = _options.target ? _options.target.find() : TutorialTarget::Parts();
    for (const auto& object : parts.objects)
        if (object->stage())
            add(object->getBounds(*object->stage()));
    for (const auto& area : parts.areas)
        add(area);
    if (!around) {
        log<VMiniGameTutorial>().warn("getPixelZone: no target");
        return { double(half(w())), double(half(h())), 0, 0 };
    }
    if (!(around->width > 0 && around->height > 0))
        return *around;
    return { around->x - padding, around->y - padding, around->width + 2 * padding, around->height + 2 * padding };
}

Rectangle VMiniGameTutorial::update()
{
    const Rectangle hole = findHole();
    layOutOverlays(hole);
    layOutTexts(hole);
    if (_tapToContinue)
        _tapToContinue->setPosition(half(w() - _tapToContinue->width()), h() - HINT_FROM_BOTTOM);
    if (_arrowAnimation)
        _arrowAnimation->play();
    return hole;
}

static void cover(DisplayObject& object, const Rectangle& area)
{
    object.setPosition(area.x, area.y);
    object.setSize(std::max(0.0, area.width), std::max(0.0, area.height));
}

void VMiniGameTutorial::layOutOverlays(const Rectangle& hole)
{
    const std::array areas { Rectangle { 0, 0, hole.x, h() }, Rectangle { hole.right(), 0, w() - hole.right(), h() },
        Rectangle { hole.x, 0, hole.width, hole.y },
        Rectangle { hole.x, hole.bottom(), hole.width, h() - hole.bottom() } };
    for (std::size_t i = 0; i < std::min(areas.size(), _overlays.size()); ++i)
        cover(*_overlays[i], areas[i]);
    const std::array places { Point { hole.x, hole.y }, Point { hole.right(), hole.y },
        Point { hole.right(), hole.bottom() }, Point { hole.x, hole.bottom() } };
    for (std::size_t i = 0; i < _corners.size(); ++i) {
        if (!_corners[i])
            continue;
        _corners[i]->setPosition(places[i]);
        _corners[i]->setVisible(hole.width > 0 && hole.height > 0);
    }
    if (_touchCatcher)
        cover(*_touchCatcher, hole);
    if (_tapBlocker)
        cover(*_tapBlocker, { 0, 0, w(), h() });
}

void VMiniGameTutorial::layOutTexts(const Rectangle& hole)
{
    const double right = w() - _button->w() - margin, bottom = h() - _button->h() - margin;
    auto format = _label->format();
    const bool isHole = hole.width > 0 && hole.height > 0;
    if (_arrow)
        _arrow->setVisible(isHole);
    if (!isHole) {
        format.horizontalAlign = HorizontalAlign::Center;
        format.verticalAlign = VerticalAlign::Center;
        _label->setFormat(format);
        _label->setPosition(half(w() - _label->width()), half(h() - _label->height()));
        _button->setPosition(right, bottom);
        return;
    }
    const Point center { hole.x + half(hole.width), hole.y + half(hole.height) };
    const bool isLeft = center.x < half(w()), isTop = center.y < half(h());
    format.horizontalAlign = isLeft ? HorizontalAlign::Left : HorizontalAlign::Right;
    format.verticalAlign = isTop ? VerticalAlign::Top : VerticalAlign::Bottom;
    _label->setFormat(format);
    _label->setX(isLeft ? std::min(std::max(margin, hole.x), w() - _label->width() - margin)
                        : std::max(std::min(hole.right(), w() - margin) - _label->width(), margin));
    _label->setY(isTop ? hole.bottom() + margin : hole.y - _label->height() - margin);
    _button->setPosition(isLeft ? right : margin, isTop ? bottom : margin);
    if (!_arrow)
        return;
    _arrow->setPosition(isLeft ? hole.right() : hole.x, center.y);
    _arrow->setScaleX(isLeft ? -1 : 1);
}

Point VMiniGameTutorial::placeOf(const TutorialOptions::Place& place) const
{
    if (const auto* point = std::get_if<Point>(&place))
        return *point;
    const auto& object = *std::get<Ref<DisplayObject>>(place);
    return DisplayUtils::getRelativePosition(object, *this, DisplayUtils::getLocalCenterPosition(object));
}

void VMiniGameTutorial::clearFingerAnimation()
{
    _fingerAnimation.end();
    if (_finger)
        _finger->setVisible(false);
}

Timeline& VMiniGameTutorial::startFinger()
{
    clearFingerAnimation();
    auto& loop = timeline(life());
    _fingerAnimation = Handle(loop);
    return loop.repeat(-1);
}

void VMiniGameTutorial::playFingerTap()
{
    const Point at = placeOf(_trigger) + fingerOffset;
    auto& loop = startFinger();
    _finger->setPosition(at);
    _finger->setScale(1);
    loop.delay(FINGER_WAITS)
        .onStart([this] {
            _finger->setAlpha(1);
            _finger->setVisible(true);
        })
        .append(tween(*_finger, FINGER_MOVES).to(Y, at.y - FINGER_LIFTS).to(SCALE, FINGER_NEAR).ease(cubicOut))
        .append(tween(*_finger, FINGER_TAPS).to(Y, at.y).to(SCALE, 1).ease(cubicIn));
}

void VMiniGameTutorial::playFingerDrag()
{
    const Point from = placeOf(_options.dragFrom) + fingerOffset, to = placeOf(_options.dragTo) + fingerOffset;
    auto& loop = startFinger();
    _finger->setPosition(from.x, from.y - FINGER_LANDS_FROM);
    _finger->setScale(FINGER_NEAR);
    _finger->setAlpha(0);
    _finger->setVisible(true);
    loop.append(tween(*_finger, FINGER_MOVES).to(Y, from.y).to(ALPHA, 1).to(SCALE, 1).ease(cubicOut))
        .append(tween(*_finger, FINGER_DRAGS).to(X, to.x).to(Y, to.y).ease(cubicInOut))
        .append(tween(*_finger, FINGER_MOVES)
                .to(Y, to.y - FINGER_LANDS_FROM)
                .to(SCALE, FINGER_NEAR)
                .to(ALPHA, 0)
                .ease(cubicOut));
}

}
