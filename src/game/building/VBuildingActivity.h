#pragma once

#include "game/Forward.h"
#include "runtime/display/FrameClip.h"
#include "ui/Container.h"

namespace game {

// A small picture over a building, which moves while the building is active: fireworks, a bidder's hand, a heart.
class VBuildingActivity : public Container {
public:
    // Returns the textures `name`_0001 and so on, with the numbers that the edition lists for `animation`. Empty if one
    // is missing.
    static std::vector<Ref<Texture>> frames(
        const std::string& animation, const std::string& atlas, const std::string& name);

    void setup(const Building& building);
    void cleanup() override;
    void advanceTime(double seconds);

private:
    void createClip(const std::string& type);

    std::string _type;
    Ref<FrameClip> _clip; // reused while the building's type stays the same
};

}
