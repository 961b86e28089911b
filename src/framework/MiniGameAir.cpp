/*
 * Prepares the folders from which an installed game reads its assets, then hands over to the boot
 * through game.init(). The folders are nested: the program's own files are innermost, an optional
 * archive wraps them, and with a remote address the device's storage and a versioned folder come
 * on top. The results go into the game's options and configuration before game.init(), because the
 * boot takes them from there.
 */
#include "framework/MiniGameAir.h"

#include "core/LocalData.h"
#include "core/Program.h"
#include "core/loading/ArchiveFolder.h"
#include "core/loading/VersionedFolder.h"
#include "framework/MiniGame.h"
#include "framework/MiniGameThemeModifier.h"
#include "services/ExternalAPI.h"
#include "services/config/ConfigAPILocal.h"
#include "services/device/DeviceAPI.h"

namespace framework {

constexpr auto ASSETS = "assets/", CONFIG = "config/";
constexpr unsigned ANDROID_FILES_AT_ONCE = 48;

// Deletes the files that another build has downloaded. The new build is stored only after that succeeds, so that a
// failure is repeated at the next start.
static void removeOldAssets(double build)
{
    const auto version = make<LocalData>("storage_version");
    if (version->data()["build"] == Value(build))
        return;
    // For example, a stored build 41 and a running build 42 lead here, and so does a downgrade,
    // since the builds are compared only for equality.
    log<MiniGameAir>().info("init: build version changed, deleting storage");
    try {
        Program::current().files.storage().folder(ASSETS).remove();
        version->data().set("build", build);
        version->saveNow();
    } catch (...) {
        // The failure is logged and not passed on, so the game still boots with whatever is left
        // in the storage.
        log<MiniGameAir>().error("init: deleting storage failed", Failure::caught());
    }
}

// Registers the theme modifiers once; they outlive a reboot.
static void registerModifiers()
{
    auto& modifiers = MiniGameThemeModifier::registered();
    // One entry of any kind in the list, even one that a game has added before, keeps this
    // modifier from being added.
    if (modifiers.empty())
        modifiers.push_back(make<MiniGameThemeModifier>(std::vector<std::string> { "ar", "fa", "he", "ur" }, true));
}

Promise<> MiniGameAir::init(MiniGame& game, const std::string& remoteAssetsUrl, const std::string& restUrl,
    const std::string& archivedAssetsUrl)
{
    if (game.external().device->isAndroid())
        LoaderFile::FILE_QUEUE_LENGTH = ANDROID_FILES_AT_ONCE;
    removeOldAssets(game.build);
    registerModifiers();

    const auto online = make<OnlineFolder>(restUrl, remoteAssetsUrl, ASSETS);
    Ref<AssetFolder> installed = make<ApplicationFolder>(ASSETS, online);
    if (!archivedAssetsUrl.empty())
        installed = make<ArchiveFileFolder>(archivedAssetsUrl, installed);
    game.options.assetsOnlineFolder = online;
    game.options.assetsCustomFolder = installed;
    // With an empty remote address the custom folder stays the one set above, so neither the
    // storage nor the versions file is involved.
    if (!remoteAssetsUrl.empty())
        game.options.assetsCustomFolder = make<VersionedFolder>(
            ASSETS, make<StorageFolder>(ASSETS, installed), online, "config/versions_light.json");
    return game.init();
}

Promise<> MiniGameAir::initAllLocal(MiniGame& game)
{
    game.external().config
        = make<ConfigAPILocal>(make<ApplicationFolder>(CONFIG), Value { { "config", { { "config.json", 0 } } } });
    game.options.assetsCustomFolder = make<ApplicationFolder>(ASSETS);
    // Set before the boot, these two take precedence over addresses in the loaded configuration,
    // which could otherwise lead to a host.
    game.config.set("configUrl", CONFIG);
    game.config.set("staticUrl", ASSETS);
    return game.init();
}

}
