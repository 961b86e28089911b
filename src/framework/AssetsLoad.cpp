/*
 * Turns names into paths and loads assets through getCacheOrLoad(), under keys made of a kind and
 * a path, such as "texture:SD/cards". Composed assets build on one another: an atlas or a font
 * asks for its texture, and the texture for its picture file. linkCache() ties such parts
 * together, so that unloading the outer asset removes the inner one. Broken content is reported as
 * LOAD_FILE_INVALID_DATA, on which createOrRepairFiles() downloads the files again and repeats the
 * creation.
 */
#include "framework/AssetsLoad.h"

#include "core/Err.h"
#include "core/Promises.h"
#include "runtime/DataError.h"
#include "runtime/text/Fonts.h"

namespace framework {

// The cache holds plain Objects, so the class is checked here. A null value or one of another
// class rejects the promise instead of reaching the caller as null.
template <class T> static Promise<Ref<T>> as(const Promise<Ref<Object>>& loaded)
{
    return loaded.then([](const Ref<Object>& value) {
        if (auto* const wanted = dynamic_cast<T*>(value.get()))
            return Ref<T>(wanted);
        throw Err(Err::LOAD_FILE_INVALID_DATA);
    });
}

Promise<Ref<Object>> AssetsLoad::load(std::string url, std::string ext)
{
    // The key is the bare path, without a kind in front. uncache() and linkCache() must be given
    // this same path to reach the file.
    return getCacheOrLoad(url, [&] { return folder->load(url, ext); });
}

Promise<Ref<Object>> AssetsLoad::loadTextureBase(const std::string& path, const AssetsTextureOptions& options)
{
    return getCacheOrLoad("texture:" + path, [&] {
        // The creation may run a second time, after a download, when the caller's references may
        // have ended. The inner lambda therefore holds copies of the path and the options.
        return createOrRepairFiles(
            [=, this] { return createTexture(path, options); }, { path + "." + options.extension });
    });
}

Promise<Ref<Object>> AssetsLoad::createOrRepairFiles(Load create, std::vector<std::string> files)
{
    try {
        co_return co_await create();
    } catch (const Failure& failure) {
        // A coroutine can't await inside a catch block, so the handler just decides whether a
        // repair makes sense, and the downloads follow below. Other errors go on to the caller.
        if (!folderOnline || failure.code() != Err::LOAD_FILE_INVALID_DATA)
            throw;
    }
    for (const auto& file : files) {
        // The damaged content may still be cached, and the second create() would get it again. The
        // result of the download isn't used here: create() asks `folder` for the file once more.
        uncache(file);
        co_await folderOnline->load(file);
    }
    co_return co_await create();
}

// The file stays cached as long as the texture, which uses its pixels.
Promise<Ref<Object>> AssetsLoad::createTexture(std::string path, AssetsTextureOptions options)
{
    const auto file = path + "." + options.extension;
    const auto content = co_await load(file);
    auto* const bitmap = dynamic_cast<Bitmap*>(content.get());
    if (!bitmap) {
        log<AssetsLoad>().error("uploadTexture: failed, invalid data", file);
        throw Err(Err::LOAD_FILE_INVALID_DATA, file);
    }
    linkCache("texture:" + path, file);
    // This key has no extension: for the texture "a" in HD it is "bitmap:HD/a", which
    // getImage("a") finds. loadImage("a.png") uses "bitmap:HD/a.png" and so has its own entry. An
    // image already cached under the key stays.
    if (const auto image = "bitmap:" + path; options.cacheTextureBitmapDatas && !cacheContains(image)) {
        cache(image, bitmap);
        linkCache("texture:" + path, image);
    }
    uploadTexture(bitmap);
    // The scale follows the folder in the path, not the chosen definition. With HD chosen and
    // options.scale 1, "HD/cards" gets 2, but a picture taken from SD gets 1.
    co_return make<Texture>(Ref<Bitmap>(bitmap), scaleOf(path) * options.scale);
}

Promise<Ref<Texture>> AssetsLoad::loadTexture(std::string name, AssetsTextureOptions options)
{
    return as<Texture>(loadTextureBase(_a(name), options));
}

void AssetsLoad::unloadTexture(const std::string& name, bool inAssetsFolder)
{
    uncache("texture:" + (inAssetsFolder ? _a(name) : name));
}

Ref<Texture> AssetsLoad::getAtlasTexture(const std::string& atlas, const std::string& type) const
{
    const auto found = getAtlas(atlas);
    if (!found)
        return nullptr;
    const auto texture = found->texture(type);
    // The exact name wins over the one with ".png" added.
    return texture ? texture : found->texture(type + ".png");
}

Promise<Ref<Atlas>> AssetsLoad::loadAtlas(std::string name, AssetsTextureOptions options)
{
    const auto path = _a(name);
    return as<Atlas>(getCacheOrLoad("atlas:" + path, [&] {
        return createOrRepairFiles(
            [=, this] { return createAtlas(path, options); }, { path + "." + options.extension, path + ".xml" });
    }));
}

Promise<Ref<Object>> AssetsLoad::createAtlas(std::string path, AssetsTextureOptions options)
{
    const auto file = path + ".xml";
    // Linked before the texture's load starts, so that unloading the atlas meanwhile also ends
    // that load.
    linkCache("atlas:" + path, "texture:" + path);
    const auto [texture, list] = co_await all(as<Texture>(loadTextureBase(path, options)), load(file, "txt"));
    uncache(file);
    try {
        co_return make<Atlas>(texture, std::string(unboxed(list).text()));
    } catch (const DataError& broken) {
        // Without this, the repeated createAtlas() would get the same texture from the cache.
        uncache("texture:" + path); // the picture may be the wrong one
        throw Err(Err::LOAD_FILE_INVALID_DATA, file + ": " + broken.what());
    }
}

Promise<Ref<Bitmap>> AssetsLoad::loadImage(std::string name, std::string extension)
{
    const auto path = _a(name);
    // Goes to `folder` directly instead of through load(), so the bitmap isn't cached under its
    // bare path as well. A failure here isn't repaired from folderOnline.
    return as<Bitmap>(getCacheOrLoad("bitmap:" + path, [&] { return folder->load(path, extension); }));
}

Promise<> AssetsLoad::loadFont(std::string fontName, AssetsTextureOptions options)
{
    return getCacheOrLoad("font:" + _f(fontName), [&] {
        // Lists the description alone, because loadTextureBase() repairs the picture itself.
        return createOrRepairFiles([=, this] { return createFont(fontName, options); }, { _f(fontName) + ".xml" });
    });
}

Promise<Ref<Object>> AssetsLoad::createFont(std::string fontName, AssetsTextureOptions options)
{
    const auto path = _f(fontName);
    linkCache("font:" + path, "texture:" + path);
    const auto [texture, xml] = co_await all(as<Texture>(loadTextureBase(path, options)), loadFontXML(fontName));
    // Must come before uncache(), which disposes the description that registerFont() reads.
    registerFont(texture, xml, fontName);
    uncache(path + ".xml");
    // The cache needs some Object as the entry's value. The font itself was handed to Fonts.
    co_return boxed(fontName);
}

Promise<Ref<Xml>> AssetsLoad::loadFontXML(std::string fontName) { return as<Xml>(load(_f(fontName + ".xml"))); }

// The font's description is in points, so it fits the texture of any definition.
void AssetsLoad::registerFont(const Ref<Texture>& texture, const Ref<Xml>& xml, const std::string& name)
{
    log<AssetsLoad>().debug("registerFont:", name);
    try {
        Fonts::shared().add(name, make<BitmapFont>(xml->toText(), texture, Smoothing::Trilinear));
    } catch (const DataError& broken) {
        throw Err(Err::LOAD_FILE_INVALID_DATA, name + ": " + broken.what());
    }
}

Ref<Sound> AssetsLoad::getSound(const std::string& name) const { return getCache<Sound>(_s(name)); }

Promise<Ref<Sound>> AssetsLoad::loadSound(std::string name)
{
    const auto key = _s(name);
    return as<Sound>(getCacheOrLoad(key, [&] { return folder->load(key + ".mp3"); }));
}

Promise<> AssetsLoad::loadSounds(const std::vector<std::string>& names)
{
    std::vector<Promise<Ref<Sound>>> loads;
    // A name that occurs twice shares one load, since both calls use the same key.
    for (const auto& name : names)
        loads.push_back(loadSound(name));
    return all(std::move(loads));
}

Promise<> AssetsLoad::purge()
{
    if (folder)
        folder->dispose();
    return AssetsCache::purge();
}

}
