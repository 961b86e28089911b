#pragma once

#include "game/Forward.h"
#include "ui/Container.h"

namespace game {

// Base of the views of players and balls on a field. The position is in field units; the content is drawn upright, in
// points of the screen.
class VFieldElement : public Container {
public:
    virtual void setup(Ref<Field> field, Ref<FieldElement> element);
    void cleanup() override;
    // Moves the view to the place of the element.
    virtual void enterFrame(double seconds);

protected:
    const Field& field() const;
    const FieldElement& element() const;
    // Called when another player has taken the place.
    void update() { setup(_field, _element); }

    // Returns the scale of the content, which is smaller on a small field.
    double size() const;

private:
    Ref<Field> _field;
    Ref<FieldElement> _element;
    Handle _onElement;
};

}
