#pragma once

#include "game/guild/Guild.h"
#include "game/inbox/Message.h"
#include "game/match/Match.h"
#include "game/war/WarTeam.h"

namespace game {

// Two guilds attack each other's clubs.
class War : public Model {
public:
    static constexpr auto STATE_NONE = "";
    static constexpr auto STATE_WAIT = "wait";
    static constexpr auto STATE_PREPARATION = "preparation";
    static constexpr auto STATE_RUNNING = "war";

    Ref<Guild> guild;
    Ref<Guild> opponentGuild;
    std::vector<Ref<WarTeam>> teams;
    std::vector<Ref<WarTeam>> opponentTeams;
    std::vector<Ref<Match>> matches;
    std::string state;
    double endTime = NAN; // of the state
    Ref<Message> last; // how the guild's former war has ended; null while there is another one

    // What follows from the matches, for the guild.
    std::vector<Ref<Match>> attacks;
    std::vector<Ref<Match>> defenses;
    unsigned score = 0;
    unsigned score2 = 0; // the opponent's

    Signal<> signalUpdated;

    bool own() const { return guild && guild->own; }
    double relativeEndTime() const;
    void parseMatches();
    Ref<WarTeam> getWarTeam(const Ref<Team>& team) const; // null when it doesn't fight

    const Fields& fields() const override;
    std::string toString() const;
};

}
