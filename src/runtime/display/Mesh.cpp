/*
 * Keeps a list of vertices and a list of indices into it, three for each triangle, and draws them
 * with a texture or a plain colour. setTriangles() checks the indices, so draw() can use them
 * unchecked.
 */
#include "runtime/display/Mesh.h"

#include "runtime/gpu/Painter.h"

#include <stdexcept>

namespace runtime {

void Mesh::setTriangles(std::vector<Vertex> vertices, std::vector<int> corners)
{
    const auto missing = [&](int corner) { return corner < 0 || corner >= std::ssize(vertices); };
    // Both checks come before the members change, so a throw leaves the former triangles in place.
    if (corners.size() % 3 || std::ranges::any_of(corners, missing))
        throw std::invalid_argument("A triangle needs three vertices that are there.");
    _vertices = std::move(vertices);
    _corners = std::move(corners);
    redraw();
}

Rectangle Mesh::boundsThrough(const Matrix& matrix) const
{
    if (_vertices.empty())
        return matrix.around({});
    const Point first = matrix * _vertices[0].place;
    // Starting at a vertex keeps the origin out of the bounds. Vertices that no triangle uses
    // count too.
    Rectangle bounds { first.x, first.y, 0, 0 };
    for (const Vertex& vertex : _vertices) {
        const Point place = matrix * vertex.place;
        bounds = bounds.joinedWith({ place.x, place.y, 0, 0 });
    }
    return bounds;
}

void Mesh::draw(Painter& painter, const Look& look)
{
    // The texture may be only a part of its bitmap: with place.x 64 and width 32, a part.x of 0.5
    // becomes 80.
    const Rectangle place = _texture ? _texture->place() : Rectangle();
    const auto corner = [&](int number) {
        const auto& [at, part] = _vertices[std::size_t(number)];
        return Painter::Corner { at, { place.x + part.x * place.width, place.y + part.y * place.height } };
    };
    const auto& bitmap = _texture ? _texture->bitmap() : painter.white();
    for (std::size_t i = 0; i < _corners.size(); i += 3) {
        painter.drawTriangle(bitmap, Smoothing::Bilinear,
            { corner(_corners[i]), corner(_corners[i + 1]), corner(_corners[i + 2]) }, look, _color);
    }
}

}
