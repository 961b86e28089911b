#pragma once

#include "core/Forward.h"
#include "runtime/display/Picture.h"

namespace core {

// A box with round corners that needs no loaded picture.
class Plate : public Picture {
public:
    // Layers are painted in their order, within the outline of the box.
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

    // The layers of a button: a light upper edge, a face and a darker lower edge, which disappears while the button is
    // down.
    static std::vector<Layer> key(Color face, bool down = false);
    // The layers of an input: a dark upper edge and a light lower one.
    static std::vector<Layer> well(Color face);

private:
    static Ref<Texture> draw(const Style& style);

    Style _style;
};

}
