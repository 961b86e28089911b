/*
 * Looks fonts up among the device's fonts, while a request for a font package is only logged and
 * ends in a failed promise.
 */
#include "spare/FontUtils.h"

#include "core/Log.h"
#include "core/loading/LoaderBaseURLLoader.h"
#include "runtime/text/Fonts.h"

#include <algorithm>

namespace spare {

std::string FontUtils::getFirstSupported(const std::vector<std::string>& fonts)
{
    const auto found = std::ranges::find_if(fonts, hasFont);
    // An empty list gives an empty text. The last name is returned although hasFont() has just
    // refused it.
    return found != fonts.end() ? *found : fonts.empty() ? "" : fonts.back();
}

bool FontUtils::hasFont(const std::string& name) { return Fonts::deviceFonts().contains(name); }

Promise<> FontUtils::loadFontOnSWF(
    const std::string& path, const std::string& className, const std::vector<std::string>& fontClassNames)
{
    log<FontUtils>().info("loadFontOnSWF:", path, className, fontClassNames);
    return make<LoaderSWF>(path)->load();
}

}
