/*
 * Stores a way as offsets, and derives its end points and lengths from them on demand. The ends
 * are clamped on reading, so an offset may point outside the field.
 */
#include "game/field/FieldElement.h"

#include "core/MathUtils.h"
#include "game/field/Field.h"
#include "runtime/Numbers.h"

namespace game {

double FieldElement::xf() const { return Field::clampX(x + dx, margin()); }
double FieldElement::yf() const { return Field::clampY(y + dy, margin()); }
double FieldElement::xf2() const { return Field::clampX(xf() + dx2, margin()); }
double FieldElement::yf2() const { return Field::clampY(yf() + dy2, margin()); }

void FieldElement::setWay(Point start, Point end, Point end2)
{
    // NaN in either operand makes the difference NaN, so a missing end becomes an offset of 0.
    const auto known = [](double value) { return isSet(value) ? value : 0; };
    x = known(start.x);
    y = known(start.y);
    dx = known(end.x - start.x);
    dy = known(end.y - start.y);
    dx2 = known(end2.x - end.x);
    dy2 = known(end2.y - end.y);
}

double FieldElement::distance() const { return MathUtils::distance({ x, y }, { xf(), yf() }); }
double FieldElement::distance2() const { return MathUtils::distance({ xf(), yf() }, { xf2(), yf2() }); }

}
