#include "runtime/gpu/Frame.h"

#include <bit>
#include <cmath>

namespace runtime {

// Drivers that draw with the processor go by the same ones.
constexpr int TILE = 64;

static int tilesIn(int length) { return (length + TILE - 1) / TILE; }

static void mix(std::uint64_t& sum, std::uint64_t number)
{
    sum = (sum ^ number) * 0x9e3779b97f4a7c15;
    sum ^= sum >> 32;
}

// Of numbers without gaps between them.
template <class T> static void mixAll(std::uint64_t& sum, const T& numbers)
{
    for (const auto number : std::bit_cast<std::array<std::uint32_t, sizeof(T) / 4>>(numbers))
        mix(sum, number);
}

static std::uint64_t sumOf(const Pass& pass)
{
    std::uint64_t sum = std::uint64_t(pass.blend) | std::uint64_t(pass.marks) << 8 | std::uint64_t(pass.masks) << 16;
    mixAll(sum, pass.clip);
    if (pass.colors)
        mixAll(sum, pass.colors->rows);
    if (pass.blur)
        mixAll(sum, *pass.blur);
    return sum;
}

static void mix(std::uint64_t& sum, const Vertex& vertex)
{
    mix(sum, std::bit_cast<std::uint64_t>(std::array { vertex.x, vertex.y }));
    mix(sum, std::bit_cast<std::uint64_t>(std::array { vertex.u, vertex.v }));
    mix(sum, vertex.tint);
}

static Rectangle around(const Vertex* quad)
{
    const auto [left, right] = std::minmax({ quad[0].x, quad[1].x, quad[2].x, quad[3].x });
    const auto [top, bottom] = std::minmax({ quad[0].y, quad[1].y, quad[2].y, quad[3].y });
    return Rectangle::between(left, top, right, bottom);
}

// As the scissor rounds it: it may show what begins half a pixel behind the edge.
static Rectangle inPixels(const Rectangle& clip)
{
    const auto whole = [](double value) { return std::floor(value + 0.5); };
    return Rectangle::between(whole(clip.x), whole(clip.y), whole(clip.right()), whole(clip.bottom()));
}

static bool isEmpty(const Rectangle& area) { return !(area.width > 0 && area.height > 0); }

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
        note(batch);
    if (_busy)
        return _gpu.draw(batch);
    const auto vertices = batch.vertices.begin();
    _batches.push_back({ batch.pass, batch.slots, batch.runs, { vertices, vertices + 4 * batch.quads }, batch.quads });
}

void Frame::note(const Batch& batch)
{
    const std::uint64_t pass = sumOf(batch.pass);
    const Rectangle clip = _canvas->area().cutTo(inPixels(batch.pass.clip));
    std::array<std::uint64_t, Batch::SLOTS> slots {};
    for (std::size_t i = 0; i < batch.slots.size(); ++i) {
        const auto& [bitmap, smoothing] = batch.slots[i];
        slots[i] = pass;
        mix(slots[i], std::uint64_t(smoothing));
        // What a canvas shows may differ in every frame.
        mix(slots[i], reinterpret_cast<std::uintptr_t>(bitmap.get()));
        mix(slots[i], bitmap->data() ? std::uint64_t(bitmap->edits()) : _number);
        _bitmaps.push_back(bitmap);
    }
    for (int i = 0; i < batch.quads; ++i) {
        const Vertex* quad = &batch.vertices[std::size_t(4) * i];
        const Rectangle seen = clip.cutTo(around(quad));
        if (isEmpty(seen))
            continue;
        std::uint64_t sum = slots[quad->slot];
        for (int corner = 0; corner < 4; ++corner)
            mix(sum, quad[corner]);
        for (int y = int(seen.y) / TILE; y * TILE < seen.bottom(); ++y) {
            for (int x = int(seen.x) / TILE; x * TILE < seen.right(); ++x)
                mix(_tiles[std::size_t(y) * _columns + x], sum);
        }
    }
}

// Neighbours in a row are one, and so are equal ones in rows that follow each other.
std::vector<Rectangle> Frame::changes()
{
    std::vector<Rectangle> areas;
    const auto changed = [&](std::size_t tile) { return _last.empty() || _tiles[tile] != _last[tile]; };
    for (std::size_t row = 0; row < _tiles.size(); row += _columns) {
        const double y = double(row / _columns) * TILE;
        for (int x = 0; x < _columns; ++x) {
            const int first = x;
            while (x < _columns && changed(row + x))
                ++x;
            if (x == first)
                continue;
            const Rectangle area { double(first) * TILE, y, double(x - first) * TILE, TILE };
            const auto above = std::ranges::find_if(areas, [&](const Rectangle& other) {
                return other.x == area.x && other.width == area.width && other.bottom() == y;
            });
            if (above == areas.end())
                areas.push_back(area);
            else
                above->height += TILE;
        }
    }
    return areas;
}

// What lies in the area.
const Batch& Frame::cut(const Batch& batch, const Rectangle& area)
{
    _part.clear();
    _part.pass = batch.pass;
    _part.pass.clip = area.cutTo(inPixels(batch.pass.clip));
    if (isEmpty(_part.pass.clip))
        return _part;
    _part.slots = batch.slots;
    for (auto run = batch.runs.begin(); run != batch.runs.end(); ++run) {
        const int end = run + 1 == batch.runs.end() ? batch.quads : run[1].first, first = _part.quads;
        for (int i = run->first; i < end; ++i) {
            const Vertex* quad = &batch.vertices[std::size_t(4) * i];
            if (!isEmpty(_part.pass.clip.cutTo(around(quad))))
                std::copy_n(quad, 4, &_part.vertices[std::size_t(4) * _part.quads++]);
        }
        if (_part.quads > first)
            _part.runs.push_back({ run->slot, first, run->pixels, run->tinted });
    }
    return _part;
}

void Frame::draw()
{
    const auto areas = changes();
    for (const Batch& batch : _batches) {
        if (batch.pass.canvas != _canvas)
            _gpu.draw(batch);
        else
            for (const Rectangle& area : areas)
                _gpu.draw(cut(batch, area));
    }
    _batches.clear();
    double pixels = 0;
    for (const Rectangle& area : areas)
        pixels += area.width * area.height;
    // Then the next one will change as much, and is drawn while it is gathered.
    _busy = pixels > 0.5 * _canvas->width() * _canvas->height();
    _last = std::exchange(_tiles, std::vector<std::uint64_t>(_tiles.size()));
    _lastBitmaps = std::exchange(_bitmaps, {});
    ++_number;
}

}
