/*
 * Compares the figures that the game works out for display with those that its server counts with,
 * so that the two sets of formulas cannot drift apart unnoticed. One test goes through the levels
 * of buildings and leagues, the other gives the club random states. For the latter the club is
 * changed in the host's store, the game loads it through its usual requests, and a freshly opened
 * office then provides the server's view of the same moment. References into an office last only
 * until the next one is opened.
 */
#include "Rounds.h"
#include "Seed.h"
#include "StartTest.h"
#include "Worlds.h"
#include "core/ServerTimes.h"
#include "edition/USPlayer.h"
#include "game/C.h"
#include "game/building/CBuilding.h"
#include "game/league/League.h"
#include "game/team/CTeam.h"
#include "server/club/Dice.h"
#include "server/club/NewClub.h"
#include "server/competition/Knockout.h"
#include "server/office/Rivals.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace {

// What the game shows, and what its server counts with.
struct Figure {
    // Takes numbers and truth values of any type, so that the lists below need no casts. A shown
    // value that isn't set counts as 0; a kept one is taken as it is.
    Figure(const char* name_, auto shown_, auto kept_)
        : name(name_)
        , shown(isSet(double(shown_)) ? double(shown_) : 0)
        , kept(double(kept_))
    {
    }
    const char* name;
    double shown, kept;
};

struct FiguresTest : StartTest {
    FiguresTest()
    {
        // The world has to be chosen before the start, which loads the club from it.
        host.world = played("village");
        start();
        program.loop.advance(2s);
    }
    CMain& main() { return static_cast<CMain&>(game()); }
    // Replaces the previous session and office, so rules and club must be fetched again after each
    // call. The office is brought up to the present before it is handed out.
    server::Office& open()
    {
        session.emplace(host, host.store(), host.now(), main().memberId());
        office.emplace(*session);
        office->advance();
        return *office;
    }
    // Returns the club as another manager sees it.
    Value visit(int teamId) { return host.callAs("another", "GET /teams", { { "teamId", teamId } }); }
    // Gives the manager any players and buildings, in any state.
    void change(server::Dice& dice)
    {
        // Mostly picks something in between, but at times exactly one of the bounds, which chance
        // alone would hardly hit: no energy at all, say, or a full store.
        const auto any = [&](double least, double most) {
            return dice.number(3) ? dice.between(least, most) : dice.number(2) ? least : most;
        };
        const auto& rules = open().rules;
        const double now = office->now;
        auto& club = *office->club;
        club.level = 1 + dice.number(server::OTHERS_LEVELS);
        club.players = server::createClub(rules, 1 + dice.number(server::OTHER_CLUBS), club.level, now)->players;
        for (const auto& player : club.players) {
            player->energy = any(0, 100);
            player->updateTime = now - any(0, C::DAY);
            player->injuryTime = dice.number(3) ? 0 : now + any(-C::DAY, C::DAY);
            player->salary = int(any(0, player->maxSalary));
        }
        server::buildTown(club, rules, int(any(0, 30)), now);
        for (const auto& building : club.buildings) {
            building->level = int(any(1, rules.building(building->type)["levelMax"].number()));
            building->productionTime = now - any(0, C::DAY);
            if (!dice.number(3)) {
                // A building under work still has the level below the one it is to reach. Lowering
                // it here keeps the goal within levelMax, and a level of 1 becomes 0, a building
                // that is only just being put up.
                --building->level;
                // Chooses between a short and a very long span, so that some works can run out
                // during the 5.5 seconds below and others are far from done.
                building->buildingTime = now + C::SECOND * dice.number(dice.number(2) ? 10 : 1000000);
            }
        }
        club.money = std::floor(any(0, club.capacity(rules)));
        club.heals = 10000;
        // Must come before the game loads, or it would get the club as it was.
        host.store().save("club", club.teamId, club);
        main().cteam->loadTeam();
        main().cbuilding->loadBuildings();
        program.loop.advance(5500ms);
    }
    static void compare(std::initializer_list<Figure> figures)
    {
        // The tolerance is relative for large figures and absolute for those below 1: 1e-9 for
        // 0.5, but 0.001 for a million.
        for (const auto& [name, shown, kept] : figures)
            EXPECT_NEAR(shown, kept, 1e-9 * std::max(std::abs(kept), 1.0)) << name;
    }

    // The office is built on the session, which is declared first and so outlives it.
    std::optional<server::Session> session;
    std::optional<server::Office> office;
};

// Returns by how many levels the game says that a club rises.
int rise(int level, int place)
{
    League league;
    league.level = unsigned(level);
    league.maxLevel = unsigned(server::OTHERS_LEVELS);
    return league.riseOf(place);
}

}

