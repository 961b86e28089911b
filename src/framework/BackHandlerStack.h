#pragma once

#include "framework/MiniGameController.h"
#include "runtime/display/Keyboard.h"

#include <vector>

namespace framework {

// What the phone's back key or Escape does: the newest handler's work. A handler takes itself off when it is done.
class BackHandlerStack : public MiniGameController {
public:
    using MiniGameController::MiniGameController;
    using Handler = Fn<void()>;

    // While it is off, the keys go on to others.
    bool enabled = true;

    void add(Handler handler) { _stack.push_back(std::move(handler)); }
    void remove(const Handler& handler);
    bool empty() const { return _stack.empty(); }

protected:
    void construct() override;
    void onDispose() override { _stack.clear(); }

private:
    void onKey(KeyEvent& event);

    std::vector<Handler> _stack;
};

}
