#pragma once

#include "game/Forward.h"
#include "ui/Container.h"

namespace game {

// The pitch with all that lies around it, from a picture of its left half. Its size is that of the field of play.
class VFieldBackground : public Container {
public:
    // In points of the picture.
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
