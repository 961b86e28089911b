#pragma once

#include "runtime/gpu/Texture.h"
#include "ui/Forward.h"

namespace ui {

// A texture cut into two ends and a middle part.
class Scale3Textures final {
public:
    enum class Direction { Horizontal, Vertical };

    // Region sizes refer to the texture before it was trimmed. The second must be above 0; the third region gets the
    // rest.
    Scale3Textures(Ref<Texture> texture, double firstRegionSize, double secondRegionSize,
        Direction direction = Direction::Horizontal);

    const Ref<Texture>& texture() const { return _texture; }
    double firstRegionSize() const { return _firstRegionSize; }
    double secondRegionSize() const { return _secondRegionSize; }
    double thirdRegionSize() const;
    Direction direction() const { return _direction; }
    bool horizontal() const { return _direction == Direction::Horizontal; }

    const Ref<Texture>& first() const { return _first; }
    const Ref<Texture>& second() const { return _second; }
    const Ref<Texture>& third() const { return _third; }
    // Height of the first part; for a vertical cut, that isn't the height of the whole texture.
    double height() const { return _first->height(); }

private:
    Ref<Texture> cut(double from, double length) const;

    Ref<Texture> _texture;
    double _firstRegionSize;
    double _secondRegionSize;
    Direction _direction;
    Ref<Texture> _first;
    Ref<Texture> _second;
    Ref<Texture> _third;
};

}
