#include "server/WorldCups.h"
#include "server/Office.h"

namespace server {

static Value load(Office& office, const Value&) { return WorldCups(office).describe(); }

static Value bid(Office& office, const Value& fields)
{
    return WorldCups(office).bid(whole(fields["auctionId"]), whole(fields["value"]));
}

static Value leave(Office& office, const Value&)
{
    WorldCups(office).leave();
    return nullptr;
}

std::span<const Call> worldCupCalls()
{
    static const Call CALLS[] {
        { "GET", "/worldcup", Office::call(load) },
        { "POST", "/worldcup/auctions", Office::call(bid) },
        { "POST", "/worldcup/leave", Office::call(leave) },
    };
    return CALLS;
}

}
