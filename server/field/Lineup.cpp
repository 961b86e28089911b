/*
 * Answers who stands where by searching the `positions` of the player records, which map a
 * formation to a slot. A substitution moves slots from the leaving player's record to those of
 * others, so at() and starts() follow it without further bookkeeping.
 */
#include "server/field/Lineup.h"

#include "server/club/Club.h"
#include "server/field/Duties.h"

#include <algorithm>

namespace server {

Lineup::Lineup(const Club& club)
    : _teamId(club.teamId)
    , _players(Value::list())
{
    for (const auto& player : club.players)
        _players.push({ { "playerId", player->playerId }, { "name", player->name }, { "post", player->post },
            { "positions", player->positions } });
}

Value Lineup::at(std::string_view formation, int slot) const
{
    const Value* found = &_players[slot % std::max(int(_players.size()), 1)];
    for (const Value& player : _players.items())
        if (player["positions"][formation] == Value(slot))
            found = &player;
    return { { "playerId", (*found)["playerId"] }, { "name", (*found)["name"] }, { "post", (*found)["post"] } };
}

bool Lineup::starts(int playerId) const
{
    // Keys of kick formations begin with S: a player with just S1 doesn't count, one with S1 and
    // D1 does.
    return std::ranges::any_of(_players.items(), [&](const Value& player) {
        return player["playerId"] == Value(playerId)
            && std::ranges::any_of(
                player["positions"].entries(), [](const auto& place) { return place.key[0] != 'S'; });
    });
}

void Lineup::replace(const Value& playerId, const Worth& worth)
{
    const auto count = int(_players.size());
    int place = 0;
    while (place < count && _players[place]["playerId"] != playerId)
        ++place;
    const Value replaced = _players[place];
    // Substitutes are sought formation by formation, so his places may go to different players. A
    // candidate must not have a place in that formation yet, since a record holds one slot for
    // each.
    for (const auto& [formation, slot] : replaced["positions"].entries()) {
        // Best is a player with the same post, then one who does much of the same, then anybody from that side of the
        // ball.
        const auto fit = [&](const Value& player) {
            const auto post = player["post"].text(), former = replaced["post"].text();
            return std::tuple(
                post == former, sharedDuties(formation, post, former), sharedDuties(formation, post, post) > 0);
        };
        const auto isBetter = [&](const Value& one, const Value& other) {
            const auto first = fit(one), second = fit(other);
            return first != second ? first > second
                                   : worth && worth(one, formation, slot) > worth(other, formation, slot);
        };
        int substitute = -1;
        for (int other = 0; other < count; ++other) {
            const Value& player = _players[other];
            if (other == place || player["isOut"].flag() || player["positions"].has(formation))
                continue;
            if (substitute < 0 || isBetter(player, _players[substitute]))
                substitute = other;
        }
        // With nobody free he keeps this place, and at() still returns him although he gets marked
        // as out.
        if (substitute < 0)
            continue;
        _players.at(substitute).at("positions").set(formation, slot);
        _players.at(place).at("positions").remove(formation);
    }
    // The mark bars him from coming back as a substitute in later calls.
    if (place < count)
        _players.at(place).set("isOut", true);
}

}
