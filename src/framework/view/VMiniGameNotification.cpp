/*
 * Lays out a message whose height follows from its width, and fades it in and out. The label is
 * required, while the icon and the background may be missing.
 */
#include "framework/view/VMiniGameNotification.h"

#include "runtime/Numbers.h"
#include "runtime/Tween.h"

namespace framework {

constexpr Millis FADES = 300ms, STAYS = 1s;

void VMiniGameNotification::setW(double w)
{
    Container::setW(w);
    _label->setPosition(spacing.paddingL, spacing.paddingT);
    if (_icon) {
        _icon->setPosition(spacing.paddingL, spacing.paddingT);
        _label->setX(spacing.r(_icon.get()));
    }
    // The label gets the width that the icon leaves. This comes before its height is read, which
    // can depend on the line breaks.
    _label->setWidth(w - spacing.paddingR - _label->x());
    const double icon = _icon ? _icon->height() : 0, text = _label->height();
    // A label lower than the icon is centered beside it: heights of 60 and 20 move it down by 20.
    // A higher label stays at the upper padding.
    if (icon > text)
        _label->setY(spacing.paddingT + half(icon - text));
    if (!_background)
        return;
    _background->setX(0);
    _background->setSize(w, std::max(icon, text) + spacing.paddingV());
}

Animation& VMiniGameNotification::play()
{
    setAlpha(0);
    // The delay of the second tween keeps the message fully visible for a second, so the whole
    // takes 1.6 seconds.
    return timeline(life())
        .append(tween(*this, FADES).to(ALPHA, 1).ease(cubicOut))
        .append(tween(*this, FADES).to(ALPHA, 0).ease(cubicOut).delay(STAYS));
}

}
