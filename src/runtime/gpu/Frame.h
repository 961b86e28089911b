#pragma once

#include "runtime/gpu/Gpu.h"

namespace runtime {

// Draws each frame on a canvas that still has the last one, and only where they differ. That is told by tiles: one on
// which the same quads lie in the same order looks the same. What lies under a solid picture is left out.
class Frame {
public:
    Frame(Gpu& gpu, Ref<Canvas> canvas);

    // What the frame consists of, also what is drawn into other canvases meanwhile.
    void add(const Batch& batch);
    // All that was added.
    void draw();

private:
    // Tiles that are drawn together.
    struct Part {
        Rectangle area;
        int ground; // no quad before this one shows there
    };

    void note(const Batch& batch);
    bool changed(std::size_t tile) const { return _last.empty() || _tiles[tile] != _last[tile]; }
    std::vector<int> grounds() const;
    void addGrounds(const Batch& batch, int number, std::vector<int>& grounds) const;
    std::vector<Part> changes() const;
    const Batch& cut(const Batch& batch, const Rectangle& area, int hidden);

    Gpu& _gpu;
    Ref<Canvas> _canvas;
    int _columns;
    std::vector<std::uint64_t> _tiles; // a number for all that lies on each
    std::vector<std::uint64_t> _last;
    // Held, so that no new one comes to lie at the address of one that is gone.
    std::vector<Ref<Bitmap>> _bitmaps;
    std::vector<Ref<Bitmap>> _lastBitmaps;
    std::vector<Batch> _batches;
    Batch _part;
    std::uint64_t _number = 0;
    bool _busy = false;
};

}
