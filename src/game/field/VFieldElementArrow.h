#pragma once

#include "game/field/VFieldElement.h"
#include "ui/ScaleGridTexture.h"

namespace game {

// Also draws the way that somebody or the ball takes in a play.
class VFieldElementArrow : public VFieldElement {
public:
    void setup(Ref<Field> field, Ref<FieldElement> element) override;
    void enterFrame(double elapsed) override;

protected:
    void construct() override;

private:
    void point(Image& arrow, Point from, Point to, double beyond, double minLength);

    ScaleGridTexture _texture;
    ScaleGridTexture _segment; // of a first leg that a second one follows
    Image* _arrow = nullptr;
    Image* _arrow2 = nullptr;
};

}
