#pragma once

#include "edition/Forward.h"
#include "game/Theme.h"

#include <unordered_map>

namespace edition {

class USTheme : public Theme {
public:
    using Theme::Theme;

    Indirect<ButtonSettings> buttonSettingPlanTab; // tabs of the game plans during a match

    // Returns a drawing of a play: positions, routes and the pass. Drawings are cached until the play changes.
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
