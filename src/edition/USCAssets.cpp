/*
 * Loads an extra atlas along with the game's background, as one promise.
 */
#include "edition/USCAssets.h"

#include "core/Promises.h"

namespace edition {

Promise<> USCAssets::loadBackground()
{
    return all(CAssets::loadBackground(), loadAtlas("buildings_background_extra"));
}

}
