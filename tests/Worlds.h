#pragma once

#include "server/club/NewClub.h"
#include "server/competition/Cups.h"
#include "server/competition/WorldCups.h"
#include "server/office/Office.h"

#include <algorithm>
#include <stdexcept>

// Returns a function for Host::world that gives a new manager a club which has been played for a while:
//   village   a small town
//   city      a town without a free plot
//   champion  a city in the middle of a cup
//   nation    a city whose manager leads a national team in a world cup that has just begun
//   veteran   a city whose first season is over
inline std::function<void(server::Office&)> played(std::string_view name)
{
    struct World {
        std::string_view name;
        int stadiumLevel;
        double money;
        int gems;
        int leagueLevel = 1;
        int days = 5; // since the club's season began
        bool leadsNation = false;
    };
    static constexpr World WORLDS[] { { "village", 4, 100000, 200 }, { "city", 28, 5000000, 1000 },
        { "champion", 28, 5000000, 1000, 6, 9 }, { "nation", 28, 5000000, 1000, 1, 5, true },
        { "veteran", 28, 5000000, 1000, 6, 14 } };
    const auto* const world = std::ranges::find(WORLDS, name, &World::name);
    if (world == std::end(WORLDS))
        throw std::runtime_error("There is no world " + std::string(name));
    return [world](server::Office& office) {
        const auto club = office.club;
        const auto gems = world->gems - office.gems();
        const auto young = server::createClub(office.rules, club->teamId, world->leagueLevel, office.now);
        club->level = world->leagueLevel;
        club->players = young->players;
        club->country = "us";
        club->money = world->money;
        office.earnGems(gems);
        server::buildTown(*club, office.rules, world->stadiumLevel, office.now);
        server::League(office).startSeason(club->teamId, office.now - world->days * server::Time::DAY);
        server::Cups(office).advance();
        server::Fixtures(office).playDue(club->teamId);
        if (world->leadsNation)
            server::WorldCups(office).enter();
        // The money for the tickets of the past matches has been collected.
        for (const auto& building : club->buildings)
            building->moneyTickets = 0;
    };
}
