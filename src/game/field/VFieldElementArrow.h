#pragma once

#include "game/field/VFieldElement.h"
#include "ui/ScaleGridTexture.h"

namespace game {

// The view of a player or a ball that also shows where the player runs or the ball flies in a play, by one or two
// arrows.
class VFieldElementArrow : public VFieldElement {
public:
    void setup(Ref<Field> field, Ref<FieldElement> element) override;
    void enterFrame(double seconds) override;

protected:
    void construct() override;

private:
    // Draws an arrow whose tip reaches `beyond` past `to`. It is drawn at least `minLength` long.
    void point(Image& arrow, Point from, Point to, double beyond, double minLength);

    ScaleGridTexture _texture;
    ScaleGridTexture _segment; // for a first leg that is followed by a second one
    Image* _arrow = nullptr;
    Image* _arrow2 = nullptr;
};

}
