#pragma once

#include "framework/MiniGameController.h"

namespace framework {

// Hands out the messages that the server adds to its replies.
class MiniGamePolling : public MiniGameController {
public:
    using MiniGameController::MiniGameController;

    // A record of `id`, `type` and `data`; `isOffline` stands there when it came while the manager was away.
    using Received = Signal<Value>;

    // The highest number received: the server knows by it what has arrived.
    std::uint32_t pid() const { return _pid; }

    // The same signal for the same name. What is queued waits until the game is ready.
    Received& register_(const std::string& name, Fn<bool(const Value& message)> matches, bool isQueued = true);
    Received& registerByType(const std::string& type, bool isQueued = true);
    void unregister(std::string_view name);

    void handleHttpResponse(const Value& list, bool isConnectRequest);
    // The game is ready.
    void release();
    // Asks for more, and tells what has arrived.
    Promise<Value> get();

private:
    struct MessageFilter;

    void receive(Value message, bool isConnectRequest);
    void handleMessage(const Value& message);
    void acknowledge();

    std::uint32_t _pid = 0;
    std::vector<Ref<MessageFilter>> _filters;
    bool _queuing = true;
    std::vector<Value> _queue;
};

}
