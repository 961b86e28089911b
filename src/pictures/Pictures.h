#pragma once

#include <cstdint>
#include <span>

// Pictures that show before any asset is loaded, so that the program carries them: each a whole png file.
namespace pictures {

using Png = std::span<const std::uint8_t>;

Png splash();
Png logo();
Png brand();
Png loading();
Png loadingBar();
Png loadingBackground();

}
