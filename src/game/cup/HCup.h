#pragma once

#include "game/league/League.h"

namespace game {

// A cup with a group stage before the knockout rounds.
class HCup : public Model {
public:
    std::vector<Ref<League>> leagues; // the groups
    std::vector<Ref<Match>> cup; // the matches of the knockout rounds, in order
    std::vector<Ref<Match>> matches; // all matches, by date
    std::vector<std::vector<Ref<Match>>> steps; // the knockout rounds; null for matches whose clubs aren't known yet
    // Number of clubs, and the most there can be; not used.
    int membersNb = 0;
    int membersMax = 0;
    int level = 0;
    double maxLevel = NAN; // the highest level of all leagues; NaN hides the texts about levels
    double endTime = NAN; // milliseconds since 1970
    Value rewards; // by the round that a club reached: 0 for the winner, 1 for the other finalist, and so on
    bool canLeave = false; // whether the manager may leave a world cup, once finished(); unused in other cups
    bool own = false; // the cup of the manager's club

    Signal<> signalUpdated;

    // Call this after the fields were loaded, to update `matches` and `steps`.
    void init();
    Ref<Match> getNextMatch() const; // the first match of any clubs that isn't over, or null
    bool finished() const; // whether the manager's club has no match left; false before the knockout rounds
    double remainingTime() const; // milliseconds until endTime
    int remainingDays() const; // rounded to the nearest day, plus one

    const Fields& fields() const override;
};

}
