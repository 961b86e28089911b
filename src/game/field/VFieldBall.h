#pragma once

#include "game/field/VFieldElementArrow.h"

namespace game {

// Shows the ball, which gets larger and farther from its shadow the higher it flies.
class VFieldBall : public VFieldElementArrow {
public:
    void setup(Ref<Field> field, Ref<FieldElement> element) override;
    void enterFrame(double seconds) override;

protected:
    void construct() override;

private:
    const FieldBall& ball() const;
    void rise(double z);
    void roll(double z, double dz, double distance);
    void turn(double angle);

    // The state of the ball in the last frame.
    struct Seen {
        Point place;
        double z = -1;
        double dz = 0;
        double size = 1;
    };
    Seen _seen;
    double _spin = 0; // radians
    double _spinSpeed = 0; // radians per field unit
    int _frame = 0;
    Image* _shadow = nullptr;
    Image* _ball = nullptr;
    Image* _shine = nullptr;
};

}
