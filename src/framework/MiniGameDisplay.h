#pragma once

#include "core/Spacing.h"
#include "framework/MiniGameController.h"
#include "framework/view/VMiniGameDisplayRoot.h"

namespace framework {

// The window's picture, laid out in design units: a screen of the game's own size, stretched along one side to the
// shape of the window. Without a window there is no picture, and nothing to wait for.
class MiniGameDisplay : public MiniGameController {
public:
    using MiniGameController::MiniGameController;

    struct Size {
        unsigned width = 0;
        unsigned height = 0;
    };

    // Those that the game is drawn for. Without any the units are pixels.
    std::vector<Size> sizes;
    // After so long behind other programs the game quits, unless it has yet to tell the manager something there.
    Millis exitTime = 10min;

    unsigned width() const { return _width; }
    unsigned height() const { return _height; }
    double scale() const { return _scale; }
    // In a window of so many pixels.
    double scaleFor(double w, double h);
    // What the edges of the screen hide.
    const Spacing& spacing() const { return _spacing; }
    Signal<double, double> signalResized;
    // In pixels.
    Signal<double, double> signalResizedStage;

    virtual void init();
    virtual Promise<> setup();
    // Lets go of all assets. Runs when the root has been disposed, and ends before it is freed.
    virtual Promise<> stop();

    // What everything is shown in; null without a window.
    VMiniGameDisplayRoot* root() const { return _root.get(); }
    // What draws; empty without a window.
    std::string driver() const;

    // How many frames a second are drawn.
    bool showStats() const { return bool(_stats); }
    void setShowStats(bool shown);

protected:
    void onDispose() override;
    virtual void updateScreen();

private:
    Stage* stage() const;
    Size choose(double w, double h);
    void onDeactivate();
    void onActivate();
    void exitLater();
    void exit();

    Ref<VMiniGameDisplayRoot> _root;
    Ref<DisplayObject> _stats;
    unsigned _width = 0;
    unsigned _height = 0;
    double _scale = 1;
    Spacing _spacing;
    bool _silenced = false;
    Handle _exitTimeout;
    Handle _resuming;
};

}
