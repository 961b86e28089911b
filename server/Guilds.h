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
    double promotionTime = NEVER; // a newcomer is a member from then on
    double seenTime = 0; // when its manager was last here, by the day

    // Who stays away for a month has given up.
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
    std::vector<Value> warGains; // of points, with their times
    std::vector<Ref<GuildMember>> members;
    std::vector<int> invited; // clubs

    static constexpr std::size_t MOST_TEAMS = 30;
    bool isFull() const { return members.size() >= MOST_TEAMS; }
    GuildMember* memberOf(int teamId) const; // null when it is none
    // By a manager, and managers lead it. Nobody leads the others.
    bool isFounded() const { return renamePrice > 0; }
    // By how much it has won.
    void countWar(int lead, double time);

    const Fields& fields() const override;
};

// The guilds of all clubs. The first ones are there before anybody plays.
class Guilds : public Desk {
public:
    explicit Guilds(Office& office);

    // 0 when it has none.
    static int idOf(Store& store, int teamId);
    std::vector<Ref<Guild>> all() const;
    // Null when there is none.
    Ref<Guild> find(int guildId) const;
    Ref<Guild> of(int teamId) const;
    // The manager's; throws without one, or when his title in it is lower.
    Ref<Guild> own(int title = GuildMember::Newcomer) const;
    // The manager's where none is named; throws when there is none of that id.
    Ref<Guild> named(const Value& guildId) const;

    Ref<Guild> found(const std::string& name);
    void rename(Guild& guild, const std::string& name);
    // The manager's club.
    void join(Guild& guild);
    // A club that nobody plays comes at once, unless it has a guild.
    void invite(Guild& guild, int teamId);
    // Who founded it hands it on. When nobody is left who plays, it is gone.
    void remove(Guild& guild, int teamId);
    void setTitle(Guild& guild, GuildMember& member, int title);
    void save(const Guild& guild);

    int fans(const Guild& guild) const;
    Value describe(const Guild& guild, bool withTeams) const;
    // What a club's own data tells of its guild.
    void addTo(Value& club, int teamId) const;

    // Notes that the manager is here. A founder who has given up hands his guild on.
    void settle();

private:
    void create();
    Ref<Guild> read(const Value& stored) const;
    void enter(Guild& guild, int teamId, int title);
    void makeRoom(Guild& guild);
    void handOn(Guild& guild);
    void dissolve(const Guild& guild);
};

}
