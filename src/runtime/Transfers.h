#pragma once

#include "runtime/Fn.h"
#include "runtime/Loop.h"
#include "runtime/Value.h"

#include <optional>

namespace runtime {

// A request to a web server.
struct Transfer {
    std::string address;
    std::string verb = "GET";
    std::string contentType {};
    std::optional<std::string> body {};
    // Bytes. A longer reply is a failure.
    std::size_t maxReply = 256 << 20;
};

struct TransferReply {
    int status = 0;
    Bytes body {};
};

struct TransferFailure {
    // "securityError" if the address isn't http(s) or the certificate is invalid, otherwise "ioError".
    std::string type;
    std::string message;
    int status = 0; // 0 without a reply
};

// Runs any number of HTTP transfers at a time on one other thread, and reuses connections. A transfer fails if the
// status is 400 or more, the reply ends early, or the server can't be reached or falls silent. The callbacks run on the
// loop of the thread that has called start().
class Transfers {
public:
    using Done = Fn<void(TransferReply)>;
    using Failed = Fn<void(TransferFailure)>;

    Transfers();
    ~Transfers();
    Transfers(const Transfers&) = delete;
    Transfers& operator=(const Transfers&) = delete;

    // Handle::end() cancels the transfer, without any callback, and so does the end of this object. Destroying the
    // handle does not.
    Handle start(Transfer transfer, Done done, Failed failed);

private:
    class Thread;
    struct Pending;
    using AllPending = std::map<long, Ref<Pending>>;

    static void deliver(AllPending& all, long id, TransferReply reply, std::optional<TransferFailure> failure);

    long _started = 0;
    std::shared_ptr<AllPending> _pending = std::make_shared<AllPending>();
    std::unique_ptr<Thread> _thread;
};

}
