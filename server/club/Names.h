#pragma once

#include "server/Forward.h"

#include <string>
#include <vector>

namespace server {

// Returns the text on one line, without characters that change the direction of the text around them, and without
// invisible ones, except those that join letters or emoji. Keeps only a few marks on each letter. Empty when nothing
// visible remains.
std::string readable(std::string_view written);

// The names of clubs or of guilds, and who owns them. Two names that look the same can't have different owners.
class Names {
public:
    static constexpr auto CLUBS = "clubName";
    static constexpr auto GUILDS = "guildName";

    Names(Store& store, std::string_view kind)
        : _store(store)
        , _kind(kind)
    {
    }

    // Returns the id of the club or guild that owns the name or one that looks the same; 0 when there is none except
    // `besides`.
    int ownerOf(const std::string& name, int besides = 0) const;
    void add(const std::string& name, int owner); // takes the name from another owner, so ask ownerOf() first
    void remove(const std::string& name, int owner); // does nothing when somebody else owns the name

private:
    Store& _store;
    std::string_view _kind;
};

}
