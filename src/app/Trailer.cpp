/*
 * Zooms the poster's scene for a fixed time beside a countdown, then closes with true unless an
 * earlier close() has settled the outcome.
 */
#include "app/Trailer.h"

#include "core/TweenUtils.h"
#include "runtime/Numbers.h"
#include "runtime/Tween.h"

namespace app {

constexpr Millis DURATION = 15s;
constexpr double ZOOM = 1.25;

Trailer::Trailer()
    : _time(&add<Group>())
    , _left(&addSign(*_time, "", 20))
{
}

Promise<bool> Trailer::play()
{
    // Zooms `_scene`, not `_view`, whose scale reposition() overwrites.
    tween(*_scene, DURATION).to(SCALE, ZOOM).ease(linear);
    // Rounding up shows 1 throughout the last second.
    TweenUtils::tweenNumber(
        *this, [this](double left) { _left->setText(toText(std::ceil(left))); }, DURATION / 1s, 0, DURATION, 200ms);
    delayedCall(life(), DURATION, [this] { close(true); });
    return _outcome.promise();
}

void Trailer::reposition()
{
    Poster::reposition();
    placeSign(*_time, HorizontalAlign::Left);
}

}
