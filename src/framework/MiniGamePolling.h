#pragma once

#include "framework/MiniGameController.h"

namespace framework {

// Distributes the messages that the server adds to its replies.
class MiniGamePolling : public MiniGameController {
public:
    using MiniGameController::MiniGameController;

    // A message is a record with `id`, `type` and `data`, and `isOffline` if it was sent while the manager was away.
    using Received = Signal<Value>;

    // The highest message id received. It tells the server which messages have arrived.
    std::uint32_t pid() const { return _pid; }

    // Returns the signal for messages that match. If the name is registered already, returns its signal and ignores the
    // other arguments. Queued messages wait until the game is ready.
    Received& register_(const std::string& name, Fn<bool(const Value& message)> matches, bool isQueued = true);
    Received& registerByType(const std::string& type, bool isQueued = true);
    // Destroys the signal of that name.
    void unregister(std::string_view name);

    // Receives the messages of a reply. Those that came with the log-in are marked as offline.
    void handleHttpResponse(const Value& list, bool isConnectRequest);
    // Called when the game is ready: delivers the queued messages.
    void release();
    // Asks the server for new messages, which go to the signals, and confirms those received. The returned reply is
    // without them.
    Promise<Value> get();
    // Calls get() again and again, for games that make few other calls. The interval begins with the reply; after a
    // failure it is three times as long.
    void start(Millis interval = 1s);
    void stop();

protected:
    void onDispose() override { stop(); }

private:
    struct MessageFilter;

    void receive(Value message, bool isConnectRequest);
    void handleMessage(const Value& message); // dispatches the signal of every filter that matches
    void acknowledge();
    Promise<> poll();

    std::uint32_t _pid = 0;
    std::vector<Ref<MessageFilter>> _filters;
    bool _queuing = true;
    std::vector<Value> _queue;
    bool _polling = false; // between start() and stop()
    Millis _interval { 0 };
    Scope _loop; // of poll()
};

}
