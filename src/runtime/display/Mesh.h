#pragma once

#include "runtime/display/DisplayObject.h"
#include "runtime/gpu/Texture.h"

#include <array>

namespace runtime {

// Triangles of one colour or cut from one texture.
class Mesh : public DisplayObject {
public:
    struct Vertex {
        Point place;
        Point part; // place in the texture, whose sides count 1
    };

    // Without a texture, the triangles have a plain colour.
    explicit Mesh(Ref<Texture> texture = nullptr)
        : _texture(std::move(texture))
    {
    }

    const Ref<Texture>& texture() const { return _texture; }
    Color color() const { return _color; }
    // Tints the texture, if there is one.
    void setColor(Color color) { change(_color, color); }

    const std::vector<Vertex>& vertices() const { return _vertices; }
    // `corners` has three indices of vertices for each triangle, from 0. Throws if one is missing or wrong.
    void setTriangles(std::vector<Vertex> vertices, std::vector<int> corners);

    Rectangle boundsThrough(const Matrix& matrix) const override;

protected:
    void draw(Painter& painter, const Look& look) override;

private:
    Ref<Texture> _texture;
    Color _color = 0xffffff;
    std::vector<Vertex> _vertices;
    std::vector<int> _corners;
};

}
