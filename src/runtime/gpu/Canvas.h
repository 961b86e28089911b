#pragma once

#include "runtime/Geometry.h"
#include "runtime/gpu/Bitmap.h"

namespace runtime {

// A bitmap to draw into. Only the graphics chip has its pixels.
class Canvas : public Bitmap {
public:
    Canvas(int width, int height, Pixel background = 0, bool onScreen = false)
        : Bitmap(width, height, Blank())
        , _background(background)
        , _onScreen(onScreen)
    {
    }

    // The colour of a cleared canvas.
    Pixel background() const { return _background; }
    // Whether the canvas stands for what the window shows.
    bool onScreen() const { return _onScreen; }
    Rectangle area() const { return { 0, 0, double(width()), double(height()) }; }

private:
    Pixel _background;
    bool _onScreen;
};

}
