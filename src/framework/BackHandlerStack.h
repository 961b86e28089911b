#pragma once

#include "framework/MiniGameController.h"
#include "runtime/display/Keyboard.h"

#include <vector>

namespace framework {

// Handles the back key, Escape and Enter: the topmost open element gets them.
class BackHandlerStack : public MiniGameController {
public:
    using MiniGameController::MiniGameController;
    using Handler = Fn<void()>;
    // The layers from the lowest to the highest, as on the display. Within a layer the newest handler is on top.
    enum class Layer { Dialogs, Callouts, Lessons, Covers, Messages };

    // Called when no handler is left: goes one step back on the game's own screens, and returns false when there is
    // none.
    Fn<bool()> leaveScreen;

    // Adds the handlers of an element that has opened; remove() must follow when it closes. Without `enter`, the Enter
    // key does nothing.
    void add(Layer layer, Handler goBack, Handler enter = nullptr);
    // Takes the Fn that was given to add(), or a copy of it. Another Fn made from the same lambda isn't found.
    void remove(const Handler& goBack);
    // Removes the topmost element's handlers. If `goBack` is given, does so only if add() got it for that element.
    void pop(const Handler& goBack = nullptr);
    bool empty() const { return _stack.empty(); }
    // Whether the manager may leave a screen or a dialog: false while anything from the layer Lessons up is open.
    bool enabled() const { return _stack.empty() || _stack.back().layer < Layer::Lessons; }

    // Listens to the keys of this stage.
    void listen(Stage& stage);

protected:
    void onDispose() override { _stack.clear(); }

private:
    struct Entry {
        Layer layer;
        Handler goBack;
        Handler enter;
    };

    bool dispatchKey(const KeyEvent& event);

    std::vector<Entry> _stack;
    Millis _changed { 0 }; // when a handler was last added or removed
};

}
