#pragma once

#include "game/tournament/Tournament.h"

namespace game {

// The heading of a round: name, date and reward.
struct TournamentRound {
    // The matches of each round, the final last.
    using Steps = std::vector<std::vector<Ref<Match>>>;

    int step = 1; // number of matches in the round, 1 for the final
    int round = 0; // index in the list of rounds, of which the final is the last
    unsigned level = 0; // league level, which sets the usual reward (0: none) unless the tournament has its own
    // Date, and time in a second line. A round without matches follows a day after the one before. Empty if unknown.
    std::string date {};
    Ref<Tournament> tournament = nullptr;
    bool event = false; // true to leave out the usual reward

    std::string name() const;
    int reward() const;
    std::string rewardType() const; // "money" or "premium"

    // Returns the number of rounds of the tournament. Null stands for the public tournament.
    static int expected(const Ref<Tournament>& tournament);
    // Returns the headings of all rounds. If no matches are known yet, returns at most the last four.
    static std::vector<TournamentRound> of(
        const Steps& steps, unsigned level = 0, const Ref<Tournament>& tournament = nullptr);
};

}
