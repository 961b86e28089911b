#pragma once

#include "runtime/Value.h"
#include "server/Forward.h"

#include <span>

namespace server {

// Of what managers name.
constexpr std::size_t LONGEST_NAME = 50;

// What may come in under a name, made by the functions below.
struct Field {
    std::string_view name;
    enum { Text, Line, Flag, Number, Club, Data } kind = Text;
    double least = 0;
    double most = 0; // of a text, its length
    std::string_view input {}; // of the game, by the name of its length in the configuration
};

// Cut to so many characters.
constexpr Field text(std::string_view name, std::size_t most = LONGEST_NAME, std::string_view input = {})
{
    return { name, Field::Text, 0, double(most), input };
}
// What others read, see readable().
constexpr Field line(std::string_view name, std::size_t most = LONGEST_NAME, std::string_view input = {})
{
    return { name, Field::Line, 0, double(most), input };
}
// Some texts with commas between them.
constexpr Field several(std::string_view name) { return text(name, 4000); }
constexpr Field flag(std::string_view name) { return { name, Field::Flag }; }
// The nearest in its range; what is none is missing.
constexpr Field number(std::string_view name, double least, double most)
{
    return { name, Field::Number, least, most };
}
constexpr Field id(std::string_view name) { return number(name, -2e9, 2e9); }
// By its id. The manager's own where none is named.
constexpr Field club(std::string_view name) { return { name, Field::Club, 1, 2e9 }; }
// JSON, which no game sends longer.
constexpr Field record(std::string_view name) { return { name, Field::Data, 0, 50'000 }; }

// In a call that a manager may also make for the national team that he leads.
constexpr Field SELECTED_TEAM = club("selectedTeamId");
// What each call may have: its verb and the form of its reply, the session, the call's number in it, and the last
// message that has arrived.
constexpr Field COMMON[] { text("method"), text("amf"), text("sid"), text("qid"), id("pid") };

// All that a request brings, as texts. Throws a DataError for more fields than any game sends: reading them would hold
// up everybody else.
Value readFields(std::string_view form);

// Those fields, each as a value of its kind, and nothing else. The lengths are those of the configuration. Throws a
// DataError for what no game sends.
Value checked(std::span<const Field> fields, const Value& form, const Value& lengths);

// Data in a text. Nested so that it can be kept within other data.
Value readData(const Value& text);

}
