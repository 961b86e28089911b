#pragma once

#include "server/competition/Fixtures.h"

namespace server {

struct Guild;

// A war between two guilds, whose clubs attack each other. It has a preparation and a fight. If a manager has declared
// it, a search for an opponent comes first.
struct War : Model {
    int warId = 0;
    int guildId = 0; // guild that declared the war
    int opponentId = 0; // the other guild; can change until preparationTime
    // Milliseconds since 1970.
    double preparationTime = 0; // when the search for an opponent ends and the preparation begins
    double startTime = 0; // when the fight begins
    double endTime = 0;

    std::vector<int> teams; // clubs of `guildId` that fight
    std::vector<int> opponentTeams;
    std::vector<int> matches; // ids of the attacks
    int attacks = 0; // how many of the clubs that nobody plays have had their turn to attack
    bool counted = false; // true once the result is known, and counted by both guilds
    int lead = 0; // won attacks of `guildId` minus those of its opponent; 0 until `counted`
    std::vector<int> rewarded; // clubs that have got their reward
    Value paid = Value::record(); // scout points paid to each club, by team id
    Value names = Value::record(); // of both guilds by id, in case one of them is no more

    std::vector<int>& sideOf(const Guild& guild); // clubs of a guild in this war

    const Fields& fields() const override;
};

class Wars : public Desk {
public:
    using Desk::Desk;

    // Returns the war of the guild that hasn't ended yet; null without one.
    Ref<War> of(int guildId);
    // Declares a war. Two guilds of similar size that search at the same time meet each other. Throws when the
    // guild is at war already or too small, or when there is no suitable opponent.
    Ref<War> declare(const Guild& guild);
    // Describes a war from the side of a guild. If `war` is null, gives the result of the last one, but only to members
    // of the guild.
    Value describe(const Guild& guild, const Ref<War>& war);
    // Replaces a club that fights for the manager's guild, even if it has left the guild, by a member that doesn't
    // fight yet. Throws once the fight has begun.
    void swap(War& war, int teamId, int substitute);
    // Attacks a club with the manager's club. Throws when that isn't possible now.
    Ref<Fixture> attack(War& war, int teamId);

    // Gives the rewards for the last war of the manager's guild when it has ended. If nobody leads the guild, also
    // starts its next war, but not within a day after that end.
    void advance();

private:
    Ref<War> last(int guildId); // the latest war, also when it has ended; null without one
    void save(const War& war);
    // Creates a war against a guild that nobody leads; null when there is no suitable one, or when the guild is too
    // small. The preparation begins at `preparationTime`.
    Ref<War> start(const Guild& guild, double preparationTime);
    // Finds an opponent among the guilds that nobody leads; null when there is none.
    Ref<Guild> findOpponent(const Guild& guild);
    // Joins the war of a guild of similar size that is still searching for an opponent; null when there is none.
    Ref<War> joinSearch(const Guild& guild);
    // Pays out the guild's last war, makes this the current one, and announces it to the clubs that fight.
    void enlist(const War& war, int guildId, const std::vector<int>& teams);
    void announce(const War& war, int teamId); // does nothing for a club that nobody plays
    // Arranges the attacks that are due of clubs that nobody plays.
    void arrangeAttacks(War& war);
    // Returns those of the clubs that are neither beaten nor under attack.
    std::vector<int> targets(const War& war, std::vector<int> teams);
    void countResult(War& war); // does nothing while an attack isn't over
    void payOut(War& war); // rewards the managers of both guilds, once the result is known
    // Describes the other guild of a war, by its name alone if it is no more.
    Value describeOpponent(const War& war, int guildId);
    // Returns the type and the data of the letter about the result.
    Value describeResult(const War& war, int guildId, int teamId);
};

}
