#pragma once

#include "runtime/Clock.h"

namespace framework {

using namespace runtime;

// What a call does on the game server.
enum class CallKind {
    Reads,
    Repeats, // made twice, it changes no more than once
    Counts, // each time
};

// How a call to the game server is made.
struct RequestOptions {
    // Unless it counts, it takes the answer of an equal call that is under way.
    CallKind kind = CallKind::Counts;
    // Writes no lines to the log.
    bool silent = false;
    // How often a failure that may pass is tried again.
    int retries = 1;
    Millis retryDelay { 0 };
    Millis timeout = 5s;
    // Tells the server which messages have arrived.
    bool polling = true;
    bool showNetworkError = true;
};

}
