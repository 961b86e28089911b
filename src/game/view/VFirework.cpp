/*
 * Plays a sequence of pictures by tweening the frame number evenly over the clip's duration.
 * Screen blending makes black parts invisible.
 */
#include "game/view/VFirework.h"

#include "game/CAssets.h"
#include "game/G.h"
#include "runtime/Numbers.h"

namespace game {

constexpr Property FRAME { [](auto& of) { return of.currentFrame(); },
    [](auto& of, double frame) { of.setCurrentFrame(frame); } };

VFirework::VFirework()
    : FrameClip(G::assets().getAtlas("fireworks")->textures())
{
    setTouchable(false);
    setSmoothing(Smoothing::Trilinear);
    setBlend(Blend::Screen);
    setPivot(half(width()), half(height()));
}

void VFirework::play()
{
    setCurrentFrame(0);
    // A second call would otherwise leave two tweens setting the same frame.
    endTweensOf(*this, FRAME);
    tween(*this, duration() * 1s).from(FRAME, 0).to(FRAME, double(frames().size())).ease(linear);
}

}
