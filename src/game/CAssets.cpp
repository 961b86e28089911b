/*
 * Loads the game's pictures, fonts and sounds in two stages and answers lookups of atlas pictures.
 * The first stage, loadRequired(), runs fonts and general content side by side. The second,
 * loadConnected(), needs the controllers of CMain, since it asks the server for the club and its
 * buildings before it can choose atlases. Fonts pass through _fonts: the adjusted lists are stored
 * there first and registered once their atlases are present. After purge(), a flag turns all
 * lookups of atlas pictures into the empty picture.
 */
#include "game/CAssets.h"

#include "core/Err.h"
#include "core/Log.h"
#include "core/Promises.h"
#include "game/C.h"
#include "game/CMain.h"
#include "game/CSound.h"
#include "game/building/CBuilding.h"
#include "game/team/CTeam.h"
#include "runtime/display/Window.h"
#include "services/ExternalAPI.h"
#include "services/device/DeviceAPI.h"
#include "ui/BitmapFontUtils.h"

#include <array>
#include <set>

namespace game {

// Corrections in pixels: letters must stand closer together than the font files say.
static const std::map<std::string, BitmapFontUtils::Adjustment> FONTS {
    { "font_black", { .xadvance = -2, .yoffset = -2 } },
    { "font_white", { .xadvance = -1, .yoffset = -2 } },
    { "font_black_small", { .xadvance = -2, .yoffset = -1 } },
    { "font_white_small", { .xadvance = -1, .yoffset = -1 } },
    { "font_map", {} },
    { "font_map_small", {} },
};

// The atlases that have the letters of the fonts.
constexpr std::array FONT_ATLASES { "main", "field" };

// Loading, unloading and uploading all go through these two names, so the halves stay in step.
constexpr std::array WORLD_MAP { "worldmap_background_left", "worldmap_background_right" };

// The cast is unchecked, so these assets must belong to a CMain.
CMain& CAssets::cmain() const { return static_cast<CMain&>(game); }

Promise<> CAssets::loadRequired()
{
    log<CAssets>().info("loadStart");
    co_await all(loadFonts(), loadContent());
}

Promise<> CAssets::loadFonts()
{
    // These are the files that createFonts() reads: "main" gives "main.xml", for example. A new
    // atlas or font list read there must be named here too, or it is left out of the repair.
    std::vector<std::string> files;
    for (const auto* atlas : FONT_ATLASES)
        files.push_back(_a(atlas) + ".xml");
    for (const auto& [name, adjustment] : FONTS)
        files.push_back(_f(name) + ".xml");
    return createOrRepairFiles([this] { return createFonts(); }, files);
}

Promise<Ref<Object>> CAssets::createFonts()
{
    std::vector<Promise<>> loads;
    for (const auto* atlas : FONT_ATLASES) {
        // An atlas that is loaded already had a damaged list, which has been replaced.
        if (getAtlas(atlas))
            unloadAtlas(atlas);
        loads.push_back(loadAtlas(atlas));
    }
    for (const auto& [name, adjustment] : FONTS)
        loads.push_back(loadFontXML(name).then(life(), [this, name, adjustment](const Ref<Xml>& xml) {
            _fonts[name] = BitmapFontUtils::adjustXML(*xml, adjustment);
        }));
    // Registering needs both the letters' atlas and the adjusted list, so nothing is registered
    // until all loads are done.
    co_await all(std::move(loads));
    log<CAssets>().info("registerFonts");
    for (const auto& [name, xml] : _fonts)
        registerFont("main", name, name);
    // Texts on the field use letters from the field's atlas, so that both are drawn in one batch.
    registerFont("field", "font_white_small", "font_white_small_field");
    co_return emptyTexture = getRequired("main", "empty");
}

Ref<Texture> CAssets::getRequired(const std::string& atlas, const std::string& type) const
{
    // This calls the override below, so after purge() the result is emptyTexture, and an error if
    // that is still null.
    if (const auto texture = getAtlasTexture(atlas, type))
        return texture;
    throw Err(Err::LOAD_FILE_INVALID_DATA, atlas + ": " + type);
}

void CAssets::registerFont(const std::string& atlas, const std::string& font, const std::string& name)
{
    // The font must already be in _fonts, as the index operator would add an empty entry for an
    // unknown name.
    MiniGameAssets::registerFont(getRequired(atlas, font), _fonts[font], name);
}

Promise<> CAssets::loadContent()
{
    // A set, because several buildings may share one atlas, which is then loaded once.
    std::set<std::string> atlases { "background", "misc", "misc2", "fireworks" };
    for (const auto* type : { "stadium", "strategy", "training", "shop", "snack" })
        atlases.insert(C::buildingAtlas(type));
    std::vector<Promise<>> loads { loadSounds2(), loadBackground() };
    for (const auto& atlas : atlases)
        loads.push_back(loadAtlas(atlas));
    return all(std::move(loads));
}

Promise<> CAssets::loadConnected()
{
    log<CAssets>().info("loadConnected");
    // The world map is started only after these two and is not awaited, so the game can begin
    // before it arrives.
    co_await all(cmain().cteam->getMyTeam(), loadBuildings());
    loadWorldMap().silent();
}

Promise<> CAssets::loadBuildings()
{
    auto& grounds = *cmain().cbuilding;
    // The skin is read after this wait, because it selects the stadium's atlas.
    co_await grounds.getBuildings();
    std::set<std::string> atlases { C::buildingAtlas("stadium", int(grounds.stadiumSkin())) };
    for (const auto& [name, type] : grounds.buildingTypes)
        if (type->number)
            atlases.insert(C::buildingAtlas(name));
    std::vector<Promise<>> loads;
    for (const auto& atlas : atlases)
        if (!atlas.empty())
            loads.push_back(loadAtlas(atlas));
    co_await all(std::move(loads));
}

// The game goes on without sounds that failed to load.
Promise<> CAssets::loadSounds2()
{
    if (!game.config["sound"])
        return resolvedWith();
    CSound::ENABLED = true;
    return loadSounds(CSound::files()).otherwise([](const Failure& failure) {
        // A cancelled load stays a failure for those who wait for it; other failures end here as a
        // warning.
        if (failure.isCancelled())
            throw failure;
        log<CAssets>().warn("loadSounds: failed", failure);
    });
}

Promise<> CAssets::loadBackground()
{
    return all(loadTexture("buildings_background_left"), loadTexture("buildings_background_right"));
}

Promise<> CAssets::loadWorldMap() { return all(loadTexture(WORLD_MAP[0]), loadTexture(WORLD_MAP[1])); }

void CAssets::unloadWorldMap()
{
    // Only the window's copy goes. The texture stays with the assets, where uploadWorldMap() finds
    // it again. A half that hasn't loaded yet is skipped.
    auto* const window = game.external().device->system().stage().window();
    for (const auto* half : WORLD_MAP)
        if (const auto picture = getTexture(half); picture && window)
            window->unload(picture->bitmap());
}

void CAssets::uploadWorldMap()
{
    for (const auto* half : WORLD_MAP)
        if (const auto picture = getTexture(half))
            uploadTexture(picture->bitmap());
}

bool CAssets::isUploading() const
{
    const auto* const window = game.external().device->system().stage().window();
    return window && window->isPreparing();
}

Ref<Texture> CAssets::getAtlasTexture(const std::string& atlas, const std::string& type) const
{
    return _purged ? emptyTexture : MiniGameAssets::getAtlasTexture(atlas, type);
}

Promise<> CAssets::purge()
{
    // Set before the purge starts, so that views drawn meanwhile no longer reach for atlases that
    // are going away. Nothing in this class resets it.
    _purged = true;
    return MiniGameAssets::purge();
}

}
