#pragma once

#include "core/Model.h"
#include "server/Forward.h"

#include <set>
#include <span>
#include <string>

namespace server {

// A kind of record in the store. What is saved under a name that is not in the table of kinds, or as another class, is
// refused: every record that lasts is known here.
struct Kind {
    std::string_view name;
    // Null for plain data, in which fields that a program doesn't know stay as they are.
    const core::ModelType* type = nullptr;

    // Throws a logic_error when there is none.
    static const Kind& named(std::string_view name);
    static std::span<const Kind> all();
    // What this program can keep: "club", "club.players", "club.players.age" and so on. A file in which a newer program
    // keeps more would lose it here.
    static const std::set<std::string, std::less<>>& contents();
    static constexpr auto CONTENTS = "contents"; // the kind of the one record with that list
};

}
