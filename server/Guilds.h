#pragma once

#include "server/Club.h"
#include "server/Desk.h"

namespace server {

struct GuildMember : Model {
    enum Title : int { Newcomer, Member, Admin, Creator };

    int teamId = 0;
    int guildTitle = Newcomer;
    int healsSent = 0;
    int healsReceived = 0;
    double promotionTime = NEVER; // time at which a newcomer becomes a member
    double seenTime = 0; // time at which the manager was last here, to the day

    // False when the manager has been away for a month.
    bool isActive(double now) const { return seenTime > now - 30 * Time::DAY; }

    const Fields& fields() const override;
};

struct Guild : Model {
    int guildId = 0;
    std::string name;
    std::string country;
    std::string description;
    bool isPublic = true;
    int pointsRequired = 0;
    int renamePrice = 0;
    int warWins = 0;
    int warPoints = 0;
    int warDraws = 0;
    int warLosses = 0;
    std::vector<Value> warGains; // recent war points, with their times
    std::vector<Ref<GuildMember>> members;
    std::vector<int> invited; // team ids

    static constexpr std::size_t MOST_TEAMS = 30;
    bool isFull() const { return members.size() >= MOST_TEAMS; }
    GuildMember* memberOf(int teamId) const; // null when the club is no member
    // True when a manager founded the guild. Such guilds are led by managers, the others by nobody.
    bool isFounded() const { return renamePrice > 0; }
    // Adds a war to the tallies. `lead` is above 0 when the guild has won.
    void countWar(int lead, double time);

    const Fields& fields() const override;
};

// The guilds of all clubs. Some exist before anybody plays.
class Guilds : public Desk {
public:
    explicit Guilds(Office& office);

    // Returns 0 when the club has no guild.
    static int idOf(Store& store, int teamId);
    std::vector<Ref<Guild>> all() const;
    // Returns null when there is no such guild.
    Ref<Guild> find(int guildId) const;
    Ref<Guild> of(int teamId) const;
    // Returns the guild of the manager. Throws when he has none, or a lower title in it.
    Ref<Guild> own(int title = GuildMember::Newcomer) const;
    // Returns the guild of that id, or the manager's when `guildId` is undefined. Throws when there is none.
    Ref<Guild> named(const Value& guildId) const;

    Ref<Guild> found(const std::string& name);
    void rename(Guild& guild, const std::string& name);
    // Adds the manager's club.
    void join(Guild& guild);
    // Invites a club. One that nobody plays joins at once, unless it has a guild.
    void invite(Guild& guild, int teamId);
    // Removes a member. When the founder leaves, another member takes over; when no manager is left, the guild ends.
    void remove(Guild& guild, int teamId);
    void setTitle(Guild& guild, GuildMember& member, int title);
    void save(const Guild& guild);

    int fans(const Guild& guild) const;
    Value describe(const Guild& guild, bool withTeams) const;
    // Adds the guild to the description of a club.
    void addTo(Value& club, int teamId) const;

    // Notes that the manager was here today. If the founder has given up, another member takes over.
    void noteVisit();

private:
    void create();
    Ref<Guild> read(const Value& stored) const;
    void addMember(Guild& guild, int teamId, int title);
    void makeRoom(Guild& guild);
    void chooseFounder(Guild& guild);
    void dissolve(const Guild& guild);
};

}
