#pragma once

#include "game/Forward.h"
#include "runtime/Fn.h"

#include <string>

namespace game {

// Access to the running game for views and records that have no reference to the root. This is the game that connected
// last; before one has connected, only setGame() may be called.
struct G {
    static CMain& game();
    static ZKMember& member();
    static const Lang& lang();
    static Theme& theme();
    static CAssets& assets();
    static MiniGameDisplay& display();
    // Creates a player of the edition's sport, who has no club.
    static Ref<Player> createPlayer();

    static void setGame(CMain& root); // called by each game when it connects

    // If set, each new theme calls this before it makes its own settings.
    static inline Fn<void(MiniGame& root, const std::string& language)> themeInitFn;
};

}
