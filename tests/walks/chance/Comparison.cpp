/*
 * Checks that the running game and the server agree about one club. Both sides are turned into
 * sets of text lines, and a line that one set has and the other lacks is a difference. The two
 * linesOf must therefore write the same fields in the same order; a field that is added to one has
 * to be added to the other. compare takes the game as it is, while compareReloaded has it load the
 * club again first, and both hand what they find to the report.
 */
#include "Comparison.h"

#include "framework/Member.h"
#include "framework/MiniGameMember.h"
#include "game/building/CBuilding.h"
#include "game/strategy/CStrategy.h"
#include "game/team/CTeam.h"
#include "runtime/Numbers.h"
#include "server/office/Office.h"

#include <cmath>

using namespace runtime;

using Lines = std::set<std::string>;

template <class... Parts> static std::string line(const Parts&... parts)
{
    // Both sides format their values through Value, so equal values give equal text whatever their
    // C++ types are.
    std::string line;
    ((line += Value(parts).toText() + " "), ...);
    return line;
}

static Lines linesOf(game::CMain& game, const server::Club& like)
{
    const auto& team = *game.team;
    // Money is rounded down on both sides, so 100.2 and 100.9 count as equal.
    Lines lines { line("club", team.teamId, team.name()), line("coins", std::floor(team.money())),
        line("gems", team.premium()), line("heals", team.heals()), line("builders", team.builders()) };
    for (const auto& building : game.cbuilding->buildings)
        if (building->buildingId)
            lines.insert(line("building", building->buildingId, building->position, building->typeName(),
                building->level, building->isUnderConstruction()));
    for (const auto& player : team.players) {
        auto text = line("player", player->playerId, player->position, player->post);
        // The names of the values come from the server's first player, so the server's club needs
        // at least one if the game's team has players.
        for (const auto& [name, value] : like.players.at(0)->caracs)
            text += line(name, std::floor(player->get(name).number(0)));
        lines.insert(text);
    }
    for (const auto& plan : game.cstrategy->groups) {
        lines.insert(line("plan", plan->groupId, plan->name, plan->enabled));
        for (const auto& play : plan->strategies)
            lines.insert(line("play", play->strategyId, play->type, play->enabled));
    }
    return lines;
}

static Lines linesOf(const server::Office& office, bool withPlans)
{
    const auto& club = *office.club;
    Lines lines { line("club", club.teamId, club.name), line("coins", std::floor(club.money)),
        line("gems", office.gems()), line("heals", club.heals), line("builders", club.builders) };
    for (const auto& building : club.buildings)
        if (building->buildingId)
            lines.insert(line("building", building->buildingId, building->position, building->type, building->level,
                building->buildingTime > 0));
    for (const auto& player : club.players) {
        auto text = line("player", player->playerId, player->position, player->post);
        for (const auto& [name, value] : player->caracs)
            text += line(name, std::floor(value));
        lines.insert(text);
    }
    if (!withPlans)
        return lines;
    const auto& plays = club.plans->strategies;
    for (const auto& plan : club.plans->groups)
        // The game hides plans without plays, which it deletes later.
        if (std::ranges::count(plays, plan->groupId, [](const auto& play) { return play->groupId; }))
            lines.insert(line("plan", plan->groupId, plan->name, plan->enabled));
    for (const auto& play : plays)
        lines.insert(line("play", play->strategyId, play->type, play->enabled));
    return lines;
}

static std::string without(const Lines& lines, const Lines& others)
{
    // Each side is cut to 600 characters, which keeps a report short if much differs.
    std::string text;
    for (const auto& line : lines)
        if (!others.contains(line))
            text += line + "| ";
    return text.substr(0, 600);
}

void Comparison::compare() { report("shown", difference()); }

void Comparison::compareReloaded()
{
    std::string found;
    // Tries twice, since a match may end just after the club was loaded.
    for (int attempt = 0; attempt < 2 && _device.game(); ++attempt) {
        auto& game = *_device.game();
        game.cteam->loadTeam().silent();
        game.cbuilding->loadBuildings().silent();
        game.cstrategy->loadStrategies().silent();
        // Gives the three loads time to arrive before the game is looked at again.
        _device.pass(3s);
        found = difference();
        if (found.empty())
            break;
    }
    report("loaded", found);
}

void Comparison::report(const std::string& kind, const std::string& found)
{
    if (!found.empty())
        _report.fail("other-than-" + kind, found);
}

std::string Comparison::difference()
{
    auto* const game = _device.game();
    // Without a game, or with a guest, there is nothing to compare, which counts as no difference.
    if (!game || _device.isGuest())
        return {};
    const auto& memberId = game->member->me->memberId;
    if (!_device.hasStartedOver() && !_memberId.empty() && _memberId != memberId)
        _report.fail("club-lost", memberId + " plays instead of " + _memberId);
    // The new id is remembered even after a failure, so one change of club is reported once.
    _memberId = memberId;
    // Looking at the club moves it on in time, which the game doesn't know of. The exception takes that back.
    struct Seen { };
    auto& host = _device.host();
    Lines shown, kept;
    try {
        // The lambda always leaves by an exception and never returns its int. The sets are
        // declared outside, so they outlast it; other exceptions than Seen pass on to the caller.
        host.store().atomically([&]() -> int {
            server::Session session { host, host.store(), host.now(), memberId };
            server::Office office(session);
            office.advance();
            // The game has no plans until the manager looks at them.
            kept = linesOf(office, !game->cstrategy->groups.empty());
            // This has to happen in here, since the office and its club end with the lambda.
            shown = linesOf(*game, *office.club);
            throw Seen();
        });
    } catch (const Seen&) {
    }
    // A changed value appears on both sides: "coins 120" in what the game shows, and "coins 100"
    // in what the server has.
    const auto only = without(shown, kept), missing = without(kept, shown);
    return only.empty() && missing.empty() ? "" : "the game shows " + only + "and the server has " + missing;
}
