#pragma once

#include "core/Await.h"
#include "core/loading/AssetFolder.h"
#include "framework/AssetsDefinitions.h"
#include "framework/SoundEffect.h"
#include "runtime/Xml.h"
#include "runtime/gpu/Atlas.h"
#include "runtime/sound/Sound.h"

namespace framework {

struct AssetsTextureOptions {
    std::string extension = "png";
    // Multiplies the scale of the definition.
    double scale = 1;
    // Lets getImage() return the texture's bitmap, which leaves with the texture. unloadImage() would empty both.
    bool cacheTextureBitmapDatas = false;
};

// Loads pictures, atlases, fonts, sounds and other files, each once. The `get` functions return only what is loaded
// already, or null.
class AssetsLoad : public AssetsDefinitions {
public:
    Ref<AssetFolder> folder;
    // Downloads files again that turn out to be damaged. May be null.
    Ref<AssetFolder> folderOnline;

    // For loads without own options: of textures and atlases, and of fonts.
    AssetsTextureOptions textureOptions;
    AssetsTextureOptions textureOptionsFonts;

    // Loads the content of any file. `url` is its path in `folder`. `ext` tells its type if the url doesn't end with
    // it.
    Promise<Ref<Object>> load(std::string url, std::string ext = {});

    Ref<Atlas> getAtlas(const std::string& atlas) const { return getCache<Atlas>("atlas:" + _a(atlas)); }
    // Finds a picture in an atlas by its name, which may omit ".png".
    virtual Ref<Texture> getAtlasTexture(const std::string& atlas, const std::string& type) const;
    Promise<Ref<Atlas>> loadAtlas(std::string name) { return loadAtlas(std::move(name), textureOptions); }
    Promise<Ref<Atlas>> loadAtlas(std::string name, AssetsTextureOptions options);
    void unloadAtlas(const std::string& name) { uncache("atlas:" + _a(name)); }

    Ref<Texture> getTexture(const std::string& name) const { return getCache<Texture>("texture:" + _a(name)); }
    Promise<Ref<Texture>> loadTexture(std::string name) { return loadTexture(std::move(name), textureOptions); }
    Promise<Ref<Texture>> loadTexture(std::string name, AssetsTextureOptions options);
    // Without inAssetsFolder, `name` is the path with the folder of the definition, but without the file's extension.
    void unloadTexture(const std::string& name, bool inAssetsFolder = true);

    Ref<Bitmap> getImage(const std::string& name) const { return getCache<Bitmap>("bitmap:" + _a(name)); }
    // `name` includes the file's extension. `extension` is needed only if that doesn't tell the type.
    Promise<Ref<Bitmap>> loadImage(std::string name, std::string extension = {});
    void unloadImage(const std::string& name) { uncache("bitmap:" + _a(name)); }

    // Loads a font and registers it under its name for texts.
    Promise<> loadFont(std::string fontName) { return loadFont(std::move(fontName), textureOptionsFonts); }
    Promise<> loadFont(std::string fontName, AssetsTextureOptions options);
    Promise<Ref<Xml>> loadFontXML(std::string fontName);
    void registerFont(const Ref<Texture>& texture, const Ref<Xml>& xml, const std::string& name);

    Ref<Sound> getSound(const std::string& name) const;
    Promise<Ref<Sound>> loadSound(std::string name);
    Promise<> loadSounds(const std::vector<std::string>& names);
    Promise<> loadSoundEffect(const AnySound& effect) { return loadSounds(getFiles({ effect })); }

    // Also disposes `folder`, so that nothing can be loaded afterwards.
    Promise<> purge() override;

protected:
    // Called for the picture of each loaded texture, atlas or font, to copy it to the graphics card before it is drawn.
    virtual void uploadTexture(const Ref<Bitmap>&) { }
    // Calls `create`. If that fails because a file is damaged, downloads these files again and calls it once more.
    Promise<Ref<Object>> createOrRepairFiles(Load create, std::vector<std::string> files);

private:
    Promise<Ref<Object>> loadTextureBase(const std::string& path, const AssetsTextureOptions& options);
    Promise<Ref<Object>> createTexture(std::string path, AssetsTextureOptions options);
    Promise<Ref<Object>> createAtlas(std::string path, AssetsTextureOptions options);
    Promise<Ref<Object>> createFont(std::string fontName, AssetsTextureOptions options);
};

}
