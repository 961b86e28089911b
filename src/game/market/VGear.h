#pragma once

#include "game/Forward.h"
#include "ui/Image.h"
#include "ui/Layout.h"

namespace game {

// A piece of gear, with a star for each of its levels.
class VGear : public Container {
public:
    const Ref<Gear>& gear() const { return _gear; }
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
