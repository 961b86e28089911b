#include "core/FontUtils.h"

#include "core/Forward.h"
#include "runtime/text/Fonts.h"

#include <algorithm>

namespace core {

std::string FontUtils::getFirstSupported(const std::vector<std::string>& fonts)
{
    const auto found = std::ranges::find_if(fonts, hasFont);
    return found != fonts.end() ? *found : fonts.empty() ? "" : fonts.back();
}

bool FontUtils::hasFont(const std::string& name)
{
    const auto& names = Fonts::deviceFonts();
    return std::ranges::find(names, name) != names.end();
}

}
