#pragma once

#include "server/Forward.h"

#include <string>
#include <vector>

namespace server {

// What a manager has written, on one line, without characters that nobody sees or that turn the direction of the text
// around them. Empty when nothing of it shows.
std::string readable(std::string_view written);

// Who bears which name, of clubs or of guilds. Those that a reader takes for the same can't belong to two.
class Names {
public:
    static constexpr auto CLUBS = "clubName";
    static constexpr auto GUILDS = "guildName";

    Names(Store& store, std::string_view kind)
        : _store(store)
        , _kind(kind)
    {
    }

    // 0 when nobody else bears it.
    int ownerOf(const std::string& name, int besides = 0) const;
    void give(const std::string& name, int owner);
    void takeBack(const std::string& name, int owner);

private:
    Store& _store;
    std::string_view _kind;
};

}
