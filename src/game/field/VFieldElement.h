#pragma once

#include "game/Forward.h"
#include "ui/Container.h"

namespace game {

// Draws something on a field. It stands in field units; what is in it is drawn upright, in points of the screen.
class VFieldElement : public Container {
public:
    virtual void setup(Ref<Field> field, Ref<FieldElement> element);
    void cleanup() override;
    // Follows the element.
    virtual void enterFrame(double elapsed);

protected:
    const Field& field() const;
    const FieldElement& element() const;
    // When somebody else stands there.
    void update() { setup(_field, _element); }

    // Of what is drawn on a field that has little room.
    double size() const;

private:
    Ref<Field> _field;
    Ref<FieldElement> _element;
    Handle _onElement;
};

}
