#pragma once

#include "runtime/Clock.h"

namespace framework {

using namespace runtime;

// How a call to the game server is made.
struct RequestOptions {
    // Takes the answer of an equal call that is under way.
    bool once = false;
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
