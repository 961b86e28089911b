/*
 * Brings the manager's club up to the present: it is founded if there is none, time passes on it,
 * and then a fixed row of settlers works through what has come due. Each settler is a plain
 * function that takes the Office, so the features hand on their results through it. The ranking
 * gets the club last, after they have all changed it.
 */
#include "server/Cups.h"
#include "server/Guilds.h"
#include "server/Host.h"
#include "server/Inbox.h"
#include "server/Knockout.h"
#include "server/Market.h"
#include "server/NewClub.h"
#include "server/Office.h"
#include "server/Specials.h"
#include "server/Wars.h"
#include "server/WorldCups.h"

namespace server {

void Office::found()
{
    // Counting goes on above the ids of the clubs that nobody plays: a count of 1 gives 10001.
    const int id = OTHER_CLUBS + count("clubs");
    club = createClub(rules, id, 1, now);
    nameFreely(*club);
    club->memberId = _session.memberId;
    store().save("owner", club->memberId, id);
    if (const auto& world = _session.host.world)
        world(*this);
}

// Those whose injuries have healed. Nobody needs to hear of it days later.
static void welcomeBack(Office& office)
{
    for (const auto& player : office.club->players) {
        if (!(player->injuryTime > 0) || player->injuryTime > office.now)
            continue;
        player->updateTime = std::max(player->updateTime, player->injuryTime);
        if (player->injuryTime > office.now - Time::DAY)
            office.inbox().send("player.injury.end", { { "name", player->name } }, player->injuryTime);
        // Zero makes the check above skip him from now on, so the letter goes out once.
        player->injuryTime = 0;
    }
}

template <class Feature> static void settle(Office& office) { Feature(office).settle(); }

void Office::open()
{
    if (!club)
        found();
    letTimePass(*club);
    // What comes first may change what the next ones find.
    for (const auto settler : { welcomeBack, handOverSpecial, settle<Market>, settle<Cups>, settle<League>,
             settle<Knockout>, settle<Guilds>, settle<Wars>, settle<WorldCups> })
        settler(*this);
    ranking.keep(*club);
}

}
