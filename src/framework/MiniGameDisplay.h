#pragma once

#include "core/Spacing.h"
#include "framework/MiniGameController.h"
#include "framework/view/VMiniGameDisplayRoot.h"

namespace framework {

// The game's display, in design units: a screen of one of the game's sizes, extended along one side to the shape of the
// window. Without a window nothing is drawn.
class MiniGameDisplay : public MiniGameController {
public:
    using MiniGameController::MiniGameController;

    struct Size {
        unsigned width = 0;
        unsigned height = 0;
    };

    // The screen sizes that the game is designed for, in any order. Set them before init(). Without any, the units are
    // pixels.
    std::vector<Size> sizes;
    // An installed game quits after this time in the background, unless something would be lost.
    Millis exitTime = 10min;
    // Switches of the Window, which setup() passes on.
    bool simulateMultitouch = false;
    bool enableErrorCheck = false;

    unsigned width() const { return _width; }
    unsigned height() const { return _height; }
    double scale() const { return _scale; } // pixels in a design unit
    // Returns the scale that a window of this size in pixels would have, without applying it.
    double scaleFor(double w, double h);
    // Whether the game runs in a window, which can fill the screen. The desktop may start and end the full screen, too;
    // signalResized is then dispatched.
    bool fullscreenAllowed() const;
    bool fullscreen() const;
    void setFullscreen(bool fullscreen);
    // The margins that the screen's edges hide, in design units.
    const Spacing& spacing() const { return _spacing; }
    // Passes the size in design units.
    Signal<double, double> signalResized;
    // Passes the size in pixels.
    Signal<double, double> signalResizedStage;

    // init() finds the scale at the start of the boot; setup() then creates the root.
    virtual void init();
    virtual Promise<> setup();
    // Removes the display and all assets. Called after the game has been disposed, and before it is freed.
    virtual Promise<> stop();

    // Ends the game, and then the program if the device allows that.
    void exit();

    // The container of everything shown; null without a window, and before setup().
    VMiniGameDisplayRoot* root() const { return _root.get(); }
    // The name of the graphics driver; empty without a window.
    std::string driver() const;

    // Shows the frames per second.
    bool showStats() const { return bool(_stats); }
    void setShowStats(bool shown);

protected:
    virtual void updateScreen();
    // Returns whether notifications or anything else would be lost if the game quit now.
    virtual bool losesOnExit() const;

private:
    Window* window() const;
    Stage* stage() const;
    Size choose(double w, double h);
    void onDeactivate();
    void onActivate();
    void exitLater();

    Ref<VMiniGameDisplayRoot> _root;
    Ref<DisplayObject> _stats;
    unsigned _width = 0;
    unsigned _height = 0;
    double _scale = 1;
    Spacing _spacing;
    bool _silenced = false;
    Handle _exitTimeout;
    Handle _resuming; // turns the sound on again, shortly after the return from the background
};

}
