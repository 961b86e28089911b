#pragma once

#include "framework/MiniGameAssets.h"
#include "game/Forward.h"

namespace game {

class CAssets : public MiniGameAssets {
public:
    using MiniGameAssets::MiniGameAssets;

    // For views to show where getAtlasTexture() has no picture and returns null. After purge(), it returns this for
    // all. Null until the fonts are loaded.
    Ref<Texture> emptyTexture;

    Promise<> loadRequired() override;
    // Loads the manager's club and the pictures of its buildings.
    Promise<> loadConnected() override;
    // Loads the background of the challenge map.
    Promise<> loadWorldMap();
    // Removes that background from the graphics memory, or brings it back, which takes several frames.
    void unloadWorldMap();
    void uploadWorldMap();
    bool isUploading() const; // whether pictures are still on their way to the graphics memory
    Ref<Texture> getAtlasTexture(const std::string& atlas, const std::string& type) const override;
    Promise<> purge() override;

protected:
    // Loads the background of the stadium map.
    virtual Promise<> loadBackground();

private:
    CMain& cmain() const;
    Promise<> loadFonts();
    Promise<Ref<Object>> createFonts(); // returns emptyTexture
    Promise<> loadContent(); // all that loadRequired() loads except the fonts
    Promise<> loadBuildings();
    Promise<> loadSounds2(); // does nothing if the configuration has no sounds
    // Returns a picture that the game can't do without, or throws if the atlas lacks it.
    Ref<Texture> getRequired(const std::string& atlas, const std::string& type) const;
    // Makes a font available under a name, with its letters taken from this atlas.
    void registerFont(const std::string& atlas, const std::string& font, const std::string& name);

    std::map<std::string, Ref<Xml>> _fonts;
    bool _purged = false;
};

}
