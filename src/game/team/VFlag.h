#pragma once

namespace game {

class VFlag {
public:
    static inline bool NO_FLAGS = false; // then they take no width, and nobody chooses a country
};

}
