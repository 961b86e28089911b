#pragma once

#include "runtime/gpu/Gpu.h"

namespace runtime {

// Draws each frame on a canvas that still has the last one, and only where the two differ. The canvas is divided into
// tiles: a tile has not changed if the same quads lie on it in the same order. Quads under a solid picture are left
// out.
class Frame {
public:
    Frame(Gpu& gpu, Ref<Canvas> canvas);

    // Adds a batch of the frame, or one that is drawn into another canvas meanwhile.
    void add(const Batch& batch);
    // Draws what has changed in the added batches, and ends the frame.
    void draw();

private:
    // Tiles that are drawn together.
    struct Part {
        Rectangle area;
        int ground; // the first quad that shows there
    };

    void addToTiles(const Batch& batch);
    bool changed(std::size_t tile) const { return _last.empty() || _tiles[tile] != _last[tile]; }
    std::vector<int> grounds() const;
    void addGrounds(const Batch& batch, int firstQuad, std::vector<int>& grounds) const;
    std::vector<Part> changes() const;
    const Batch& cut(const Batch& batch, const Rectangle& area, int firstShown);

    Gpu& _gpu;
    Ref<Canvas> _canvas;
    int _columns;
    std::vector<std::uint64_t> _tiles; // a hash of all quads on each tile
    std::vector<std::uint64_t> _last; // the same for the last frame
    // Kept alive, so that no new bitmap gets the address of one that is gone: the hashes contain addresses.
    std::vector<Ref<Bitmap>> _bitmaps;
    std::vector<Ref<Bitmap>> _lastBitmaps;
    std::vector<Batch> _batches;
    Batch _cut; // what cut() returns
    std::uint64_t _number = 0; // of the frame; makes tiles with a canvas on them differ each time
    bool _drawsDirectly = false; // add() draws each batch at once, since the last frame has changed a lot
};

}
