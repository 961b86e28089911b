/*
 * Reads the XML list once, in the constructor, and cuts a texture for each named region out of the
 * big one. The lookups then only search the sorted map.
 */
#include "runtime/gpu/Atlas.h"

#include "runtime/DataError.h"

#include <pugixml.hpp>

namespace runtime {

Atlas::Atlas(Ref<Texture> texture, const std::string& list)
    : _texture(std::move(texture))
{
    pugi::xml_document document;
    // Unreadable XML and a missing root both end as an empty node, so one test covers them.
    const auto atlas = document.load_string(list.c_str()) ? document.child("TextureAtlas") : pugi::xml_node();
    if (!atlas)
        throw DataError("Not the list of an atlas.");

    const Rectangle whole { 0, 0, _texture->width(), _texture->height() };
    for (const auto& read : atlas.children("SubTexture")) {
        const std::string name = read.attribute("name").as_string();
        // Converts the list's numbers to the texture's units: at a scale of 2, 100 becomes 50. A
        // missing attribute counts as 0.
        const auto points = [&](const char* key) { return read.attribute(key).as_double() / _texture->scale(); };
        const Rectangle region { points("x"), points("y"), points("width"), points("height") };
        if (!(region.width > 0 && region.height > 0) || whole.cutTo(region) != region)
            throw DataError("The atlas has no room for " + name + ".");
        Rectangle frame { points("frameX"), points("frameY"), points("frameWidth"), points("frameHeight") };
        if (!read.attribute("frameWidth"))
            frame = { 0, 0, region.width, region.height };
        // If a name occurs twice, the later picture wins.
        _textures[name] = make<Texture>(*_texture, region, frame);
    }
}

Ref<Texture> Atlas::texture(const std::string& name) const
{
    const auto found = _textures.find(name);
    return found == _textures.end() ? nullptr : found->second;
}

std::vector<Ref<Texture>> Atlas::textures(std::string_view beginning) const
{
    std::vector<Ref<Texture>> found;
    // Names with the same beginning are neighbours in the map, so the first mismatch ends the
    // search.
    for (auto at = _textures.lower_bound(beginning); at != _textures.end() && at->first.starts_with(beginning); ++at)
        found.push_back(at->second);
    return found;
}

}
