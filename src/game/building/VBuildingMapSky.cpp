#include "game/building/VBuildingMapSky.h"

#include "core/MathUtils.h"
#include "game/C.h"
#include "game/CAssets.h"
#include "game/G.h"
#include "runtime/Tween.h"

namespace game {

using std::numbers::pi;

constexpr double FRAME_RATE = 20;
constexpr Millis FLIGHT = 15s;
// The way in which the pictures fly.
constexpr double DRAWN = pi / 4;

void VBuildingMapSky::construct()
{
    Container::construct();
    setTouchable(false);
    _birds = &add<FrameClip>(G::assets().getAtlas(C::buildingAtlas())->textures("birds_"), FRAME_RATE);
    _birds->setSmoothing(Smoothing::Trilinear);
    _birds->alignPivot();
    _birds->setX(-_birds->width());
    _frames = make<FrameListener>(_birds, [this](double seconds) { _birds->advanceTime(seconds); });
    setupBirds();
}

// Straight across, near the middle, until the next pause.
void VBuildingMapSky::setupBirds()
{
    const double radius = std::min(w(), h()) / 2, length = std::hypot(w(), h()) + 2 * radius;
    const double shortest = C::BIRDS_DELAY_MIN(), longest = std::max(C::BIRDS_DELAY_MAX(), shortest);
    const double angle = MathUtils::randomNumber(-pi, pi);
    const Point middle { w() / 2 + radius * MathUtils::randomNumber(-1, 1),
        h() / 2 + radius * MathUtils::randomNumber(-1, 1) };
    const Point half { std::cos(angle) * length / 2, std::sin(angle) * length / 2 };
    _birds->setRotation(angle - DRAWN);
    tween(*_birds, FLIGHT)
        .from(X, middle.x - half.x)
        .to(X, middle.x + half.x)
        .from(Y, middle.y - half.y)
        .to(Y, middle.y + half.y)
        .ease(linear)
        .delay(Millis(MathUtils::randomNumber(shortest, longest)))
        .onComplete([this] { setupBirds(); });
}

}
