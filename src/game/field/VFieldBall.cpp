/*
 * Animates the ball from the change of its place and height between two frames. enterFrame()
 * compares the element with _seen, lets rise() set the sizes and the shadow, roll() choose the
 * picture of the spin and turn() the direction, and stores the new state last, because roll()
 * still needs the old one.
 */
#include "game/field/VFieldBall.h"

#include "core/MathUtils.h"
#include "core/StringUtils.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/field/Field.h"
#include "game/field/FieldBall.h"
#include "game/field/VField.h"
#include "runtime/Numbers.h"
#include "ui/Image.h"

#include <numbers>

namespace game {

constexpr int FRAMES = 20; // pictures of a whole turn
// SPIN_LEFT is the part of the spin that is left after each frame
constexpr double THROWN = 0.3, BOUNCED = 0.9, SPIN_LEFT = 0.99;

static Ref<Texture> picture(int frame)
{
    return G::theme().texture("ball_" + StringUtils::addZeros(frame, 4), "field");
}

void VFieldBall::construct()
{
    VFieldElementArrow::construct();
    _shadow = &add<Image>(G::theme().texture("ball_shadow", "field"));
    _ball = &add<Image>(picture(0));
    _shine = &add<Image>(G::theme().texture("ball_overlay", "field"));
    for (auto* const image : { _shadow, _ball, _shine })
        image->alignPivot();
}

const FieldBall& VFieldBall::ball() const { return static_cast<const FieldBall&>(element()); }

void VFieldBall::setup(Ref<Field> field, Ref<FieldElement> element)
{
    VFieldElementArrow::setup(std::move(field), std::move(element));
    // The height of -1 that Seen starts with differs from that of a ball on the ground, so the
    // first frame calls rise().
    _seen = { .place = { ball().x, ball().y } };
    _spin = _spinSpeed = 0;
    _ball->setTexture(picture(_frame = 0));
    _ball->setRotation(0);
    _shadow->setRotation(0);
    _shine->setVisible(true);
}

void VFieldBall::enterFrame(double seconds)
{
    VFieldElementArrow::enterFrame(seconds);
    const Point place { ball().x, ball().y };
    const double z = ball().z, dz = z - _seen.z;
    if (dz != 0 || size() != _seen.size)
        rise(z);
    // A ball that is moved in the editor doesn't roll.
    if (place != _seen.place && !field().isStrategy()) {
        roll(z, dz, MathUtils::distance(_seen.place, place));
        turn(MathUtils::angle(_seen.place, place));
    }
    _seen = { place, z, dz, size() };
}

void VFieldBall::rise(double z)
{
    // At a height of 10 the ball is drawn at 1.2 and its shadow at 0.9 of the normal size; from
    // 100 on the shadow is gone.
    _ball->setScale((1 + z / 50) * size());
    _shine->setScale(_ball->scale());
    _shadow->setScale(std::max(1 - z / 100, 0.0) * size());
    // The offset is meant in field units, so it is converted to the view's own scaled and turned
    // coordinates.
    const Point below = matrix().inverse() * Point { x() + z / 2, y() + z };
    _shadow->setPosition(below);
}

void VFieldBall::roll(double z, double dz, double distance)
{
    _spinSpeed *= SPIN_LEFT;
    // On the ground the speed is fixed. In the air it is set when the ball leaves the ground or
    // rises again after falling, and otherwise fades with each call.
    if (z == 0)
        _spinSpeed = VField::BALL_ROLLING ? 1 : 0;
    else if (dz > 0 && _seen.z == 0)
        _spinSpeed = THROWN * MathUtils::randomSign();
    else if (dz > 0 && _seen.dz < 0)
        _spinSpeed = BOUNCED;

    const double period = 2 * std::numbers::pi * (VField::BALL_ROLLING ? 2.0 / 3 : 1);
    _spin = std::fmod(_spin + distance * _spinSpeed, period);
    // The spin can be negative, so a whole turn is added before the remainder: a quarter of a
    // period backwards gives -5 + 20 = 15.
    const int frame = toInt(_spin / period * FRAMES + FRAMES) % FRAMES;
    if (std::exchange(_frame, frame) != frame)
        _ball->setTexture(picture(frame));
}

// Turns the ball into the direction of its way. An oval ball looks the same both ways, and is never turned upside down.
void VFieldBall::turn(double angle)
{
    if (!VField::BALL_ROLLING) {
        // A way of 135 degrees becomes -45, and one of -120 becomes 60.
        if (std::abs(angle) > MathUtils::PI_2)
            angle -= std::copysign(std::numbers::pi, angle);
        _shine->setVisible(false);
    }
    _ball->setRotation(angle);
    _shadow->setRotation(angle);
}

}
