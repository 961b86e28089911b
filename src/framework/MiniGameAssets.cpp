#include "framework/MiniGameAssets.h"

#include "core/loading/LoaderFolder.h"
#include "framework/MiniGame.h"
#include "services/ExternalAPI.h"
#include "services/facebook/FacebookAPI.h"

namespace framework {

static const auto& log() { return Log::using_<MiniGameAssets>(); }

void MiniGameAssets::init()
{
    const auto& wanted = game.testing->assetsDefinition;
    setDefinition(wanted.empty() ? getRecommendedDefinition() : wanted);
    folder = game.options.assetsCustomFolder;
    if (!folder)
        folder = make<LoaderFolder>(std::string(game.config["staticUrl"].text()));
    folderOnline = game.options.assetsOnlineFolder;
}

void MiniGameAssets::setVersions(const Value& versions)
{
    log().debug("setVersions:", versions);
    folder->setVersions(versions, "assets/");
}

Promise<Value> MiniGameAssets::loadLanguage(std::string language)
{
    const auto file = "lang/" + language;
    try {
        co_return unboxed(co_await load(file + ".amf"));
    } catch (const Failure& failure) {
        if (failure.isCancelled())
            throw;
        log().error("loadLanguage:", file + ".amf", "not found, using json");
    }
    co_return unboxed(co_await load(file + ".json"));
}

Promise<Ref<Texture>> MiniGameAssets::loadFacebookPicture(std::string fbId, std::string url, unsigned size)
{
    const auto loaded = getCacheOrLoad("fb:" + fbId + ":" + std::to_string(size), [&] {
        const auto picture = game.external().facebook->loadPicture(fbId, url);
        return picture.then([](const Ref<Bitmap>& bitmap) -> Ref<Object> { return make<Texture>(bitmap); });
    });
    return loaded.then([](const Ref<Object>& texture) { return Ref<Texture>(dynamic_cast<Texture&>(*texture)); });
}

}
