/*
 * Ties a view to one element of a field and follows its place. field() and element() may only be
 * used between setup() and cleanup(), which drops both references.
 */
#include "game/field/VFieldElement.h"

#include "game/field/Field.h"
#include "game/field/FieldElement.h"

namespace game {

// Elements are drawn smaller if a field unit has fewer than five points of the screen.
constexpr double SMALL_FROM = 0.2, SMALL_SIZE = 0.8;

const Field& VFieldElement::field() const { return *_field; }
const FieldElement& VFieldElement::element() const { return *_element; }

void VFieldElement::setup(Ref<Field> field, Ref<FieldElement> element)
{
    _field = std::move(field);
    _element = std::move(element);
    setVisible(_element->visible());
    _onElement = _element->signalUpdated.listen(shown(), [this] { update(); });
}

void VFieldElement::cleanup()
{
    Container::cleanup();
    _field = nullptr;
    _element = nullptr;
}

void VFieldElement::enterFrame(double) { setPosition(_element->x, _element->y); }

// Four points per field unit mean a scale of 0.25 and thus 0.8; eight mean 0.125 and full size.
double VFieldElement::size() const { return scale() > SMALL_FROM ? SMALL_SIZE : 1; }

}
