#pragma once

#include "framework/MiniGameController.h"
#include "runtime/display/Keyboard.h"

#include <vector>

namespace framework {

// What the phone's back key, Escape and Enter do: whatever lies on top takes them.
class BackHandlerStack : public MiniGameController {
public:
    using MiniGameController::MiniGameController;
    using Handler = Fn<void()>;
    // From the lowest, as the display has them. Of one layer the newest lies on top.
    enum class Layer { Dialogs, Callouts, Lessons, Covers, Messages };

    // Beneath all that: leads one step back on the game's own screens, and is false where there is none.
    Fn<bool()> leaveScreen;

    // Until it is removed.
    void add(Layer layer, Handler goBack, Handler enter = nullptr);
    void remove(const Handler& goBack);
    bool empty() const { return _stack.empty(); }
    // Whether the manager may leave a screen or a dialog.
    bool enabled() const { return _stack.empty() || _stack.back().layer < Layer::Lessons; }

    // On which the keys are pressed.
    void listen(Stage& stage);

protected:
    void onDispose() override { _stack.clear(); }

private:
    struct Entry {
        Layer layer;
        Handler goBack;
        Handler enter;
    };

    bool take(const KeyEvent& event);

    std::vector<Entry> _stack;
};

}
