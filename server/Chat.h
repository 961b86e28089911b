#pragma once

#include "server/Fixtures.h"
#include "server/Guilds.h"

namespace server {

// A line of a chat. Its fields have the names that the game reads.
struct ChatLine : Model {
    int teamId = 0; // of the writer
    std::string type; // one of the constants in Chat; empty for a text
    std::string text; // depends on the type, such as the club that gets a heal
    double time = 0; // at which the line appears

    const Fields& fields() const override;
};

struct ChatRoom : Model {
    std::vector<Ref<ChatLine>> lines;
    int dropped = 0; // number of lines that had to make room for later ones
    Value owedHeals = Value::record(); // heals in dropped lines that their receivers hadn't read, by team id
    double nextTime = 0; // of the next line by a club that nobody plays
    int lastText = 0; // number of the text in the last such line

    const Fields& fields() const override;
};

// The chat of a guild. Lines are sorted by the time at which they appear, which may be in the future. Clubs that nobody
// plays write lines, too, and give heals to members who ask for some.
class Chat : public Desk {
public:
    static constexpr auto JOIN = "join";
    static constexpr auto LEAVE = "leave";
    static constexpr auto RIGHT = "right";
    static constexpr auto HEALS = "heals";
    static constexpr auto MATCH = "match";

    Chat(Office& office, Guild& guild);

    void add(int teamId, std::string_view type, std::string text, double time);
    // Removes the line that was to announce the promotion of a newcomer.
    void removePendingTitle(int teamId);
    // Adds a line by the manager.
    void write(std::string text);
    void shareMatch(const Fixture& match);
    void askForHeals();
    // Gives a heal to a club that has asked for some.
    void giveHeal(int teamId);
    // Returns how many heals the club has got since the last time, also those whose lines have been dropped meanwhile.
    int takeHeals(int teamId);

    // Returns the lines after number `since`, the last one that the manager knows.
    Value read(double since);
    int countUnread() const;

private:
    const GuildMember* pickOther(Dice& dice) const;
    // Adds a heal to the tallies of both clubs.
    void countHeal(int from, int to);
    void talk();
    void save();
    template <class F> int forEachShown(F call) const;
    std::string readerId(const std::string& teamId) const;
    int lastRead(const std::string& teamId) const;

    Guild& _guild;
    Ref<ChatRoom> _room;
};

}
