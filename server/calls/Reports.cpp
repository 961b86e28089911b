/*
 * Keeps error reports sent by games in a ring of numbered slots, and offers the call through which
 * anybody may send one.
 */
#include "server/host/Call.h"
#include "server/store/Store.h"

namespace server {

constexpr long KEPT = 20;

// Saves a game's report of an error. Only the latest reports are stored.
static Value logError(Session& session, const Value& fields)
{
    const auto count = long(session.store.load("reports", "count").number(0));
    auto report = fields;
    for (const auto* key : { "method", "sid", "amf" })
        report.remove(key);
    // The running count picks the slot: at count 20 the report goes to slot 0 again, over the
    // oldest one.
    session.store.save("reports", count % KEPT, report);
    session.store.save("reports", "count", count + 1);
    return nullptr;
}

std::vector<Call> reportCalls()
{
    return {
        { "POST", "/log/error", logError, Call::Anybody,
            { text("memberId"), text("title", 4000), text("error", 200'000), text("config", 200'000), text("build"),
                text("device", 200), text("os", 200), text("flash", 200), text("screen", 200) } },
    };
}

}
