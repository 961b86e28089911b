#pragma once

#include "edition/Forward.h"
#include "game/Theme.h"

#include <unordered_map>

namespace edition {

class USTheme : public Theme {
public:
    using Theme::Theme;

    Indirect<ButtonSettings> buttonSettingPlanTab; // over the plays to call in a match

    // Its places, their ways and the pass. Drawn once, and again after the play has changed.
    Ref<Texture> playPicture(const Ref<Strategy>& play);

protected:
    void init() override;

private:
    struct Drawn {
        WeakRef<Strategy> play;
        Ref<Texture> texture;
        Handle onPlay;
    };
    std::unordered_map<const Strategy*, Drawn> _plays;
};

}
