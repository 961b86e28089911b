#pragma once

#include "server/club/Club.h"
#include "server/office/Desk.h"

namespace server {

struct GuildMember : Model {
    enum Title : int { Newcomer, Member, Admin, Creator }; // several members can be Creator

    int teamId = 0;
    int guildTitle = Newcomer; // a Title
    int healsSent = 0; // since the club joined
    int healsReceived = 0; // since the club joined
    double promotionTime = NEVER; // time at which a newcomer becomes a member; NEVER if none is due
    // Last visit of the manager, or up to a day before it. 0 for a club that nobody plays, and LONG_AGO for a manager
    // who has started over.
    double seenTime = 0;
    static constexpr double LONG_AGO = 1;

    // True when a manager plays the club, and was here during the last month.
    bool isActive(double now) const { return seenTime > now - 30 * Time::DAY; }

    const Fields& fields() const override;
};

struct Guild : Model {
    int guildId = 0;
    std::string name;
    std::string country;
    std::string description; // a text, or the key of one for the guilds that existed before anybody played
    bool isPublic = true; // whether clubs can join without an invitation
    int pointsRequired = 0; // fans that a club needs to join without an invitation
    int renamePrice = 0; // in gems
    int warWins = 0;
    int warPoints = 0;
    int warDraws = 0;
    int warLosses = 0;
    std::vector<Value> warGains; // war points that will be taken off again some weeks after their times
    std::vector<Ref<GuildMember>> members;
    std::vector<int> invited; // ids of the invited clubs

    static constexpr std::size_t MOST_TEAMS = 30;
    bool isFull() const { return members.size() >= MOST_TEAMS; }
    GuildMember* memberOf(int teamId) const; // null when the club is no member
    // True when a manager founded the guild. In the other guilds, nobody plays the Creator.
    bool isFounded() const { return renamePrice > 0; }
    // Adds a war to the tallies. `lead` is above 0 when the guild has won, and 0 after a draw.
    void countWar(int lead, double time);

    const Fields& fields() const override;
};

// The guilds of all clubs. Some exist before anybody plays. Each returned guild is a copy: changes to its fields count
// only after save().
class Guilds : public Desk {
public:
    explicit Guilds(Office& office);

    // Returns the id of a club's guild; 0 when it has none.
    static int idOf(Store& store, int teamId);
    std::vector<Ref<Guild>> all() const;
    // Returns null when there is no such guild.
    Ref<Guild> find(int guildId) const;
    // Returns the guild of a club; null when it has none.
    Ref<Guild> of(int teamId) const;
    // Returns the guild of the manager. Throws when he has none, or a lower title in it than `title`.
    Ref<Guild> own(int title = GuildMember::Newcomer) const;
    // Returns the guild of that id, or the manager's when `guildId` is undefined. Throws when there is none.
    Ref<Guild> named(const Value& guildId) const;

    // Founds a guild led by the manager's club, which must not be in another one. Throws when the name is empty or
    // taken. The caller must set its renamePrice, and save it.
    Ref<Guild> found(const std::string& name);
    // Adds the manager's club. Throws when it has a guild, or this one doesn't take it.
    void join(Guild& guild);
    // Invites a club. A club that nobody plays joins at once. Throws when the club already has a guild, or this one is
    // full.
    void invite(Guild& guild, int teamId);
    // Removes a member. In a guild that a manager has founded, another member becomes Creator when the last one
    // leaves, and the guild ends when no manager is left.
    void remove(Guild& guild, int teamId);
    // Throws when the name is empty or taken. The caller must take the renamePrice, and save the guild.
    void rename(Guild& guild, const std::string& name);
    // The caller must save the guild.
    void setTitle(Guild& guild, GuildMember& member, int title);
    void save(const Guild& guild);

    int fans(const Guild& guild) const; // of all members
    Value describe(const Guild& guild, bool withTeams) const;
    // Adds the guild to the description of a club.
    void addTo(Value& club, int teamId) const;

    // Notes that the manager was here today. If a manager founded his guild and no Creator in it is active, an
    // active member becomes Creator.
    void noteVisit();
    // Call this when the manager has started over. He counts as away until he logs in to this club again.
    void noteFarewell();

private:
    void create();
    // Reads a stored guild, promotes newcomers who are due, and takes off old war points. Returns null when `stored` is
    // no record.
    Ref<Guild> read(const Value& stored) const;
    void addMember(Guild& guild, int teamId, int title); // the caller must save the guild
    // Adds a newcomer, who becomes a member after a while. The caller must save the guild.
    void admit(Guild& guild, int teamId);
    void dissolve(const Guild& guild);
    // Removes an inactive member if only one place is left in a guild that no manager founded.
    void makeRoom(Guild& guild);
    // In a guild that a manager founded, makes an active member the only Creator if no Creator is active. If nobody
    // is active, chooses another manager, but only if no manager is Creator. Returns true if there is a new Creator:
    // then save the guild.
    bool chooseCreator(Guild& guild);
};

}
