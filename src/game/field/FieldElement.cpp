#include "game/field/FieldElement.h"

#include "core/MathUtils.h"
#include "game/field/Field.h"

namespace game {

double FieldElement::xf() const { return Field::clampX(x + dx, margin()); }
double FieldElement::yf() const { return Field::clampY(y + dy, margin()); }
double FieldElement::xf2() const { return Field::clampX(xf() + dx2, margin()); }
double FieldElement::yf2() const { return Field::clampY(yf() + dy2, margin()); }
double FieldElement::distance() const { return MathUtils::distance({ x, y }, { xf(), yf() }); }
double FieldElement::distance2() const { return MathUtils::distance({ xf(), yf() }, { xf2(), yf2() }); }

}
