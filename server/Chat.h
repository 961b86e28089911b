#pragma once

#include "server/Guilds.h"

namespace server {

class Dice;

// What the members of a guild write to each other, by the time when it shows. Clubs that nobody plays talk, too, and
// spare heals for those who ask.
class Chat {
public:
    static constexpr auto JOIN = "join";
    static constexpr auto LEAVE = "leave";
    static constexpr auto RIGHT = "right";
    static constexpr auto HEALS = "heals";

    Chat(Office& office, const Guild& guild);

    void add(int teamId, std::string_view type, std::string text, double time);
    // By the player. Without a text it asks for heals; with the id of a club it gives one.
    void write(std::string_view type, const std::string& text);

    // What the player has not read: he tells the number of the last line that he knows.
    Value read(double since);
    int countUnread() const;

private:
    const GuildMember* pickOther(Dice& dice) const;
    void talk();
    void save();
    template <class F> int forEachShown(F call) const;
    std::string readerId() const;

    Office& _office;
    const Guild& _guild;
    Value _room;
};

}
