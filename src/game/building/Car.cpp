/*
 * Puts cars on roads and draws them. enter() and leave() keep a car's `road` and that road's list
 * of cars in step, and changeRoad() joins the two at a junction. For drawing, updatePicture() asks
 * position() for a point and heading, lets turnTo() pick the picture, and shifts it to the right
 * side of the road.
 */
#include "game/building/Car.h"

#include "core/MathUtils.h"
#include "game/C.h"
#include "game/CAssets.h"
#include "game/G.h"
#include "game/building/VBuildingMapTraffic.h"

namespace game {

using std::numbers::pi;

// The direction in which cars drive in the pictures, and in mirrored pictures.
constexpr double DRAWN = 0.1875 * pi, DRAWN_MIRRORED = DRAWN + 0.625 * pi;
// The picture is turned only by more than this angle.
constexpr double TURN_MIN = 0.1;

void Car::enter(Road& entered, bool backwards, double at)
{
    road = &entered;
    reverse = backwards;
    progress = at;
    nextRoad = nullptr;
    road->cars.push_back(this);
}

void Car::leave() { std::erase(road->cars, this); }

void Car::changeRoad()
{
    // Must be worked out first, as it compares `road` with `nextRoad` and enter() overwrites both.
    // The car then starts 30 pixels into the new road, at progress 0.25 if that is 120 pixels
    // long.
    const bool backwards = reverseOnNext();
    leave();
    enter(*nextRoad, backwards, TRANSITION_DISTANCE / nextRoad->length);
}

Road::Place Car::position() const
{
    if (!nextRoad)
        return road->at(progress, reverse);
    // From 0 at the start of the transition to 1 at its end.
    const double part = -remaining() / (2 * TRANSITION_DISTANCE) + 0.5;
    // With 30 pixels left `part` is 0, at the junction 0.5, and 30 pixels beyond it 1. `from`
    // covers the last 30 pixels of this road and `to` the first 30 of the next. At 1 the result is
    // just where changeRoad() puts the car, so it doesn't jump.
    const auto from = road->at(1 - TRANSITION_DISTANCE * (1 - part) / road->length, reverse);
    const auto to = nextRoad->at(TRANSITION_DISTANCE * part / nextRoad->length, reverseOnNext());
    return { { from.point.x + (to.point.x - from.point.x) * part, from.point.y + (to.point.y - from.point.y) * part },
        from.heading + MathUtils::normalizeAngle(to.heading - from.heading) * part };
}

bool Car::visible() const
{
    if (progress == 0 && speed == 0)
        return false;
    // Past the junction the overshoot counts on the next road: 12 pixels beyond it, on a road of
    // 120, is position 0.1.
    if (nextRoad && progress > 1)
        return nextRoad->shows(-remaining() / nextRoad->length, reverseOnNext());
    return road->shows(progress, reverse);
}

void Car::updatePicture()
{
    const auto [point, heading] = position();
    _point = point;
    if (const double angle = MathUtils::normalizeAngle(heading); angle != _angle)
        turnTo(angle);
    // As y grows downwards, a quarter turn added to the heading points to the right: a car with
    // heading 0 is moved down.
    const double right = _angle + pi / 2, aside = VBuildingMapTraffic::ROAD_WIDTH / 2;
    sprite->setPosition(_point.x + aside * std::cos(right), _point.y + aside * std::sin(right));
    sprite->setVisible(visible());
}

void Car::turnTo(double heading)
{
    _angle = heading;
    const bool up = heading < 0, mirrored = up ? heading <= -pi / 2 : heading > pi / 2;
    // The texture changes only when the car switches between up and down. `_up` starts as false,
    // so a new sprite must already carry the "_down" picture.
    if (up != std::exchange(_up, up)) {
        const auto name = "car_" + color + (up ? "_up" : "_down");
        if (const auto texture = G::assets().getAtlasTexture(C::buildingAtlas(), name))
            sprite->setTexture(texture);
    }
    // Heading 0.785 differs from the drawn 0.589 by 0.196, so the picture is turned; heading 0.6
    // differs by 0.011 and it stays straight.
    const double drawn = (mirrored ? DRAWN_MIRRORED : DRAWN) * (up ? -1 : 1), turn = heading - drawn;
    sprite->setScaleX(mirrored ? -VBuildingMapTraffic::CAR_SCALE : VBuildingMapTraffic::CAR_SCALE);
    sprite->setRotation(std::abs(turn) > TURN_MIN ? turn : 0);
}

}
