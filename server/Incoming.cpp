#include "server/Incoming.h"

#include "runtime/DataError.h"
#include "runtime/Json.h"
#include "runtime/Text.h"

#include <algorithm>

namespace server {

namespace {

    struct Input {
        std::string_view path;
        std::string_view field;
        std::string_view length; // by its name in the game's configuration
    };
    constexpr Input INPUTS[] { { "/teams/edit", "name", "teamName" }, { "/guilds", "name", "guildName" },
        { "/guilds", "description", "guildDescription" }, { "/chats", "message", "chatMessage" },
        { "/chats", "m", "chatMessage" } };

    struct Limit {
        std::string_view path;
        std::size_t bytes;
    };
    // What holds more than a few words and numbers.
    constexpr Limit LIMITS[] { { "/save", 500'000 }, { "/log/error", 500'000 }, { "/connect", 100'000 },
        { "/strategy", 50'000 }, { "/strategy/group", 50'000 }, { "/matches/test", 50'000 }, { "/players", 50'000 } };
    constexpr std::size_t USUAL_LIMIT = 4000;

    constexpr std::size_t DEEPEST = 100;
    // Clubs by their ids, and the manager's own where none is named.
    constexpr std::string_view CLUBS[] { "teamId", "teamId1", "teamId2", "selectedTeamId" };

}

Value checked(std::string_view path, const Value& fields, const Value& lengths)
{
    const auto* const limit = std::ranges::find(LIMITS, path, &Limit::path);
    const auto most = limit == std::end(LIMITS) ? USUAL_LIMIT : limit->bytes;
    Value sound = fields;
    for (const auto& [name, value] : fields.entries()) {
        const auto text = value.text();
        if (text.size() > most)
            throw DataError("A field is too long.");
        if (std::ranges::count(CLUBS, name) && !(value.toNumber() >= 1))
            throw DataError("There is no such club.");
    }
    // A match that is told of in a chat is data.
    const bool isWritten = fields["type"].text() != "match";
    for (const auto& input : INPUTS)
        if (const auto length = lengths[input.length]; input.path == path && isWritten && fields.has(input.field))
            sound.set(input.field, slice16(fields[input.field].text(), 0, std::size_t(length.number(USUAL_LIMIT))));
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
