#pragma once

#include "runtime/Color.h"
#include "ui/Container.h"
#include "ui/Scale3Textures.h"

#include <array>

namespace ui {

// A texture in three slices, stretched to any length: the ends keep their proportions, the middle fills the rest.
class Scale3Image : public Container {
public:
    // Without a size, the image is as large as the texture.
    explicit Scale3Image(Scale3Textures textures, double width = -1, double height = -1);

    const Scale3Textures& textures() const { return _textures; }
    void setTextures(Scale3Textures textures); // keeps the size
    Color color() const { return _color; }
    void setColor(Color color) { change(_color, color); }

    void setW(double w) override;
    void setH(double h) override;
    void setWidth(double width) override { setW(width); }
    void setHeight(double height) override { setH(height); }

    DisplayObject* hitTest(Point point) override;
    Rectangle boundsThrough(const Matrix& matrix) const override { return matrix.around(_hitArea); }

protected:
    using Lengths = std::array<double, 3>;
    // Returns the lengths of the slices, given the length of the image and the scale of the texture.
    virtual Lengths cut(double room, double scale) const;
    void draw(Painter& painter, const Look& look) override;

private:
    Scale3Textures _textures;
    Color _color = 0xffffff;
    Rectangle _hitArea;
};

// A variant in which the middle keeps its proportions and the ends share the rest.
class OuterScale3Image : public Scale3Image {
public:
    using Scale3Image::Scale3Image;

protected:
    Lengths cut(double room, double scale) const override;
};

}
