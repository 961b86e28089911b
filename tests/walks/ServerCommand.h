#pragma once

#include "Walk.h"
#include "Worlds.h"
#include "runtime/Numbers.h"
#include "server/host/Host.h"

// Performs the command "server" of a walk on the game's own server. The words come after the command's name:
//   server seed village        lets new clubs start in a world of Worlds.h; "none" lets them start with free plots
//   server set ads.enabled 1   sets a number in the configuration that the server sends, by its path
//   server fail /path CODE     refuses the next call to that path with that code
//   server slow 3s             delays every reply from now on
//   server down                accepts no more connections
//   server up                  accepts connections, and ends all delays and refusals
inline void serverCommand(server::Host& host, const Walk::Words& words)
{
    const auto& what = words.at(0);
    if (what == "fail")
        host.cause({ .path = words.at(1), .times = 1, .code = words.at(2) });
    else if (what == "set") {
        auto* field = &host.config;
        for (std::size_t from = 0, point = 0; point != std::string::npos; from = point + 1) {
            point = words.at(1).find('.', from);
            field = &field->at(words.at(1).substr(from, point - from));
        }
        *field = runtime::parseFloat(words.at(2));
    } else if (what == "seed")
        host.world = words.at(1) == "none" ? nullptr : played(words.at(1));
    else if (what == "slow")
        host.cause({ .late = runtime::Millis(1000 * runtime::parseFloat(words.at(1))) });
    else if (what == "down")
        host.goDown();
    else if (what == "up") {
        host.endTroubles();
        host.goUp();
    } else
        throw std::runtime_error("There is no server " + what);
}
