#pragma once

#include "core/transport/HttpServer.h"
#include "framework/MiniGameController.h"
#include "framework/RequestOptions.h"

namespace framework {

// The one way to the game server: it keeps the session, and sends one call at a time in the order in which they were
// made.
class MiniGameServer : public MiniGameController {
public:
    using MiniGameController::MiniGameController;

    // Null until the configuration tells the address.
    Ref<HttpServer> http;
    Ref<MiniGameAuthentificator> authentificator;

    void initHttpServer(const std::string& restUrl);

    // The first of a boot, and a new session in place of one that has expired.
    Promise<> connection();
    Promise<> reconnection();
    // After the new session: another device may have played meanwhile.
    Signal<> signalReconnected;

    // The data of the reply.
    Promise<Value> get(std::string path, Value params = {}, RequestOptions options = {});
    Promise<Value> put(std::string path, Value params = {}, RequestOptions options = {});
    Promise<Value> post(std::string path, Value params = {}, RequestOptions options = {});
    Promise<Value> del(std::string path, Value params = {}, RequestOptions options = {});

    // The manager may be gone from now on: what would have been sent later is sent now.
    Signal<> signalLeaving;
    // Tells so, and ends when the server has what was sent by that, or takes too long.
    Promise<> leave();

    // Passes by the calls that wait.
    Promise<> reportError(Value data);

protected:
    void construct() override;
    void onDispose() override;

    virtual Ref<MiniGameAuthentificator> createAuthentificator();

    Promise<Value> httpRequest(std::string method, std::string path, Value params, RequestOptions options);

private:
    struct Call {
        std::string method;
        std::string path;
        Value params;
        RequestOptions options;
    };
    // Under way, for others to share.
    struct Pending : Object {
        Call call;
        std::optional<Promise<Value>> reply;
        unsigned changes = 0;
    };

    Promise<Value> share(const Call& call);
    Promise<Value> enqueue(Call call);
    Promise<Value> attempt(Call call);
    Promise<Value> send(Call call);
    template <class T, class F> Promise<T> retry(F attempt, int retries, Millis retryDelay, bool showsError);
    void showNetworkError(bool wanted);

    void checkOnline(bool showsError);
    Promise<> attemptConnection(bool isFirstConnection);
    Promise<> connect(bool isFirstConnection);
    Promise<> resolveRefusal(Failure refusal);
    Value handleReply(Value data);

    // Settled with the last call that was made.
    Promise<> _queue = resolvedWith();
    std::vector<Ref<Pending>> _pending;
    // Calls so far that may have changed something.
    unsigned _changes = 0;
};

}