TEST_F(FiguresTest, AgreeWithTheServerOnEachLevel)
{
    const auto& rules = open().rules;
    // The level also serves to try the plots, which count from 0: level 1 asks for plot 0, and the
    // last level for plot levelMax - 1.
    for (const auto& [name, type] : main().cbuilding->buildingTypes)
        for (int level = 1; level <= type->levelMax; ++level) {
            SCOPED_TRACE(name + std::to_string(level));
            compare({
                { "cost", type->cost(level), rules.cost(name, level) },
                { "time", type->time(level), rules.time(name, level) },
                { "value", type->value(level), rules.value(name, level) },
                { "production", type->production(level), rules.production(name, level) },
                { "number", type->maxInstances(level), rules.allowed(name, level) },
                { "next stadium", type->nextStadiumLevel(level), rules.nextStadiumLevel(name, level) },
                { "plot", type->isAvailablePosition(level - 1), rules.fits(name, level - 1) },
            });
        }
    for (int level = 1; level <= server::OTHERS_LEVELS; ++level) {
        server::Bracket bracket;
        bracket.level = level;
        bracket.startTime = host.now() + C::HOUR;
        const Value rewards = server::Knockout(*office).describe(bracket)["rewards"];
        // The server counts places from 1, but leagueReward() from 0, so the winner is place 1
        // here and 0 there.
        for (int place = 1; place <= int(C::LEAGUE_TEAMS); ++place) {
            SCOPED_TRACE(testing::Message() << "league " << level << ", place " << place);
            compare({
                { "skills", C::playersCaracsMax(unsigned(level)), rules.caracMax(level) },
                { "prize", C::leagueReward(level, place - 1), server::League::prize(rules, level, place) },
                { "rise", rise(level, place), rules.nextLevel(level, place) - level },
            });
        }
        for (const int step : { 1, 2, 4, 8, 16 })
            compare({ { "round", C::tournamentReward(level, step), rewards[std::to_string(step)].number(0) } });
    }
}

TEST_F(FiguresTest, AgreeWithTheServerAtAnyMoment)
{
    // The dice roll on from round to round, so the state in a failing round depends on all rounds
    // before it. The trace shows how many rounds were left, counting down.
    server::Dice dice(int(seedOr(1)));
    for (int round = rounds(50); round > 0; --round) {
        SCOPED_TRACE(round);
        change(dice);
        const auto& rules = open().rules;
        // The server's figures are all taken at this one moment, since energy and stocks grow with
        // time.
        const double now = office->now;
        auto& club = *office->club;
        const auto& team = *main().team;
        const auto& town = *main().cbuilding;
        const Value listed = server::Rivals(*office).describe(club.teamId);
        const Value visited = core::withTimesMoved(visit(club.teamId), now);
        // The game counts morale in percent and the server as a fraction, so 80 is compared with
        // 0.8. The average quality is rounded to hundredths, as the list of rivals gives it:
        // 3.14159 becomes 3.14.
        compare({
            { "capacity", team.moneyMax(), club.capacity(rules) },
            { "seats", team.spectatorsMax(), std::floor(club.total(rules, "stadium")) },
            { "scouting", town.getAuctionsProduction(), club.total(rules, "auctions") },
            { "war", town.getWarReward(), club.total(rules, "guild") },
            { "morale", team.moral() / 100, club.morale(rules) },
            { "quality", nearest(100 * team.averageQuality()) / 100, listed["quality"].number() },
            { "money", C::moneySellingPrice(int(team.money())), rules.moneyPrice(club.money) },
        });
        // Buildings are matched by their index, so both sides must keep them in the same order.
        for (std::size_t plot = 0; plot < club.buildings.size(); ++plot) {
            const auto& shown = *town.buildings[plot];
            const auto& kept = *club.buildings[plot];
            // A building whose time is up, or that isn't under work, costs nothing to finish.
            const double left = kept.isBusy() ? kept.buildingTime - now : 0;
            SCOPED_TRACE(shown.toString());
            compare({
                { "level", shown.level, kept.level },
                { "stock", shown.stock(), kept.stock(rules, now) },
                { "finishing", shown.acceleratePrice(), left > 0 ? rules.timePrice(left) : 0 },
            });
        }
        // Makes the payday due right now and starts from a known sum, so the difference is what it
        // brings: 1e9 + 300 afterwards means 300. This happens in the office's copy of the club
        // and isn't saved, so the game's figures stay as they were loaded.
        const double money = club.money = 1e9;
        club.salaryTime = now;
        club.advance(rules, now);
        if (club.stadiumLevel() >= C::salaryLevel()) // only then is there a sponsor
            compare({ { "payday", town.getFinanceBonus() - team.salary(), club.money - money } });
        for (std::size_t place = 0; place < team.players.size(); ++place) {
            const auto& shown = team.players[place];
            // The visitor's copy is found by its place in the list, the server's player by his id.
            const auto visitor = core::JSONUtils::fromJSON(make<USPlayer>(), visited["players"][place]);
            auto& kept = *club.find(shown->playerId);
            const double moral = dice.between(0, 100);
            compare({
                { "energy", shown->currentEnergy(), club.energyOf(rules, kept, now) },
                { "energy for others", visitor->currentEnergy(), club.energyOf(rules, kept, now) },
                { "quality", shown->quality(), kept.quality(rules) },
                { "morale", shown->moral() / 100, kept.morale(rules) },
            });
            // This changes the salary of the kept player, so it has to follow the comparison of
            // his morale.
            kept.agreeTo(rules, moral / 100);
            compare({ { "salary", shown->neededSalary(moral), kept.salary } });
        }
        // Both numbers are read before the healing, which changes the players and the balance.
        const int heals = Team::neededHeals(team.players), before = team.heals();
        main().cteam->healPlayers(team.players);
        program.loop.advance(1s);
        EXPECT_EQ(team.heals(), before - heals);
    }
}
