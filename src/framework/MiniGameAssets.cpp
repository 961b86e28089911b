#include "framework/MiniGameAssets.h"

#include "core/Err.h"
#include "framework/MiniGame.h"

namespace framework {

void MiniGameAssets::setVersions(const Value& versions)
{
    if (game.options.assetsCustomFolder)
        game.options.assetsCustomFolder->setVersions(versions, "assets/");
}

Promise<Value> MiniGameAssets::loadLanguage(std::string language)
{
    if (!game.options.assetsCustomFolder)
        throw Err(Err::NOT_FOUND, language);
    co_return unboxed(co_await game.options.assetsCustomFolder->load("lang/" + language + ".json"));
}

Promise<> MiniGameAssets::purge()
{
    if (game.options.assetsCustomFolder)
        game.options.assetsCustomFolder->dispose();
    return resolvedWith();
}

}
