#pragma once

#include "game/tournament/Tournament.h"

namespace game {

// What screens tell of a round beside its matches.
struct TournamentRound {
    using Steps = std::vector<std::vector<Ref<Match>>>;

    int step = 1; // its number of matches, 1 for the final
    int round = 0; // from 0
    unsigned level = 0; // of the league, for the usual reward; 0 for none
    std::string date {}; // with the time in a second line
    Ref<Tournament> tournament = nullptr;

    std::string name() const;
    int reward() const;
    std::string rewardType() const;

    // How many there will be; without a tournament, in the public one.
    static int expected(const Ref<Tournament>& tournament);
    // One for each round. Where none is known yet, those that will bring something.
    static std::vector<TournamentRound> of(
        const Steps& steps, unsigned level = 0, const Ref<Tournament>& tournament = nullptr);
};

}
