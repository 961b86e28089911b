#pragma once

#include <cstdint>
#include <span>

// Pictures that show before any asset is loaded, so that the program carries them: each a whole file, png or jpg.
namespace pictures {

using File = std::span<const std::uint8_t>;

File splash();
File logo();
File brand();
File loading();
File loadingBar();
File loadingBackground();

}
