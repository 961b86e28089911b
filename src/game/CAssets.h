#pragma once

#include "framework/MiniGameAssets.h"
#include "game/Forward.h"

namespace game {

class CAssets : public MiniGameAssets {
public:
    using MiniGameAssets::MiniGameAssets;

    // Shown where a picture is still missing, and for all once the game ends. Null before the first atlas is there.
    Ref<Texture> emptyTexture;

    Promise<> loadRequired() override;
    // What stands on the manager's map, once it is known.
    Promise<> loadConnected() override;
    // The map of the challenges.
    Promise<> loadWorldMap();
    // The largest pictures that only pages show. While the town is alone on screen they take no memory.
    void restPages();
    void wakePages();
    Ref<Texture> getAtlasTexture(const std::string& atlas, const std::string& type) const override;
    Promise<> purge() override;

protected:
    // That of the stadium map.
    virtual Promise<> loadBackground();

private:
    CMain& cmain() const;
    template <class Action> void forPages(Action action) const;
    Promise<> loadFonts();
    Promise<> loadContent();
    Promise<> loadBuildings();
    Promise<> loadSounds2();
    void registerFont(const std::string& atlas, const std::string& font, const std::string& name);

    std::map<std::string, Ref<Xml>> _fonts;
    bool _purged = false;
};

}
