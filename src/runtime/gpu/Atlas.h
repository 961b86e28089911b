#pragma once

#include "runtime/gpu/Texture.h"

#include <map>

namespace runtime {

// Many pictures on one texture, each with a name.
class Atlas : public Object {
public:
    // The list is an XML text with a SubTexture for each picture. Throws a DataError if it is broken.
    Atlas(Ref<Texture> texture, const std::string& list);

    const Ref<Texture>& texture() const { return _texture; }
    // Returns null if there is no picture of this name.
    Ref<Texture> texture(const std::string& name) const;
    // Returns the pictures whose names have this beginning, in the order of their names.
    std::vector<Ref<Texture>> textures(std::string_view beginning = {}) const;

protected:
    void onDispose() override { _texture->dispose(); }

private:
    Ref<Texture> _texture;
    std::map<std::string, Ref<Texture>, std::less<>> _textures;
};

}
