/*
 * Chooses the resolution and the folder of the game's assets, and loads texts and profile pictures
 * through the loading and caching of the base class. The boot must call init() first, since
 * setVersions() passes the versions to the folder that init() has set. Language files are tried in
 * two formats, and both take the same checked path through loadTexts().
 */
#include "framework/MiniGameAssets.h"

#include "core/Err.h"
#include "core/loading/LoaderFolder.h"
#include "framework/MiniGame.h"
#include "framework/MiniGameDisplay.h"
#include "runtime/display/Window.h"
#include "services/ExternalAPI.h"
#include "services/device/DeviceAPI.h"
#include "services/facebook/FacebookAPI.h"

namespace framework {

// From this many pixels per point on, SD pictures look blurred.
constexpr double BLURRED = 1.25;
// The longest side of an HD atlas.
constexpr int LONGEST_SIDE = 4096;

void MiniGameAssets::init()
{
    const auto& wanted = game.testing->assetsDefinition;
    // A definition set for testing wins over the recommended one.
    setDefinition(wanted.empty() ? getRecommendedDefinition() : wanted);
    folder = game.options.assetsCustomFolder;
    // Without a custom folder the files come from "staticUrl", so the configuration must contain
    // it by now.
    if (!folder)
        folder = make<LoaderFolder>(std::string(game.config["staticUrl"].text()));
    folderOnline = game.options.assetsOnlineFolder;
}

std::string MiniGameAssets::getRecommendedDefinition() const
{
    const auto& system = game.external().device->system();
    // A GPU limited to 2048 pixels a side, for instance, can't hold an HD atlas of 4096, whatever
    // the screen needs.
    if (!system.stage().window() || Gpu::longestSide() < LONGEST_SIDE)
        return "SD";
    const auto screen = system.screen();
    // With a window at scale 1.0 on a screen that would give 1.5, the result is 1.5 and therefore
    // HD, although SD would do for the present window.
    const double scale = std::max(game.display->scale(), game.display->scaleFor(screen.width, screen.height));
    return scale < BLURRED ? "SD" : "HD";
}

void MiniGameAssets::uploadTexture(const Ref<Bitmap>& bitmap)
{
    if (auto* const window = game.external().device->system().stage().window())
        window->prepare(bitmap);
}

void MiniGameAssets::setVersions(const Value& versions)
{
    log<MiniGameAssets>().debug("setVersions:", versions);
    if (!versions)
        return;
    // The folder and the base class both need the versions, with the same prefix, so that they
    // agree on which files exist.
    folder->setVersions(versions, "assets/");
    setFiles(versions, "assets/");
}

Promise<Value> MiniGameAssets::loadLanguage(std::string language)
{
    const auto file = "lang/" + language;
    try {
        // The co_await must stay inside the try block. If the promise were returned instead, its
        // failure would bypass the JSON fallback.
        co_return co_await loadTexts(file + ".amf");
    } catch (const Failure& failure) {
        // A cancelled load is not a missing file, so it must not start a second one.
        if (failure.isCancelled())
            throw;
        log<MiniGameAssets>().error("loadLanguage:", file + ".amf", "not found, using json");
    }
    co_return co_await loadTexts(file + ".json");
}

Promise<Value> MiniGameAssets::loadTexts(const std::string& file)
{
    // The check is part of the read, so a file that loads but holds no record counts as a failed
    // read for createOrRepairFiles(). The lambda copies the file's name because loading goes on
    // after this method has returned.
    const auto read = [=, this] {
        return load(file).then([file](const Ref<Object>& texts) {
            if (!unboxed(texts).isRecord())
                throw Err(Err::LOAD_FILE_INVALID_DATA, file);
            return texts;
        });
    };
    return createOrRepairFiles(read, { file }).then(unboxed);
}

Promise<Ref<Texture>> MiniGameAssets::loadFacebookPicture(std::string fbId, std::string url, unsigned size)
{
    // Size 50 of the id 123 has the key "fb:123:50". Another size gets its own entry, even though
    // the picture is the same. The lambda refers to this call's parameters, so it must not be kept
    // beyond the call.
    const auto loaded = getCacheOrLoad("fb:" + fbId + ":" + std::to_string(size), [&] {
        const auto picture = game.external().facebook->loadPicture(fbId, url);
        return picture.then([](const Ref<Bitmap>& bitmap) -> Ref<Object> { return make<Texture>(bitmap); });
    });
    return loaded.then([](const Ref<Object>& texture) { return Ref<Texture>(dynamic_cast<Texture&>(*texture)); });
}

}
