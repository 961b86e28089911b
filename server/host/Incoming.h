#pragma once

#include "runtime/Value.h"
#include "server/Forward.h"

#include <span>
#include <string>
#include <vector>

namespace server {

// Maximal number of characters in a name that a manager chooses.
constexpr std::size_t LONGEST_NAME = 50;

// A field that a call accepts. Create one with the functions below.
struct Field {
    std::string_view name;
    enum { Text, Line, Flag, Number, Club, Data } kind = Text;
    double least = 0;
    double most = 0; // for texts, the length
    std::string_view input {}; // input in the configuration whose maximal length, if there is one, replaces `most`
};

// A text, cut to `most` characters.
constexpr Field text(std::string_view name, std::size_t most = LONGEST_NAME, std::string_view input = {})
{
    return { name, Field::Text, 0, double(most), input };
}
// A text that other managers will read, cleaned by readable().
constexpr Field line(std::string_view name, std::size_t most = LONGEST_NAME, std::string_view input = {})
{
    return { name, Field::Line, 0, double(most), input };
}
// Several texts in one, separated by commas. The call gets them like this, and can split them with parts().
constexpr Field several(std::string_view name) { return text(name, 4000); }
constexpr Field flag(std::string_view name) { return { name, Field::Flag }; } // any text but "true" is false
// A number, clamped to its range. A text that is no number counts as missing.
constexpr Field number(std::string_view name, double least, double most)
{
    return { name, Field::Number, least, most };
}
constexpr Field id(std::string_view name) { return number(name, -2e9, 2e9); }
// The id of a club, a positive number; anything else throws a DataError. Without this field, most calls take the
// manager's own club.
constexpr Field club(std::string_view name) { return { name, Field::Club, 1, 2e9 }; }
// A record, sent as JSON. The call gets it parsed. The maximal length is more than the game ever sends.
constexpr Field record(std::string_view name) { return { name, Field::Data, 0, 50'000 }; }

// Accepted by calls that a manager can also make for the national team that he leads. Office checks that he leads it,
// and makes it `office.club` for the call.
constexpr Field SELECTED_TEAM = club("selectedTeamId");
// The price that the manager was shown. Office charges no more than that for the call.
constexpr Field SHOWN_PRICE = number("price", 0, 1e15);
// Accepted by every call: its verb, the format of the reply, the session, the number of the call in it, the number of
// the last message received, and the price.
constexpr Field COMMON[] { text("method"), text("amf"), text("sid"), text("qid"), id("pid"), SHOWN_PRICE };

// Returns the fields of a request as texts. Throws a DataError when there are more than any game sends, since reading
// them would delay everybody else.
Value readFields(std::string_view form);

// Returns the given fields and those of COMMON with values of their kinds, and drops all others. `lengths` has the
// maximal lengths of inputs from the configuration. Throws a DataError for values that no game sends.
Value checked(std::span<const Field> fields, const Value& form, const Value& lengths);

// Splits a text at its commas, and leaves out empty parts.
std::vector<std::string> parts(const Value& field);

// Parses JSON. Throws a DataError when it is broken, or nests too deeply to be stored inside other data.
Value readData(const Value& text);

}
