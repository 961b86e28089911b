#pragma once

#include "core/transport/HttpServer.h"
#include "framework/MiniGameController.h"
#include "framework/RequestOptions.h"

namespace framework {

// The connection to the game server. It holds the session and sends one call at a time, in the order of the calls.
class MiniGameServer : public MiniGameController {
public:
    using MiniGameController::MiniGameController;

    Ref<HttpServer> http; // null until the configuration is loaded, which has the address
    Ref<MiniGameAuthentificator> authentificator;

    void initHttpServer(const std::string& restUrl);

    // Open the session of a boot, and a new session after one has expired.
    Promise<> connection();
    Promise<> reconnection();
    // Dispatched after a reconnection. The manager may have played on another device meanwhile.
    Signal<> signalReconnected;

    // Send a request and return the data of the reply.
    Promise<Value> get(std::string path, Value params = {}, RequestOptions options = {});
    Promise<Value> put(std::string path, Value params = {}, RequestOptions options = {});
    Promise<Value> post(std::string path, Value params = {}, RequestOptions options = {});
    Promise<Value> del(std::string path, Value params = {}, RequestOptions options = {});

    // Dispatched when the manager may be leaving. Listeners send now what they would have sent later.
    Signal<> signalLeaving;
    // Dispatches signalLeaving and waits, for a limited time, until the calls made by its listeners have been sent.
    Promise<> leave();
    // Does the same for a program that ends, but waits until all calls are answered.
    Promise<> finish();

    // How long the last answered request took: the way to the server, its work, and the way back.
    Millis replyTime { 0 };

    // Sends an error report without waiting for the queued calls.
    Promise<> reportError(Value data);

protected:
    void construct() override;
    void onDispose() override;

    virtual Ref<MiniGameAuthentificator> createAuthentificator();

    Promise<Value> httpRequest(std::string method, std::string path, Value params, RequestOptions options);
    // Returns what the log shows of a reply; a game can shorten it.
    virtual Value formatHttpResponseLog(const std::string& /*method*/, const std::string& /*path*/, const Value& json)
    {
        return json;
    }

private:
    struct Call {
        std::string method;
        std::string path;
        Value params;
        RequestOptions options;
    };
    // A call under way whose reply equal calls share.
    struct Pending : Object {
        Call call;
        std::optional<Promise<Value>> reply;
        unsigned changes = 0; // value of _changes when the call was queued
    };

    Promise<Value> share(const Call& call);
    Promise<Value> enqueue(Call call);
    Promise<Value> attempt(Call call);
    Promise<Value> send(Call call);
    // Repeats an attempt up to `retries` times while its failures are temporary. With `showsError`, tells the manager
    // if the last attempt fails as well.
    template <class T, class F> Promise<T> retry(F attempt, int retries, Millis retryDelay, bool showsError);
    void showNetworkErrorIf(bool wanted);
    void announceLeaving();
    Promise<> allAnswered();

    // Throws when the device is offline.
    void checkOnline(bool showsError);
    Promise<> attemptConnection(bool isFirstConnection);
    Promise<> connect(bool isFirstConnection);
    // Replaces or removes the account on this device as the refusal demands, and reboots the game. Rejects with other
    // failures.
    Promise<> resolveRefusal(Failure refusal);
    // Takes the messages that came along with a reply out of it, and handles them. Returns the rest.
    Value handleReply(Value data);

    // Completes with the last call in the queue.
    Promise<> _queue = resolvedWith();
    std::vector<Ref<Pending>> _pending;
    // Number of calls so far that may have changed something on the server.
    unsigned _changes = 0;
};

}
