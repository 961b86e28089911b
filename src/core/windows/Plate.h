#pragma once

#include "core/Forward.h"
#include "runtime/display/Picture.h"

namespace core {

// A box with round corners that needs no loaded picture.
class Plate : public Picture {
public:
    // Painted in this order, each within the outline of the box.
    struct Layer {
        Color color;
        double top = 0; // left free above
        double bottom = 0; // and below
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

    // What can be pressed: a light upper edge, a face and a darker lip. Held down it loses its lip.
    static std::vector<Layer> key(Color face, bool down = false);
    // What holds something: a dark upper edge and a light lower one.
    static std::vector<Layer> well(Color face);

private:
    static Ref<Texture> draw(const Style& style);

    Style _style;
};

}
