#pragma once

#include "framework/MiniGameTheme.h"
#include "game/Forward.h"

#include <cstdint>
#include <span>

namespace game {

class Theme : public MiniGameTheme {
public:
    using MiniGameTheme::MiniGameTheme;

    // Files of pictures that the edition carries.
    using Picture = std::span<const std::uint8_t>;
    static inline Picture SPLASH_BACKGROUND;
    static inline Picture LOADING_BACKGROUND;
    static inline Picture LOADING_BAR;
    static inline Picture LOADING;
    static inline Picture TARVONIC;
};

}
