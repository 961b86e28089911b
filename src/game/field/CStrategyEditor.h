#pragma once

#include "game/CController.h"
#include "game/field/FieldElement.h"
#include "ui/TouchListener.h"

namespace game {

// Draws a play with a finger: on the field that a view shows, it moves places, the ways from them, and the ball.
class CStrategyEditor : public CController {
public:
    CStrategyEditor(CMain& root, Ref<VField> view);

    const Ref<VField>& vfield() const { return _vfield; }
    void setVfield(Ref<VField> view);

protected:
    void onDispose() override;

private:
    // What part of an element the finger holds.
    enum class Part { Place, End, End2, Middle };
    struct Grip {
        Ref<FieldElement> element;
        Part part = Part::Place;
    };

    Field& field() const;
    Grip gripAt(Point touch) const;
    void move();
    void pull(Point target);
    void carryBall(const FieldPlayer& player);
    void slideBall(FieldBall& ball);
    void mergeLegs();
    void keepFreeBall();

    Ref<VField> _vfield;
    Ref<TouchListener> _touch;
    Grip _held;
};

}
