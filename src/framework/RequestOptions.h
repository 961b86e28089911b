#pragma once

#include "runtime/Clock.h"

namespace framework {

using namespace runtime;

// What a call changes on the game server.
enum class CallKind {
    Reads,
    Repeats, // changes something, but a second equal call changes nothing more
    Counts, // changes something each time
};

// Options of a call to the game server.
struct RequestOptions {
    // Calls that read or repeat share the reply of an equal call under way.
    CallKind kind = CallKind::Counts;
    // Doesn't log the request, its reply or its error.
    bool silent = false;
    // How often the call is repeated after a temporary failure.
    int retries = 1;
    Millis retryDelay { 0 };
    Millis timeout = 5s; // of each attempt
    // Also tells the server which messages have arrived, so that it doesn't send them again.
    bool polling = true;
    bool showNetworkError = true;
};

}
