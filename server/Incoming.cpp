#include "server/Incoming.h"

#include "runtime/DataError.h"
#include "runtime/Json.h"
#include "runtime/Text.h"

#include <algorithm>
#include <cmath>

namespace server {

namespace {

    // A number is taken as the nearest in its range, and what is none as missing.
    struct Range {
        std::string_view field;
        double least;
        double most;
    };
    constexpr Range RANGES[] { { "limit", 0, 100 }, { "offset", 0, 1e6 }, { "nb", 0, 1000 }, { "quantity", 0, 1e6 },
        { "money", 0, 1e9 }, { "value", 0, 1e9 }, { "quality", 0, 1e9 }, { "level", 0, 1e6 }, { "bonus", 0, 1 },
        { "moral", 0, 100 }, { "pointsRequired", 0, 1e9 }, { "requiresPoints", 0, 1e9 }, { "maxTeams", 0, 100 },
        { "startTime", 0, 1e9 }, { "position", -1, 1e6 }, { "position1", -1, 1e6 }, { "position2", -1, 1e6 } };

    // A text is cut to so many characters. The first row that fits counts; an empty path or field stands for any.
    struct Length {
        std::string_view path;
        std::string_view field;
        std::size_t most;
        std::string_view input {}; // of the game, by the name of its length in the configuration
    };
    constexpr Length LENGTHS[] { { "/teams/edit", "name", 50, "teamName" }, { "/guilds", "name", 50, "guildName" },
        { "/guilds", "description", 255, "guildDescription" }, { "/chats", "message", 500, "chatMessage" },
        { "/chats", "m", 500, "chatMessage" }, { "/save", "data", 500'000 }, { "/save", "actions", 500'000 },
        { "/log/error", "", 200'000 }, { "/strategy", "strategy", 50'000 }, { "/strategy/group", "group", 50'000 },
        { "/matches/test", "strategy", 50'000 }, { "/players", "player", 50'000 }, { "/connect", "friends", 10'000 },
        { "", "receipt", 100'000 }, { "", "signedData", 100'000 }, { "", "pseudo", 50 }, { "", "country", 10 },
        { "", "lang", 20 }, { "", "deviceId", 200 }, { "", "device", 200 }, { "", "login", 500 }, { "", "", 4000 } };

    constexpr std::size_t DEEPEST = 100;
    // Clubs by their ids, and the manager's own where none is named.
    constexpr std::string_view CLUBS[] { "teamId", "teamId1", "teamId2", "selectedTeamId" };
    // What a manager may do for the national team that he leads.
    constexpr std::string_view NATIONAL[] { "/players", "/trainings", "/strategy", "/teams/heals" };

}

static Value checked(std::string_view path, std::string_view name, const Value& value, const Value& inputs)
{
    if (std::ranges::count(CLUBS, name) && !(value.toNumber() >= 1))
        throw DataError("There is no such club.");
    if (const auto* const range = std::ranges::find(RANGES, name, &Range::field); range != std::end(RANGES)) {
        const double number = value.toNumber(), nearest = std::clamp(number, range->least, range->most);
        return std::isnan(number) ? Value() : number == nearest ? value : Value(Value(nearest).toText());
    }
    const auto* const length = std::ranges::find_if(LENGTHS, [&](const Length& each) {
        return (each.path.empty() || each.path == path) && (each.field.empty() || each.field == name);
    });
    const auto most = std::size_t(inputs[length->input].number(double(length->most)));
    return value.text().size() > most ? Value(slice16(value.text(), 0, most)) : value;
}

Value checked(std::string_view path, const Value& fields, const Value& inputs)
{
    const bool isNational
        = std::ranges::any_of(NATIONAL, [&](std::string_view start) { return path.starts_with(start); });
    // A match that is told of in a chat is data, and nothing that somebody writes.
    const auto place = fields["type"].text() == "match" ? "" : path;
    Value sound = Value::record();
    for (const auto& [name, value] : fields.entries())
        if (Value kept = checked(place, name, value, inputs);
            !kept.isUndefined() && (isNational || name != "selectedTeamId"))
            sound.set(name, std::move(kept));
    return sound;
}

static std::size_t depthOf(const Value& data)
{
    std::size_t deepest = 0;
    for (const Value& item : data.items())
        deepest = std::max(deepest, depthOf(item));
    for (const auto& [key, value] : data.entries())
        deepest = std::max(deepest, depthOf(value));
    return deepest + 1;
}

Value readData(const Value& field)
{
    Value data = readJson(field.text());
    if (depthOf(data) > DEEPEST)
        throw DataError("The data nests too deeply.");
    return data;
}

}
