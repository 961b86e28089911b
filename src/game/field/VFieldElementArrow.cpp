/*
 * Stretches and turns up to two arrows along the way of an element. With a single leg, _arrow has
 * the tip; with two, it becomes a plain segment and _arrow2 carries the tip. enterFrame() first
 * lets the base class move the view, since the start of the second leg is converted with the
 * view's matrix.
 */
#include "game/field/VFieldElementArrow.h"

#include "core/MathUtils.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/field/Field.h"
#include "game/field/FieldBall.h"
#include "game/field/VField.h"
#include "ui/Image.h"

#include <numbers>

namespace game {

// The parts of the arrows' pictures that are stretched. The pictures point to the left.
constexpr Rectangle ARROW_GRID { 24, 0, 3, 39 }, SEGMENT_GRID { 20, 0, 1, 39 };

static ScaleGridTexture picture(const char* name, const Rectangle& grid)
{
    return { G::theme().texture(name, "field"), grid };
}

void VFieldElementArrow::construct()
{
    VFieldElement::construct();
    _arrow = &add<Image>();
    _arrow2 = &add<Image>();
}

void VFieldElementArrow::setup(Ref<Field> field, Ref<FieldElement> element)
{
    VFieldElement::setup(std::move(field), std::move(element));
    const bool isPass = dynamic_cast<const FieldBall*>(&this->element());
    _texture = picture(isPass ? "arrow_yellow" : "arrow_white", ARROW_GRID);
    _segment = picture("segment_white", SEGMENT_GRID);
    for (auto* const arrow : { _arrow, _arrow2 }) {
        arrow->setGridTexture(_texture);
        arrow->readjustSize();
        arrow->setPivotY(_texture.texture->height() / 2);
    }
}

void VFieldElementArrow::enterFrame(double seconds)
{
    VFieldElement::enterFrame(seconds);
    const auto& way = element();
    const bool hasSecond = way.arrow() && way.arrow2();
    _arrow->setVisible(way.arrow());
    _arrow2->setVisible(hasSecond);
    if (!way.arrow())
        return;
    const double joint = VField::ARROW_THICKNESS / 2.0;
    const bool isTarget = field().mode == Field::MODE_STRATEGY_OFFENSIVE && dynamic_cast<const FieldBall*>(&way);
    const auto& texture = hasSecond ? _segment : _texture;
    // The pictures may differ in width, which point() divides by, so the change has to come first.
    if (_arrow->gridTexture() != texture) {
        _arrow->setGridTexture(texture);
        _arrow->readjustSize();
    }
    const Point start { way.x, way.y }, turn { way.xf(), way.yf() };
    // A first leg reaches half a thickness past the turn, where it overlaps the round end of the
    // second.
    point(*_arrow, start, turn, hasSecond ? joint : isTarget ? 0 : VField::ARROW_TIP_LENGTH, VField::ARROW_MIN_LENGTH);
    const double length = _arrow->scaleX() * texture.texture->width();
    // With the default sizes, an arrow of up to 30 + 8.5 = 38.5 points, measured before the
    // reduction by size(), is half transparent.
    _arrow->setAlpha(length / _arrow->scaleY() <= VField::ARROW_MIN_LENGTH + joint ? 0.5 : 1);
    if (!hasSecond)
        return;
    point(*_arrow2, turn, { way.xf2(), way.yf2() }, VField::ARROW_TIP_LENGTH, 0);
    const Point joined = matrix().inverse() * turn;
    _arrow2->setPosition(joined);
}

// The round end is at `from`.
void VFieldElementArrow::point(Image& arrow, Point from, Point to, double beyond, double minLength)
{
    const double joint = VField::ARROW_THICKNESS / 2.0, width = arrow.texture()->width();
    // A way of 10 units at a scale of 0.25 is 40 points; with a tip of 20 and a joint of 8.5 the
    // arrow is 68.5 long.
    const double length = std::max(MathUtils::distance(from, to) / scale() + beyond + joint, minLength);
    arrow.setScaleX(length / width);
    arrow.setScaleY(size());
    // Dividing by the scale keeps the pivot half a thickness from the round end, however far the
    // picture is stretched.
    arrow.setPivotX(width - joint / arrow.scaleX());
    // Half a turn is added because the pictures point to the left, and the view's own rotation is
    // taken out.
    arrow.setRotation(MathUtils::angle(from, to) + std::numbers::pi - rotation());
}

}
