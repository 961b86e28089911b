#pragma once

#include "edition/Forward.h"

namespace edition {

// American football: its posts, its map and its field.
struct US {
    // Before each root is made, which reads what this sets.
    static void init();
};

}
