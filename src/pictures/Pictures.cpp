#include "pictures/Pictures.h"

namespace pictures {

static constexpr char splashFile[] = {
#embed "splash.png"
};
static constexpr char logoFile[] = {
#embed "logo.png"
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

template <std::size_t N> static Png bytes(const char (&file)[N])
{
    return { reinterpret_cast<const std::uint8_t*>(file), N };
}

Png splash() { return bytes(splashFile); }
Png logo() { return bytes(logoFile); }
Png brand() { return bytes(brandFile); }
Png loading() { return bytes(loadingFile); }
Png loadingBar() { return bytes(loadingBarFile); }
Png loadingBackground() { return bytes(loadingBackgroundFile); }

}
