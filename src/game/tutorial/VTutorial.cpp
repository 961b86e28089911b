/*
 * Shows a tutorial step either as text on a plate, with a finger if asked, or as a tooltip.
 * setup() picks the form and showText() fills the inherited label and, if used, the tooltip.
 * update() lets the base class lay out the label and the hole around the target, then derives the
 * places of plate and tooltip from them. The finger is moved by a frame listener that does nothing
 * while it is hidden.
 */
#include "game/tutorial/VTutorial.h"

#include "core/StringUtils.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/tutorial/VTooltip.h"
#include "ui/Image.h"
#include "ui/Text.h"
#include "ui/breakEvenly.h"

#include <numbers>

namespace game {

constexpr double FINGER_TURN = std::numbers::pi / 6, FINGER_SCALE = 0.5;
// A full round of 2 pi takes 2.5 seconds, half of it on the visible way.
constexpr double GLIDE_START = std::numbers::pi / 2, GLIDE_SPEED = 0.8 * std::numbers::pi; // radians a second
// Waits for targets that are moved after the screen has changed its size.
constexpr Millis RESIZE_DELAY = 100ms;
constexpr double PLATE_PADDING = 14;
// The widest text of a tooltip, and of one beside its target, which fits between the header's panel and close button.
constexpr unsigned TOOLTIP_WIDTH = 600, NARROW_TOOLTIP_WIDTH = 230;

VTutorial::VTutorial() { padding = 0; }

void VTutorial::construct()
{
    VMiniGameTutorial::construct();
    addTouchCatcher();
    _plate = &add<Image>(G::theme().flatTexture);
    _plate->setTouchable(false);
    _finger = &add<Image>(G::theme().texture("finger", "misc2"));
    _finger->setPivot(half(_finger->height()), half(_finger->height()));
    _finger->setRotation(FINGER_TURN);
    _finger->setScale(FINGER_SCALE);
    _finger->setTouchable(false);
    _tooltip = &add<VTooltip>();
    _tooltip->closeFn = [this] { next(); };
    hideFinger();
    _frames = make<FrameListener>(this, [this](double seconds) { glide(seconds); });
}

void VTutorial::setup(const TutorialOptions& options)
{
    // The base class must get the changed options, so they are set in a copy before its setup()
    // runs.
    auto step = options;
    if (options.tooltip) {
        step.overlay = false;
        step.skip = TutorialOptions::Skip::None;
    }
    VMiniGameTutorial::setup(step);
    hideFinger();
    // The label is only made invisible: update() still reads its position and alignment to place
    // the tooltip.
    label()->setVisible(!options.tooltip);
    _tooltip->setVisible(options.tooltip);
    touchCatcher()->setVisible(!options.noTouchCatcher);
    if (options.tooltip)
        _tooltip->show();
}

void VTutorial::showText(const std::string& text)
{
    VMiniGameTutorial::showText(text);
    breakEvenly(*label(), G::theme().tutorialTextSettings.width);
    if (options().tooltip)
        _tooltip->setup({ .text = text, .maxWidth = options().isBeside ? NARROW_TOOLTIP_WIDTH : TOOLTIP_WIDTH });
}

void VTutorial::resize(double width, double height)
{
    VMiniGameTutorial::resize(width, height);
    _afterResize = delayedCall(life(), RESIZE_DELAY, [this] { update(); });
}

Rectangle VTutorial::update()
{
    const auto hole = VMiniGameTutorial::update();
    layOutPlate();
    if (_finger->visible())
        arrow()->setVisible(false);
    if (!options().tooltip)
        return hole;
    arrow()->setVisible(false);
    const auto& format = label()->format();
    const bool isLeft = format.horizontalAlign == HorizontalAlign::Left;
    const bool isTop = format.verticalAlign == VerticalAlign::Top;
    // Lines the tooltip up with the edge that the label is aligned to. A right-aligned label at
    // 300 with a width of 400 puts a tooltip 250 wide at 450.
    _tooltip->setX(isLeft ? label()->x() : label()->x() + label()->width() - _tooltip->w());
    _tooltip->setY(isTop ? label()->y() : label()->y() + label()->height() - _tooltip->h());
    // The label's alignment still decides the side: left-aligned text goes to the right of the
    // hole. Vertically the middles meet, so a hole at 100 with height 60 puts a tooltip 80 high at
    // 90.
    if (options().isBeside) {
        _tooltip->setX(isLeft ? hole.right() + margin : hole.x - margin - _tooltip->w());
        _tooltip->setY(hole.y + half(hole.height - _tooltip->h()));
    }
    return hole;
}

// Places a plate behind the text, so that the text is readable on any background.
void VTutorial::layOutPlate()
{
    const auto text = label()->textBounds();
    _plate->setVisible(!options().tooltip && text.width > 0 && !StringUtils::trim(label()->text()).empty());
    _plate->setPosition(label()->x() + text.x - PLATE_PADDING, label()->y() + text.y - PLATE_PADDING);
    _plate->setSize(text.width + 2 * PLATE_PADDING, text.height + 2 * PLATE_PADDING);
}

void VTutorial::showFinger(Point from, Point to)
{
    _fingerStart = from;
    _fingerMove = to - from;
    _fingerAnimationAngle = GLIDE_START;
    _finger->setVisible(true);
    arrow()->setVisible(false);
    // Places the finger and sets its alpha at once, before the next frame could show it where it
    // last was.
    glide(0);
}

void VTutorial::next()
{
    // Comes first, since onNext() may lead to a step that shows the finger again.
    hideFinger();
    onNext();
}

void VTutorial::hideFinger() { _finger->setVisible(false); }

// Moves the finger. On the way back the finger is invisible.
void VTutorial::glide(double seconds)
{
    if (!_finger->visible())
        return;
    _fingerAnimationAngle += seconds * GLIDE_SPEED;
    // The finger starts unseen at half way and reaches the start point at pi, after 0.625 seconds.
    // From pi to 2 pi it glides to the end point, fading in from 0.2 and out again. Then the sine
    // turns positive and hides it on the way back.
    const double way = (std::cos(_fingerAnimationAngle) + 1) / 2;
    _finger->setPosition(_fingerStart.x + way * _fingerMove.x, _fingerStart.y + way * _fingerMove.y);
    _finger->setAlpha(std::clamp(0.2 - std::sin(_fingerAnimationAngle), 0.0, 1.0));
}

}
