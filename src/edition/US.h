#pragma once

#include "edition/Forward.h"

namespace edition {

// The settings that make the game one of American football: its posts, map, traffic, field and pictures.
struct US {
    // Applies the settings. Call this before creating a USCMain, which reads them.
    static void init();
};

}
