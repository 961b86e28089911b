#pragma once

#include "runtime/gpu/Texture.h"

#include <map>

namespace runtime {

// Many pictures on one texture, each with a name.
class Atlas : public Object {
public:
    // The list is an XML text with a SubTexture for each. Throws a DataError when it is broken.
    Atlas(Ref<Texture> texture, const std::string& list);

    const Ref<Texture>& texture() const { return _texture; }
    // Null when there is none of this name.
    Ref<Texture> texture(const std::string& name) const;
    // Those whose names begin so, in the order of their names.
    std::vector<Ref<Texture>> textures(std::string_view beginning = {}) const;

protected:
    void onDispose() override { _texture->dispose(); }

private:
    Ref<Texture> _texture;
    std::map<std::string, Ref<Texture>, std::less<>> _textures;
};

}
