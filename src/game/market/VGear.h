#pragma once

#include "game/Forward.h"
#include "ui/Image.h"
#include "ui/Layout.h"

namespace game {

// A picture of a piece of gear, with one star for the lowest level and one more for each higher level.
class VGear : public Container {
public:
    const Ref<Gear>& gear() const { return _gear; }
    // `gear` must not be null.
    void setGear(Ref<Gear> gear);

protected:
    void construct() override;

private:
    void layOutStars();

    Ref<Gear> _gear;
    Image* _image = nullptr;
    Container* _stars = nullptr;
};

}
