#pragma once

#include "game/CController.h"
#include "game/field/FieldElement.h"
#include "ui/TouchListener.h"

namespace game {

// Edits the play on the field of a view by touch: moves players, their ways, and the ball.
class CStrategyEditor : public CController {
public:
    CStrategyEditor(CMain& root, Ref<VField> view);

    const Ref<VField>& vfield() const { return _vfield; }
    void setVfield(Ref<VField> view); // moves the editing to another view

protected:
    void onDispose() override;

private:
    // The part of an element that the finger holds: its place, the end of the first or second leg of its way, or the
    // middle of a single leg, which bends there.
    enum class Part { Place, End, End2, Middle };
    struct Grip {
        Ref<FieldElement> element;
        Part part = Part::Place;
    };

    Field& field() const;
    Grip findGrip(Point touch) const;
    void move();
    void moveHeldPart(Point target);
    void moveCarriedBall(const FieldPlayer& player);
    // Keeps a dragged ball on the way of its carrier until it is pulled off, and gives a free ball to a player nearby.
    void slideBall(FieldBall& ball);
    // Joins the two legs of a way when one of them is very short.
    void mergeLegs();
    // Called after each touch. In MODE_STRATEGY, adds a ball in the middle of the field when there is none, or when the
    // touch held a ball and players now carry all of them.
    void ensureFreeBall();

    Ref<VField> _vfield;
    Ref<TouchListener> _touch;
    Grip _held;
};

}
