/*
 * Lets birds cross the map in a cycle: setupBirds() hides them and waits for a random time,
 * startFlight() chooses a line, and enterFrame() moves them along it until the cycle starts again.
 * Their visibility tells whether a flight is on.
 */
#include "game/building/VBuildingMapSky.h"

#include "core/MathUtils.h"
#include "game/C.h"
#include "game/CAssets.h"
#include "game/G.h"
#include "runtime/Tween.h"

namespace game {

using std::numbers::pi;

constexpr double FRAME_RATE = 20;
constexpr double FLIGHT = 15; // seconds
// The direction in which the birds fly in the pictures.
constexpr double DRAWN_ANGLE = pi / 4;

void VBuildingMapSky::construct()
{
    Container::construct();
    setTouchable(false);
    _birds = &add<FrameClip>(G::assets().getAtlas(C::buildingAtlas())->textures("birds_"), FRAME_RATE);
    _birds->setSmoothing(Smoothing::Trilinear);
    _birds->alignPivot();
    setupBirds();
}

void VBuildingMapSky::setupBirds()
{
    _birds->setVisible(false);
    // Keeps the range valid even if the maximum is set below the minimum.
    const double shortest = C::BIRDS_DELAY_MIN(), longest = std::max(C::BIRDS_DELAY_MAX(), shortest);
    delayedCall(life(), Millis(MathUtils::randomNumber(shortest, longest)), [this] { startFlight(); });
}

// Starts a straight flight across the map, near its middle.
void VBuildingMapSky::startFlight()
{
    // On a map of 2190 by 1232 the radius is 616 and the flight about 2513 + 1232 = 3745 long,
    // more than the diagonal.
    const double radius = std::min(w(), h()) / 2, length = std::hypot(w(), h()) + 2 * radius;
    const double angle = MathUtils::randomNumber(-pi, pi);
    const Point middle { w() / 2 + radius * MathUtils::randomNumber(-1, 1),
        h() / 2 + radius * MathUtils::randomNumber(-1, 1) };
    const Point half { std::cos(angle) * length / 2, std::sin(angle) * length / 2 };
    _start = middle - half;
    _end = middle + half;
    _progress = 0;
    // Moves the birds to the start before they show, or they would appear where the last flight
    // ended.
    place();
    _birds->setRotation(angle - DRAWN_ANGLE);
    _birds->setVisible(true);
}

void VBuildingMapSky::enterFrame(double seconds)
{
    if (!_birds->visible())
        return;
    _birds->advanceTime(seconds);
    _progress += seconds / FLIGHT;
    place();
    // The last step may go a little past the end, but the birds are hidden in the same call.
    if (_progress >= 1)
        setupBirds();
}

void VBuildingMapSky::place()
{
    _birds->setPosition(std::lerp(_start.x, _end.x, _progress), std::lerp(_start.y, _end.y, _progress));
}

}
