/*
 * Hashes what lies on each tile of a canvas, and sends the Gpu the quads that touch changed tiles.
 * add() mixes the quads into the hashes and stores their batch, or draws it at once after a frame
 * that changed much. draw() gets the changed tiles from changes(), joined to rectangles, passes
 * the stored batches through cut() for each rectangle, and then keeps the hashes to compare the
 * next frame with. Quads are numbered through all stored batches of this canvas, in the order of
 * adding; grounds() and draw() must count them alike.
 */
#include "runtime/gpu/Frame.h"

#include <bit>
#include <cmath>
#include <ranges>

namespace runtime {

// The side of a tile in pixels. Drivers that draw with the processor have tiles of 64 pixels; with smaller ones, less
// is drawn around small things.
constexpr int TILE = 32;
constexpr Pixel OPAQUE = 0xff000000;

static int tilesIn(double length) { return int(std::ceil(length / TILE)); }

static void mix(std::uint64_t& sum, std::uint64_t number)
{
    // The multiplication carries bits upwards only, so the shift below brings the high half back
    // down. Since each step works on the sum so far, the same numbers in another order give
    // another sum.
    sum = (sum ^ number) * 0x9e3779b97f4a7c15;
    sum ^= sum >> 32;
}

// T must consist of numbers without gaps between them.
template <class T> static void mixAll(std::uint64_t& sum, const T& numbers)
{
    for (const auto number : std::bit_cast<std::array<std::uint32_t, sizeof(T) / 4>>(numbers))
        mix(sum, number);
}

static std::uint64_t sumOf(const Pass& pass)
{
    // Each of the three has bits of its own, so that they cannot cancel each other out. The canvas
    // is left out, because only passes for this canvas are hashed.
    std::uint64_t sum = std::uint64_t(pass.blend) | std::uint64_t(pass.marks) << 8 | std::uint64_t(pass.masks) << 16;
    mixAll(sum, pass.clip);
    if (pass.colors)
        mixAll(sum, pass.colors->rows);
    if (pass.blur)
        mixAll(sum, *pass.blur);
    return sum;
}

// Leaves out the slot: the hash that a quad starts from already stands for the bitmap in it, so
// the same picture in another slot is no change.
static void mix(std::uint64_t& sum, const Vertex& vertex)
{
    mix(sum, std::bit_cast<std::uint64_t>(std::array { vertex.x, vertex.y }));
    mix(sum, std::bit_cast<std::uint64_t>(std::array { vertex.u, vertex.v }));
    mix(sum, vertex.tint);
}

// For a turned quad, this box is larger than the quad itself, so some tiles may count as touched
// that aren't.
static Rectangle around(const Vertex* quad)
{
    const auto [left, right] = std::minmax({ quad[0].x, quad[1].x, quad[2].x, quad[3].x });
    const auto [top, bottom] = std::minmax({ quad[0].y, quad[1].y, quad[2].y, quad[3].y });
    return Rectangle::between(left, top, right, bottom);
}

// Rounds the clip like the graphics chip, which may show what begins half a pixel behind the edge.
static Rectangle inPixels(const Rectangle& clip)
{
    // Halves go up for negative numbers too: -0.5 becomes 0, where std::round would give -1.
    const auto whole = [](double value) { return std::floor(value + 0.5); };
    return Rectangle::between(whole(clip.x), whole(clip.y), whole(clip.right()), whole(clip.bottom()));
}

// Written as a negation so that a size that is not a number counts as empty too.
static bool isEmpty(const Rectangle& area) { return !(area.width > 0 && area.height > 0); }

static bool isUpright(const Vertex* quad)
{
    // The corners come in rows: 0 and 1 share one horizontal edge, 2 and 3 the other. A mirrored
    // quad passes as well.
    return quad[0].x == quad[2].x && quad[1].x == quad[3].x && quad[0].y == quad[1].y && quad[2].y == quad[3].y;
}

// Returns whether an upright quad covers the area with pixels of the bitmap that are all opaque.
static bool isOpaque(const Vertex* quad, const Bitmap& bitmap, const Rectangle& area)
{
    const Vertex &from = quad[0], &to = quad[3];
    // Pixels of the bitmap for each pixel of the canvas, negative if mirrored. If 64 pixels are
    // stretched over 128, this is 0.5: a tile that begins 32 pixels into the quad then takes
    // pixels 16 to 32, and with a reach of 2 on both axes, 14 to 35 are looked at.
    const double x = bitmap.width() * (to.u - from.u) / (to.x - from.x);
    const double y = bitmap.height() * (to.v - from.v) / (to.y - from.y);
    const Point start { bitmap.width() * from.u + (area.x - from.x) * x,
        bitmap.height() * from.v + (area.y - from.y) * y };
    const Point end { start.x + area.width * x, start.y + area.height * y };
    // What is stretched without end has no exact places in its bitmap.
    if (!std::isfinite(start.x + start.y + end.x + end.y))
        return false;
    // A picture that is shrunk also mixes in pixels from further around.
    const double reach = 1 + 2 * std::max(std::abs(x), std::abs(y));
    // Clamps before the conversion, since a double that doesn't fit into an int has no defined
    // result.
    const auto whole = [](double at, int size) { return int(std::clamp(at, 0.0, double(size))); };
    const int left = whole(std::min(start.x, end.x) - reach, bitmap.width());
    const int right = whole(std::max(start.x, end.x) + reach + 1, bitmap.width());
    const int bottom = whole(std::max(start.y, end.y) + reach + 1, bitmap.height());
    const int top = whole(std::min(start.y, end.y) - reach, bitmap.height());
    return bitmap.isAll(Bitmap::Cover::Solid, left, top, right, bottom);
}

// Tiles at the right and bottom may stick out: a width of 100 needs 4 columns. _last stays empty
// until the first draw(), so all tiles count as changed in the first frame.
Frame::Frame(Gpu& gpu, Ref<Canvas> canvas)
    : _gpu(gpu)
    , _canvas(std::move(canvas))
    , _columns(tilesIn(_canvas->width()))
    , _tiles(std::size_t(_columns) * tilesIn(_canvas->height()))
{
}

void Frame::add(const Batch& batch)
{
    if (batch.pass.canvas == _canvas)
        addToTiles(batch);
    // The tiles are hashed even when drawing directly. Otherwise draw() couldn't tell when the
    // changes have become small enough to gather batches again.
    if (_drawsDirectly)
        return _gpu.draw(batch);
    const auto vertices = batch.vertices.begin();
    _batches.push_back({ batch.pass, batch.slots, batch.runs, { vertices, vertices + 4 * batch.quads }, batch.quads });
}

void Frame::addToTiles(const Batch& batch)
{
    const std::uint64_t pass = sumOf(batch.pass);
    const Rectangle clip = _canvas->area().cutTo(inPixels(batch.pass.clip));
    std::array<std::uint64_t, Batch::SLOTS> slots {};
    for (std::size_t i = 0; i < batch.slots.size(); ++i) {
        const auto& [bitmap, smoothing] = batch.slots[i];
        slots[i] = pass;
        mix(slots[i], std::uint64_t(smoothing));
        // A canvas may show something else in every frame.
        mix(slots[i], reinterpret_cast<std::uintptr_t>(bitmap.get()));
        mix(slots[i], bitmap->hasPixels() ? std::uint64_t(bitmap->edits()) : _number);
        _bitmaps.push_back(bitmap);
    }
    for (int i = 0; i < batch.quads; ++i) {
        const Vertex* quad = &batch.vertices[std::size_t(4) * i];
        const Rectangle seen = clip.cutTo(around(quad));
        // What lies outside the clip leaves no trace in the hashes, so a change there draws
        // nothing.
        if (isEmpty(seen))
            continue;
        std::uint64_t sum = slots[quad->slot];
        for (int corner = 0; corner < 4; ++corner)
            mix(sum, quad[corner]);
        // Goes through the tiles that the box touches: from 30 to 70 these are 0, 1 and 2, while a
        // box that ends at 64 doesn't touch tile 2.
        for (int y = int(seen.y) / TILE; y * TILE < seen.bottom(); ++y) {
            for (int x = int(seen.x) / TILE; x * TILE < seen.right(); ++x)
                mix(_tiles[std::size_t(y) * _columns + x], sum);
        }
    }
}

// Returns for each changed tile the last quad that hides everything beneath it.
std::vector<int> Frame::grounds() const
{
    // 0 means that nothing is known to be hidden, so drawing starts with the first quad.
    std::vector<int> grounds(_tiles.size());
    int number = 0;
    for (const Batch& batch : _batches)
        number += batch.pass.canvas == _canvas ? batch.quads : 0;
    // Goes backwards, so that the topmost ground is found first. With batches of 3 and 5 quads,
    // number falls from 8 to 3 and then to 0, the first quad of each.
    for (const Batch& batch : _batches | std::views::reverse) {
        const Pass& pass = batch.pass;
        if (pass.canvas != _canvas)
            continue;
        number -= batch.quads;
        const bool hides = pass.blend == Blend::Normal || pass.blend == Blend::None;
        // Marks, masks, changed colours and blur may let something beneath show through, so such
        // passes give no ground.
        if (hides && pass.marks == Pass::Marks::None && !pass.masks && !pass.colors && !pass.blur)
            addGrounds(batch, number, grounds);
    }
    return grounds;
}

void Frame::addGrounds(const Batch& batch, int firstQuad, std::vector<int>& grounds) const
{
    const bool replaces = batch.pass.blend == Blend::None;
    const Rectangle clip = _canvas->area().cutTo(inPixels(batch.pass.clip));
    for (int i = batch.quads; i-- > 0;) {
        const Vertex* const quad = &batch.vertices[std::size_t(4) * i];
        const Bitmap& bitmap = *batch.slots[quad->slot].bitmap;
        const Rectangle seen = clip.cutTo(around(quad));
        // Alpha is the highest byte of the tint, so the comparison holds just for full alpha.
        // Without pixels to look at, a canvas can be a ground only where it replaces what is
        // beneath.
        if (seen.height < TILE || !isUpright(quad) || !(replaces || (quad->tint >= OPAQUE && bitmap.hasPixels())))
            continue;
        // Takes only tiles that lie wholly inside, as isOpaque() expects: from 10 to 100, these
        // are 1 and 2.
        for (int y = tilesIn(seen.y); y < int(seen.bottom()) / TILE; ++y) {
            for (int x = tilesIn(seen.x); x < int(seen.right()) / TILE; ++x) {
                const std::size_t tile = std::size_t(y) * _columns + x;
                const Rectangle area { double(x) * TILE, double(y) * TILE, TILE, TILE };
                if (!grounds[tile] && changed(tile) && (replaces || isOpaque(quad, bitmap, area)))
                    grounds[tile] = firstQuad + i;
            }
        }
    }
}

// Returns the changed tiles, joined to rectangles where they have the same ground.
std::vector<Frame::Part> Frame::changes() const
{
    std::vector<Part> parts;
    const auto grounds = this->grounds();
    for (std::size_t row = 0; row < _tiles.size(); row += _columns) {
        const double y = double(row / _columns) * TILE;
        for (int x = 0; x < _columns; ++x) {
            if (!changed(row + x))
                continue;
            const int first = x, ground = grounds[row + x];
            // A part has a single ground, so a run ends where the ground changes: grounds 0, 0 and
            // 5 give one part of two tiles and one of a single tile.
            while (x + 1 < _columns && changed(row + x + 1) && grounds[row + x + 1] == ground)
                ++x;
            const Rectangle area { double(first) * TILE, y, double(x + 1 - first) * TILE, TILE };
            const auto above = std::ranges::find_if(parts, [&](const Part& other) {
                return other.area.x == area.x && other.area.width == area.width && other.area.bottom() == y
                    && other.ground == ground;
            });
            if (above == parts.end())
                parts.push_back({ area, ground });
            else
                above->area.height += TILE;
        }
    }
    return parts;
}

// Returns the quads of a batch that show in the area. Those before `firstShown` are hidden.
const Batch& Frame::cut(const Batch& batch, const Rectangle& area, int firstShown)
{
    // The result is overwritten by the next call, so it must be drawn before that.
    _cut.clear();
    _cut.pass = batch.pass;
    _cut.pass.clip = area.cutTo(inPixels(batch.pass.clip));
    if (isEmpty(_cut.pass.clip))
        return _cut;
    _cut.slots = batch.slots;
    for (auto run = batch.runs.begin(); run != batch.runs.end(); ++run) {
        const int end = run + 1 == batch.runs.end() ? batch.quads : run[1].first, first = _cut.quads;
        // firstShown counts from the start of this batch. It is negative if the ground lies in an
        // earlier batch, and past the end if this whole batch is hidden.
        for (int i = std::max(run->first, firstShown); i < end; ++i) {
            const Vertex* quad = &batch.vertices[std::size_t(4) * i];
            if (!isEmpty(_cut.pass.clip.cutTo(around(quad))))
                std::copy_n(quad, 4, &_cut.vertices[std::size_t(4) * _cut.quads++]);
        }
        if (_cut.quads > first)
            _cut.runs.push_back({ run->slot, first, run->pixels, run->tinted });
    }
    return _cut;
}

void Frame::draw()
{
    const auto parts = changes();
    int number = 0;
    for (const Batch& batch : _batches) {
        // Other canvases are drawn whole and in their turn, because later quads may show them.
        if (batch.pass.canvas != _canvas) {
            _gpu.draw(batch);
            continue;
        }
        // With batches of 3 and 5 quads and ground 4, the first batch gets 4 and shows nothing,
        // and the second gets 1 and leaves out its first quad.
        for (const Part& part : parts)
            _gpu.draw(cut(batch, part.area, part.ground - number));
        number += batch.quads;
    }
    _batches.clear();
    double pixels = 0;
    for (const Part& part : parts)
        pixels += part.area.width * part.area.height;
    // After a large change, the next frame will probably change as much, and is drawn directly instead of being
    // gathered.
    _drawsDirectly = pixels > 0.5 * _canvas->width() * _canvas->height();
    // The new hashes start at 0, so a tile that stays without quads counts as unchanged.
    _last = std::exchange(_tiles, std::vector<std::uint64_t>(_tiles.size()));
    _lastBitmaps = std::exchange(_bitmaps, {});
    ++_number;
}

}
