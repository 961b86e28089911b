#pragma once

#include "runtime/Form.h"
#include "runtime/Json.h"
#include "runtime/Transfers.h"
#include "server/host/Host.h"
#include "server/store/Store.h"

#include <gtest/gtest.h>

#include <cmath>
#include <set>

using namespace server;

// Makes calls to the server as a manager's game would.
struct ClubTest : testing::Test {
    // Makes a call with fields such as "a=1&b=2". Returns the data of the reply, the code of a refusal, or the HTTP
    // status if the request fails otherwise.
    Value call(const std::string& verb, const std::string& path, const std::string& fields = {})
    {
        std::string text;
        transfers.start(
            { asked->address() + "/rest" + path, "POST", "", "method=" + verb + "&sid=" + sid + "&" + fields },
            [&](TransferReply reply) { text.assign(reply.body.begin(), reply.body.end()); },
            [&](TransferFailure failure) { text = std::to_string(failure.status); });
        loop.runUntilIdle();
        const Value reply = readJson(text);
        return reply.isNumber() ? reply : reply.has("error") ? reply["error"]["message"] : reply["data"];
    }
    // Makes the following calls as the manager who plays on that device. A new device has a new manager, whose first
    // call founds his club.
    void play(const std::string& device)
    {
        sid = std::string(call("POST", "/connect", "deviceId=" + device)["sid"].text());
    }
    Value team() { return call("GET", "/teams"); }
    // Changes a field of the manager's club where the server stores it.
    void set(const char* field, const Value& value)
    {
        const auto id = team()["teamId"].toText();
        Value club = host.store().load("club", id);
        club.set(field, value);
        host.store().save("club", id, club);
    }
    // Moves the clock. What falls due meanwhile runs at the next call.
    void pass(Millis span) { clock.moveTo(clock.elapsed() + span); }
    double money() { return team()["money"].number(); }
    Value plot(int position) { return call("GET", "/buildings")["list"][position]; }

    Clock clock { 1'700'000'000'000 };
    Loop loop { clock };
    Host host { { .files = Folder(FILES), .hasOnePlayer = true } };
    const Host* asked = &host; // the server that gets the calls
    Transfers transfers;
    std::string sid;

    void SetUp() override { play("mine"); }
};
