#pragma once

#include "server/Fixtures.h"

namespace server {

struct Guild;

// Two guilds attack each other's clubs: it is prepared, fought, and counted.
struct War : Model {
    int warId = 0;
    int guildId = 0; // that wanted it
    int opponentId = 0;
    double preparationTime = 0; // until then it looks for an opponent
    double startTime = 0;
    double endTime = 0;
    std::vector<int> teams; // that fight, of both guilds
    std::vector<int> opponentTeams;
    std::vector<int> matches;
    int attacks = 0; // that clubs which nobody plays have had their turn for
    bool counted = false;
    int lead = 0; // of the first guild, in the end
    std::vector<int> rewarded; // clubs
    Value paid = Value::record(); // scout points, by their ids

    std::vector<int>& sideOf(const Guild& guild);

    const Fields& fields() const override;
};

class Wars : public Desk {
public:
    using Desk::Desk;

    // The one that is on; null without one.
    Ref<War> of(int guildId);
    // The guild's captain wants one. Throws when no guild fits. Two guilds that look for one meet each other.
    Ref<War> declare(const Guild& guild);
    // As a guild sees it. Null stands for none.
    Value describe(const Guild& guild, const Ref<War>& war);
    // Also for a club that has left the guild.
    void swap(War& war, int teamId, int substitute);
    // By the manager's club.
    Ref<Fixture> attack(War& war, int teamId);

    // Guilds that nobody leads fight every other day. What the last war has brought is handed out.
    void settle();

private:
    Ref<War> last(int guildId);
    void save(const War& war);
    Ref<War> open(const Guild& guild, double preparationTime);
    // That nobody leads: others are asked first.
    Ref<Guild> findOpponent(const Guild& guild);
    // Null when no other guild waits for one.
    Ref<War> meet(const Guild& guild);
    // From now on this is the guild's war.
    void enlist(const War& war, int guildId, const std::vector<int>& teams);
    // Lets the clubs attack whose turn has come.
    void advance(War& war);
    // Without those that are beaten, or under attack.
    std::vector<int> targets(const War& war, std::vector<int> teams);
    void count(War& war);
    void finish(War& war);
    // How it has ended for that club, as a letter tells it.
    Value tell(const War& war, int guildId, int teamId);
};

}
