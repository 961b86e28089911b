#pragma once

#include "game/Forward.h"
#include "runtime/display/FrameClip.h"
#include "ui/Container.h"

namespace game {

// Moves over a building as long as something happens in it: fireworks, a bidder's hand, a heart.
class VBuildingActivity : public Container {
public:
    // The frames of an animation of the edition; none when one is missing.
    static std::vector<Ref<Texture>> frames(
        const std::string& animation, const std::string& atlas, const std::string& name);

    void setup(const Building& building);
    void cleanup() override;
    void advanceTime(double seconds);

private:
    void make(const std::string& type);

    std::string _type;
    Ref<FrameClip> _clip; // kept until another type comes
};

}
