#pragma once

#include "edition/Forward.h"

namespace edition {

// Sets up the game for American football: posts, map, traffic and field.
struct US {
    // Call this before creating a root, which reads these settings.
    static void init();
};

}
