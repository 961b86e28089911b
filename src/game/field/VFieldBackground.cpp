/*
 * Builds the whole pitch from one picture of its left half, used a second time mirrored or turned
 * by half a turn. The origin is the corner of the field of play, so the paddings lie at negative
 * coordinates and beyond the far sides.
 */
#include "game/field/VFieldBackground.h"

#include "game/G.h"
#include "game/Theme.h"
#include "game/field/VField.h"
#include "ui/Image.h"

#include <numbers>

namespace game {

void VFieldBackground::construct()
{
    Container::construct();
    const auto grass = G::theme().texture("grass", "field");
    _left = &add<Image>(grass);
    _left->setPosition(-VField::BG_PADDING_L, -VField::BG_PADDING_T);
    // The halves overlap by a point, so that no gap shows.
    _right = &add<Image>(grass);
    // For a picture 500 wide and a left padding of 72, the left half covers -72 to 428 and the
    // right one 427 to 927.
    _right->setPivot(grass->width() - 1, grass->height() / 2);
    _right->setX(_left->x() + grass->width());
    _right->setY(grass->height() / 2 - VField::BG_PADDING_T);
    if (VField::BG_ROTATION)
        _right->setRotation(std::numbers::pi);
    else
        _right->setScaleX(-1);
}

double VFieldBackground::textureW() const { return _left->texture()->width() + _right->texture()->width(); }
double VFieldBackground::textureH() const { return _left->texture()->height(); }
double VFieldBackground::fieldW() const { return textureW() - VField::BG_PADDING_L - VField::BG_PADDING_R; }
double VFieldBackground::fieldH() const { return textureH() - VField::BG_PADDING_T - VField::BG_PADDING_B; }

void VFieldBackground::resize(double width, double height)
{
    Container::resize(width, height);
    // Only the field of play is fitted to the width: 856 points shown 107 units wide give a scale
    // of 0.125, and the paddings come on top.
    setScaleX(width / fieldW());
    setScaleY(height / fieldH());
}

}
