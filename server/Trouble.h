#pragma once

#include "runtime/Clock.h"
#include "runtime/Value.h"

namespace server {

using namespace runtime;

// What goes wrong on purpose.
struct Trouble {
    // Of a call, as "/players/post", or of a file, as "/assets/logo.png". Empty for all.
    std::string path {};
    // How many requests it meets.
    int times = 1'000'000;
    Millis late { 0 };
    // The error of the game server in place of its answer.
    std::string code {};
    Value params {};
    int status = 200;
    // Malformed is no data at all, Cut ends in the middle, None never comes.
    enum { Sound, Malformed, Cut, None } reply = Sound;
};

}
