/*
 * Passes the calls about the world cup on to a WorldCups built afresh for each of them: showing
 * it, bidding in an auction, and leaving, which alone answers nothing.
 */
#include "server/competition/WorldCups.h"
#include "server/office/Office.h"

namespace server {

static Value load(Office& office) { return WorldCups(office).describe(); }

static Value bid(Office& office, int auctionId, int value) { return WorldCups(office).bid(auctionId, value); }

static void leave(Office& office) { WorldCups(office).leave(); }

std::vector<Call> worldCupCalls()
{
    return {
        Office::call("GET", "/worldcup", load),
        Office::call("POST", "/worldcup/auctions", bid, id("auctionId"), number("value", 0, 1e9)),
        Office::call("POST", "/worldcup/leave", leave),
    };
}

}
