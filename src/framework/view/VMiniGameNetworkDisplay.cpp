/*
 * Blinks a sign that takes no touches, and reports the end of the blinking through a promise.
 */
#include "framework/view/VMiniGameNetworkDisplay.h"

#include "runtime/Numbers.h"
#include "runtime/Tween.h"

namespace framework {

constexpr Millis BLINK = 700ms;
constexpr int BLINKS_AGAIN = 3;

void VMiniGameNetworkDisplay::construct()
{
    Container::construct();
    setTouchable(false);
}

// The shift gives a quarter of the height in whole units: 810 becomes 202.
void VMiniGameNetworkDisplay::position(double width, double height) { setPosition(half(width), toInt(height) >> 2); }

Promise<> VMiniGameNetworkDisplay::play()
{
    setAlpha(0);
    // The first run and three repeats alternate between fading in and out, so the sign ends at
    // alpha 0 after 2.8 seconds.
    return delayTween(tween(*this, BLINK).to(ALPHA, 1).repeat(BLINKS_AGAIN).yoyo());
}

}
