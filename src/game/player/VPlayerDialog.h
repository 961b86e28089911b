#pragma once

namespace game {

class VPlayerDialog {
public:
    // Tabs that other screens open it with.
    static inline int TAB_HEALTH = 5;
    static inline int TAB_AUCTION = 6;
};

}
