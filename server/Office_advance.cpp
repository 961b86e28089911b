#include "server/club/NewClub.h"
#include "server/competition/Cups.h"
#include "server/competition/Knockout.h"
#include "server/competition/WorldCups.h"
#include "server/guild/Guilds.h"
#include "server/guild/Wars.h"
#include "server/host/Host.h"
#include "server/office/Inbox.h"
#include "server/office/Market.h"
#include "server/office/Office.h"
#include "server/office/Specials.h"

#include <algorithm>

namespace server {

void Office::found()
{
    const int id = OTHER_CLUBS + count("clubs");
    club = createClub(rules, id, 1, now);
    nameFreely(*club);
    club->memberId = _session.memberId;
    store().save("owner", club->memberId, id);
    if (const auto& world = _session.host.world)
        world(*this);
}

// Ends the injuries that have healed. A letter tells the manager, unless the injury ended more than a day ago.
static void welcomeBack(Office& office)
{
    for (const auto& player : office.club->players) {
        if (!(player->injuryTime > 0) || player->injuryTime > office.now)
            continue;
        player->updateTime = std::max(player->updateTime, player->injuryTime);
        if (player->injuryTime > office.timeOfCall() - Time::DAY)
            office.inbox().send("player.injury.end", { { "name", player->name } }, player->injuryTime);
        player->injuryTime = 0;
    }
}

// Matches are played first, since they need the club as it was at their kick-off.
void Office::advance(Club& other)
{
    other.skipAbsence(timeOfCall());
    Fixtures(*this).playDue(other.teamId);
    other.advance(rules, now);
}

double Office::nextTurn(double last)
{
    const auto season = League(*this).last(club->teamId);
    double next = INFINITY;
    for (const double time : { season ? season->endTime() : INFINITY, paidTime(*this), Knockout(*this).nextTime(),
             Cups(*this).nextTime(), WorldCups(*this).nextTime(), Market(*this).nextTime() })
        if (time > last)
            next = std::min(next, time);
    return next;
}

void Office::catchUp()
{
    advance(*club);
    // The order matters: each step may change what the next ones find. All matches come before a purchase or the end of
    // a season.
    welcomeBack(*this);
    deliverSpecials(*this);
    Knockout(*this).payOut();
    Cups(*this).advance();
    WorldCups(*this).payOut();
    Market(*this).deliverPurchases();
    League(*this).advance();
}

void Office::advance()
{
    if (!club)
        found();
    // What has happened during an absence is added in the order of time.
    for (double time = nextTurn(0); time < now; time = nextTurn(time)) {
        Office past(*this, time);
        past.catchUp();
        _gems = past._gems;
    }
    catchUp();
    // These wait for the manager, so that he misses neither a war nor the auctions of a world cup.
    Guilds(*this).noteVisit();
    Wars(*this).advance();
    WorldCups(*this).advance();
    ranking.save(*club);
}

void Office::selectTeam(const Value& teamId)
{
    if (teamId.isUndefined() || whole(teamId) == club->teamId)
        return;
    if (whole(teamId) < NATIONS)
        throw Refusal("team.notFound");
    if (whole(teamId) != WorldCups::nationOf(store(), club->teamId))
        throw Refusal("worldcup.over");
    save();
    _clubs[club->teamId] = club;
    club = clubOf(teamId);
}

}
