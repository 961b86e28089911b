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
        if (player->injuryTime > office.now - Time::DAY)
            office.inbox().send("player.injury.end", { { "name", player->name } }, player->injuryTime);
        player->injuryTime = 0;
    }
}

// Matches are played first, since they need the club as it was at their kick-off.
void Office::advance(Club& other)
{
    other.skipAbsence(now);
    Fixtures(*this).playDue(other.teamId);
    other.advance(rules, now);
}

void Office::advance()
{
    if (!club)
        found();
    advance(*club);
    // The order matters: each step may change what the next ones find.
    welcomeBack(*this);
    deliverSpecials(*this);
    Market(*this).deliverPurchases();
    Cups(*this).advance();
    League(*this).advance();
    Knockout(*this).payOut();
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
