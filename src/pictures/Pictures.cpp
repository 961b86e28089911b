/*
 * Embeds picture files in the program and hands them out as views of static arrays, which stay
 * valid as long as it runs.
 */
#include "pictures/Pictures.h"

namespace pictures {

// clang embeds signed bytes, which a char can't hold on ARM.
static constexpr signed char splashFile[] = {
#embed "splash.jpg"
};
static constexpr signed char brandFile[] = {
#embed "brand.png"
};
static constexpr signed char loadingFile[] = {
#embed "loading.png"
};
static constexpr signed char loadingBarFile[] = {
#embed "loading_bar.png"
};
static constexpr signed char loadingBackgroundFile[] = {
#embed "loading_background.png"
};

// N comes from the array, so the size is that of the file. The cast leaves the bits alone: a
// signed -1 reads as 255.
template <std::size_t N> static File bytes(const signed char (&file)[N])
{
    return { reinterpret_cast<const std::uint8_t*>(file), N };
}

File splash() { return bytes(splashFile); }
File brand() { return bytes(brandFile); }
File loading() { return bytes(loadingFile); }
File loadingBar() { return bytes(loadingBarFile); }
File loadingBackground() { return bytes(loadingBackgroundFile); }

}
