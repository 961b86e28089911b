#pragma once

#include "game/field/VFieldElementArrow.h"

namespace game {

// The ball, larger and farther from its shadow the higher it flies.
class VFieldBall : public VFieldElementArrow {
public:
    void setup(Ref<Field> field, Ref<FieldElement> element) override;
    void enterFrame(double elapsed) override;

protected:
    void construct() override;

private:
    const FieldBall& ball() const;
    void rise(double z);
    void roll(double z, double dz, double distance);
    void turn(double angle);

    // As it was in the frame before.
    struct Seen {
        Point place;
        double z = -1;
        double dz = 0;
        double size = 1;
    };
    Seen _seen;
    double _spin = 0; // radians
    double _spinSpeed = 0; // for each field unit of its way
    int _frame = 0;
    Image* _shadow = nullptr;
    Image* _ball = nullptr;
    Image* _shine = nullptr;
};

}
