#pragma once

namespace game {

class VStrategyAdvanced {
public:
    static inline int SETTINGS_INDEX = 1; // the place of the game plan's settings in the list
};

}
