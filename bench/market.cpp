/*
 * Measures what it costs to list the auctions when a thousand clubs have one each. Host and client
 * share one loop in this process, so the processor time covers the request, the answer and the
 * reading of its JSON. Setting up the clubs isn't counted.
 */
#include "Bench.h"
#include "runtime/Json.h"
#include "runtime/Transfers.h"
#include "server/host/Host.h"
#include "server/store/Store.h"

#include <stdexcept>

using namespace server;

int main(int argc, char** argv)
{
    const Bench bench(argc, argv);

    // A club looks at the market while this many others sell a player.
    bench.measure("auctions-1000", [] {
        constexpr int CLUBS = 1000;
        Clock clock;
        Loop loop(clock);
        Host host({ .files = Folder(FILES) });
        Transfers transfers;
        // Sends each call as a POST and names the real verb in the field "method". The loop runs
        // until the reply is in, and a reply whose "data" isn't a record stops the program.
        const auto call = [&](const std::string& verb, const std::string& path, const std::string& fields) {
            Value reply;
            transfers.start(
                { host.address() + "/rest" + path, "POST", "", "method=" + verb + "&" + fields },
                [&](const TransferReply& came) { reply = readJson(std::string(came.body.begin(), came.body.end())); },
                [](const TransferFailure& failure) { throw std::runtime_error(failure.message); });
            loop.runUntilIdle();
            if (!reply["data"].isRecord())
                throw std::runtime_error(path + ": " + writeJson(reply));
            return reply["data"];
        };
        // Keeps the session of the last club, which then fetches the list.
        std::string session;
        for (int club = 0; club < CLUBS; ++club) {
            session = "sid=" + std::string(call("POST", "/connect", "deviceId=" + std::to_string(club))["sid"].text());
            const Value team = call("GET", "/teams", session);
            call("PUT", "/auctions", session + "&value=0&playerId=" + team["players"][5]["playerId"].toText());
        }
        constexpr int CALLS = 20;
        // The sum is divided by the calls: 300 ms for 20 calls gives 15.
        return Bench::work([&] {
            for (int count = 0; count < CALLS; ++count)
                call("GET", "/auctions", session);
        }) / CALLS;
    });
}
