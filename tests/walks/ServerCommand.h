#pragma once

#include "Walk.h"
#include "Worlds.h"
#include "runtime/Numbers.h"
#include "server/Host.h"

// Changes the server of a walk, even before boot:
//   server seed village | server seed city      what a new club starts with, instead of free plots
//   server set privacy.both.version 2           a number in its configuration
//   server fail /path CODE | server slow 3s | server down | server up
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
