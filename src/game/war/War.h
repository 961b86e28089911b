#pragma once

#include "game/guild/Guild.h"
#include "game/inbox/Message.h"
#include "game/match/Match.h"
#include "game/war/WarTeam.h"

namespace game {

// A war between two guilds, whose clubs attack each other.
class War : public Model {
public:
    static constexpr auto STATE_NONE = ""; // no war
    static constexpr auto STATE_WAIT = "wait"; // while an opponent is looked for
    static constexpr auto STATE_PREPARATION = "preparation";
    static constexpr auto STATE_RUNNING = "war";

    Ref<Guild> guild;
    // Opponent, clubs and attacks stay those of the last war until the next one is prepared.
    Ref<Guild> opponentGuild;
    std::vector<Ref<WarTeam>> teams;
    std::vector<Ref<WarTeam>> opponentTeams;
    std::vector<Ref<Match>> matches;

    std::string state;
    double endTime = NAN; // end of the present state, in milliseconds since 1970; meaningless in STATE_NONE
    Ref<Message> last; // result of the guild's last war; null during a war

    // Computed from the matches by parseMatches(), from the guild's point of view.
    std::vector<Ref<Match>> attacks;
    std::vector<Ref<Match>> defenses;
    unsigned score = 0; // attacks that the guild has won
    unsigned score2 = 0; // attacks that the opponent has won

    Signal<> signalUpdated; // sent by CWar when it has loaded or changed the war

    bool own() const { return guild && guild->own; }
    double relativeEndTime() const; // milliseconds until endTime, negative after it
    // Call this after the clubs or matches have changed. Also counts the results of each club.
    void parseMatches();
    // Returns a club of either guild, or null if the club doesn't fight.
    Ref<WarTeam> getWarTeam(const Ref<Team>& team) const;
    // Returns whether the club fights for `guild`, though it may have left that since. False for null.
    bool isOurs(const Ref<WarTeam>& fighter) const;

    const Fields& fields() const override;
    std::string toString() const;
};

}
