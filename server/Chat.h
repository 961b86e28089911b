#pragma once

#include "server/Fixtures.h"
#include "server/Guilds.h"

namespace server {

// What the members of a guild write to each other, by the time when it shows. Clubs that nobody plays talk, too, and
// spare heals for those who ask.
class Chat : public Desk {
public:
    static constexpr auto JOIN = "join";
    static constexpr auto LEAVE = "leave";
    static constexpr auto RIGHT = "right";
    static constexpr auto HEALS = "heals";
    static constexpr auto MATCH = "match";

    Chat(Office& office, Guild& guild);

    void add(int teamId, std::string_view type, std::string text, double time);
    // The one that a newcomer was to get.
    void takeBackTitle(int teamId);
    // By the manager.
    void write(std::string text);
    void tellOf(const Fixture& match);
    void askForHeals();
    // To a club that has asked for some.
    void giveHeal(int teamId);
    // Those that the club has got since it last looked. A line that shows one may be gone by then.
    int takeHeals(int teamId);

    // What the manager has not read: he tells the number of the last line that he knows.
    Value read(double since);
    int countUnread() const;

private:
    const GuildMember* pickOther(Dice& dice) const;
    // That one club has given the other a heal.
    void countHeal(int from, int to);
    void talk();
    void save();
    template <class F> int forEachShown(F call) const;
    std::string readerId(const std::string& teamId) const;
    int lastRead(const std::string& teamId) const;

    Guild& _guild;
    Value _room;
};

}
