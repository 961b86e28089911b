#pragma once

#include "server/competition/Fixtures.h"
#include "server/guild/Guilds.h"

namespace server {

// A line of a chat. Its fields have the names that the game reads.
struct ChatLine : Model {
    int teamId = 0; // of the writer
    std::string type; // one of the constants in Chat; empty for a text
    // What the line says, or what the constant of its type tells. Clubs that nobody plays write the key of a text.
    std::string text;
    double time = 0; // at which the line appears, in milliseconds since 1970

    const Fields& fields() const override;
};

struct ChatRoom : Model {
    std::vector<Ref<ChatLine>> lines;
    int dropped = 0; // number of lines that had to make room for later ones
    Value owedHeals = Value::record(); // heals in dropped lines that their receivers hadn't got, by team id
    Value takenHeals = Value::record(); // number of the last line when a club last got heals, by team id
    double nextTime = 0; // when a club that nobody plays next writes without being asked
    int lastText = 0; // number of the last text that such a club wrote without being asked, from 0

    const Fields& fields() const override;
};

// The chat of a guild. Lines are sorted by the time at which they appear, which may be in the future. Clubs that nobody
// plays write lines, too, and give heals to members who ask for some.
class Chat : public Desk {
public:
    // Types of lines, and what their texts hold.
    static constexpr auto JOIN = "join"; // title of the new member
    static constexpr auto LEAVE = "leave"; // title that the member had
    static constexpr auto RIGHT = "right"; // new title of the member
    static constexpr auto HEALS = "heals"; // id of the club that gets a heal; empty when the writer asks for heals
    static constexpr auto MATCH = "match"; // the match as JSON

    Chat(Office& office, Guild& guild);

    void add(int teamId, std::string_view type, std::string text, double time);
    // Removes the line that was to announce the promotion of a newcomer.
    void removePendingTitle(int teamId);
    // Adds a line by the manager.
    void write(std::string text);
    void shareMatch(const Fixture& match);
    // Throws when the manager has asked a short while ago.
    void askForHeals();
    // Gives one of the manager's heals to a club. Throws when he has none, when that club hasn't asked, or has got
    // enough, or the manager has given it one since it asked.
    void giveHeal(int teamId);
    // Returns how many heals the club was given since this was last called, for the caller to add to the club.
    int takeHeals(int teamId);

    // Returns the lines after number `since`, the last one that the manager's game knows, or 0 for all lines. Also adds
    // the heals that his club was given.
    Value linesAfter(double since);
    Value read(double since); // like linesAfter(), but also marks all lines as read
    int countUnread() const; // without the manager's own lines

private:
    // Chooses a member that nobody plays; null when there is none.
    const GuildMember* pickOther(Dice& dice) const;
    // Adds a heal to the tallies of both clubs.
    void countHeal(int from, int to);
    void talk(); // adds the next line of a club that nobody plays
    void save();
    // Calls `call` with the number of each line that has appeared, and the line. Returns the last number.
    template <class F> int forEachShown(F call) const;
    std::string readKey(const std::string& teamId) const; // under which the store keeps lastRead()
    int lastRead(const std::string& teamId) const; // number of the last line that the club has read
    int lastTaken(const std::string& teamId) const; // the club has got all heals up to the line of this number

    Guild& _guild;
    Ref<ChatRoom> _room;
};

}
