#pragma once

#include <cstdint>
#include <span>

// Pictures that show before any asset is loaded, built into the program as whole png or jpg files.
namespace pictures {

using File = std::span<const std::uint8_t>;

File splash();
File brand();
File loading();
File loadingBar();
File loadingBackground();

}
