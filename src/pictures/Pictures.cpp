#include "pictures/Pictures.h"

namespace pictures {

static constexpr char splashFile[] = {
#embed "splash.jpg"
};
static constexpr char brandFile[] = {
#embed "brand.png"
};
static constexpr char loadingFile[] = {
#embed "loading.png"
};
static constexpr char loadingBarFile[] = {
#embed "loading_bar.png"
};
static constexpr char loadingBackgroundFile[] = {
#embed "loading_background.png"
};

template <std::size_t N> static File bytes(const char (&file)[N])
{
    return { reinterpret_cast<const std::uint8_t*>(file), N };
}

File splash() { return bytes(splashFile); }
File brand() { return bytes(brandFile); }
File loading() { return bytes(loadingFile); }
File loadingBar() { return bytes(loadingBarFile); }
File loadingBackground() { return bytes(loadingBackgroundFile); }

}
