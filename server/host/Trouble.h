#pragma once

#include "runtime/Clock.h"
#include "runtime/Value.h"

namespace server {

using namespace runtime;

// A fault that is caused on purpose, for tests.
struct Trouble {
    // The end of the path of a call, such as "/players/post", or of a file, such as "/assets/logo.png". Empty for all
    // requests.
    std::string path {};
    // Number of requests that are affected.
    int times = 1'000'000;
    Millis late { 0 }; // delay of the reply
    // Error that the server answers with, as for a call that the rules don't allow. No error if `code` is empty.
    std::string code {};
    Value params {}; // values for the text of that error
    int status = 200; // HTTP status; any other one is sent instead of making the call
    // Malformed: not the expected format. Cut: ends in the middle. None: never arrives, and the call isn't made.
    enum { Sound, Malformed, Cut, None } reply = Sound;
};

}
