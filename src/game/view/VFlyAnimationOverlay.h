#pragma once

#include "game/Forward.h"
#include "ui/Container.h"
#include "ui/Image.h"

namespace game {

// Lets pictures fly over the screen, for example money to its counter.
class VFlyAnimationOverlay : public Container {
public:
    // Lets `quantity` copies of a picture fly from the middle of `from` to the middle of `to`. Does nothing if either
    // is null.
    void playAnimationFly(const Ref<Texture>& texture, const Ref<DisplayObject>& from, const Ref<DisplayObject>& to,
        unsigned quantity = 3);

protected:
    void construct() override;

private:
    Ref<Image> takeParticle(const Ref<Texture>& texture);

    std::vector<Ref<Image>> _particles; // pictures that have landed, to be reused
};

}
