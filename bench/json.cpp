/*
 * Compares two JSON parsers on one large text of the kind the server sends. The text is built
 * once, before the measure, so building it isn't timed. The printed number is a ratio, not a time:
 * 2 means that runtime::readJson() needs half the time of nlohmann.
 */
#include "Bench.h"

#include "runtime/Json.h"

#include <nlohmann/json.hpp>

using runtime::Value;

// Returns what the server answers for a league: clubs with their players, some 4 MB.
static std::string league()
{
    Value clubs;
    for (int club = 0; club < 415; ++club) {
        Value players;
        for (int i = 0; i < 45; ++i) {
            // Ids run on from club to club: player 3 of club 2 gets 2 * 45 + 3 = 93, and the last
            // of all gets 18,674.
            const int id = club * 45 + i;
            players.push(Value::record({ { "playerId", id }, { "name", "Mike O'Hara " + std::to_string(id) },
                { "post", i % 2 ? "quarterback" : "linebacker" }, { "age", 18 + id % 17 }, { "energy", 99.5 - id % 40 },
                { "quality", id * 0.001234567 }, { "injuredUntil", nullptr }, { "onMarket", id % 9 == 0 },
                { "card", "yellow" }, { "salary", 1200 + id },
                { "skills", Value::list({ 12, 45, id % 100, 7.25, 31, 64, 80, 5 }) } }));
        }
        clubs.push(Value::record({ { "teamId", "t" + std::to_string(club) }, { "name", "Königstein 🏈 Bears" },
            { "stadium", Value::record({ { "level", 7 }, { "seats", 45000 }, { "builtAt", 1386633600000.0 } }) },
            { "players", players } }));
    }
    return writeJson(Value::record({ { "data", clubs } }));
}

int main(int argc, char** argv)
{
    const Bench bench(argc, argv);
    const std::string text = league();
    bench.measure("json-vs-nlohmann", [&] {
        // The time includes freeing the parsed value, since Bench::time() drops the result before
        // it reads the clock again.
        const double theirs = Bench::median(15, [&] { return nlohmann::json::parse(text); });
        const double ours = Bench::median(15, [&] { return runtime::readJson(text); });
        return theirs / ours;
    });
}
