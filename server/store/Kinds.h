#pragma once

#include "core/Model.h"
#include "server/Forward.h"

#include <set>
#include <span>
#include <string>

namespace server {

// A kind of record in the store. Each kind is listed in server/Kinds.cpp, which knows all classes: the store refuses to
// save others, or models of another class.
struct Kind {
    std::string_view name;
    // Class of the model, also where the record is a list of such models. Null for plain data, in which unknown fields
    // survive.
    const core::ModelType* type = nullptr;

    // Throws a logic_error for an unknown kind.
    static const Kind& named(std::string_view name);
    static std::span<const Kind> all();
    // Everything that this program or an earlier one may have stored: "club", "club.players", "club.players.age" and so
    // on. A file that has more was written by a newer program, and saving to it would lose data.
    static const std::set<std::string, std::less<>>& contents();
    static constexpr auto CONTENTS = "contents"; // kind of the single record with the contents of the file
};

}
