#pragma once

#include "game/Forward.h"
#include "ui/Container.h"
#include "ui/Image.h"

namespace game {

// Pictures fly over the screen, as money does to its counter.
class VFlyAnimationOverlay : public Container {
public:
    // From the middle of one object to that of the other; null for either flies nothing.
    void playAnimationFly(const Ref<Texture>& texture, const Ref<DisplayObject>& from, const Ref<DisplayObject>& to,
        unsigned quantity = 3);

protected:
    void construct() override;

private:
    Ref<Image> takeParticle(const Ref<Texture>& texture);

    std::vector<Ref<Image>> _particles; // that have landed
};

}
