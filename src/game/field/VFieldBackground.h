#pragma once

#include "game/Forward.h"
#include "ui/Container.h"

namespace game {

// The pitch and its surroundings, made of a picture of the left half. The size set by resize() is that of the field of
// play.
class VFieldBackground : public Container {
public:
    // Sizes of the whole picture and of the field of play, in points of the picture.
    double textureW() const;
    double textureH() const;
    double fieldW() const;
    double fieldH() const;

    void resize(double width, double height) override;

protected:
    void construct() override;

private:
    Image* _left = nullptr;
    Image* _right = nullptr;
};

}
