#pragma once

#include "core/Forward.h"
#include "runtime/display/Picture.h"

namespace core {

// A box with round corners that needs no loaded picture.
class Plate : public Picture {
public:
    // A colour within the outline of the box. Layers are painted in their order. Lengths are in pixels.
    struct Layer {
        Color color;
        double top = 0; // free space above the layer
        double bottom = 0; // free space below the layer
        bool operator==(const Layer&) const = default;
    };
    struct Style {
        double topRadius = 0;
        double bottomRadius = 0;
        std::vector<Layer> layers;
        bool operator==(const Style&) const = default;
    };

    explicit Plate(Style style);

    void setStyle(Style style);

    // A button has a light upper edge and a dark lower one. While it is down, it has only a dark upper edge.
    static std::vector<Layer> buttonLayers(Color face, bool down = false);
    // An input field has a dark upper edge and a light lower one.
    static std::vector<Layer> inputLayers(Color face);

private:
    static Ref<Texture> draw(const Style& style);

    Style _style;
};

}
