#pragma once

#include "game/Forward.h"

namespace game {

// For views and records that have no path to the root. From the connection on, and until the next root connects.
struct G {
    static CMain& game();
    static ZKMember& member();
    static const Lang& lang();
    static Theme& theme();
    static CAssets& assets();
    static MiniGameDisplay& display();
    // Of the edition's sport, without a club.
    static Ref<Player> createPlayer();

    static void setGame(CMain& root);
};

}
