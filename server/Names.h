#pragma once

#include "server/Forward.h"

#include <string>
#include <vector>

namespace server {

// Returns the text on one line, without invisible characters and without those that change the direction of the text
// around them. Empty when nothing visible remains.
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

    // Returns 0 when nobody except `besides` owns the name.
    int ownerOf(const std::string& name, int besides = 0) const;
    void add(const std::string& name, int owner);
    void remove(const std::string& name, int owner);

private:
    Store& _store;
    std::string_view _kind;
};

}
