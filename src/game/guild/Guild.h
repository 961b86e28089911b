#pragma once

#include "game/guild/GuildTeam.h"
#include "runtime/Color.h"
#include "runtime/Signal.h"

namespace game {

// A group of clubs that help each other and fight wars together.
class Guild : public Model {
public:
    int guildId = 0;
    std::string name;
    std::string country;
    std::string description;
    bool isPublic = false; // if not, only invited clubs can join
    unsigned pointsRequired = 0; // fans that a club needs to join without an invitation
    int nbTeams = 0; // number of members, known even while `teams` is empty
    int maxTeams = 0;
    int spectators = 0; // fans of all members
    std::vector<Ref<GuildTeam>> teams; // the members; empty while only a list with the guild is loaded
    std::vector<int> invited; // ids of clubs that were invited and haven't joined
    bool loadWar = false; // whether the guild is in a war or searches for an opponent
    int warWins = 0;
    int warPoints = 0; // 3 for each won and 1 for each drawn war, but only recent wars count
    int warDraws = 0;
    int warLosses = 0;
    int renamePrice = 0; // in premium currency, 0 for free
    bool own = false; // whether the manager's club is a member

    Signal<> signalUpdated;

    Color color() const { return own ? 0x73DF29 : 0xFFFFFF; } // colour of the name
    std::string privacy() const { return !isPublic ? "private" : pointsRequired ? "protected" : "public"; }
    // Right only if `teams` is loaded.
    bool isFull() const { return int(teams.size()) >= maxTeams; }

    // Returns a copy for editing, made in `target` unless that is null. Both share the members. `renamePrice` and the
    // figures about wars aren't copied.
    Ref<Guild> clone(Ref<Guild> target = nullptr) const;

    const Fields& fields() const override;
    std::string toString() const;
};

}
