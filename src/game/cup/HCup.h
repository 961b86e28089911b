#pragma once

#include "game/league/League.h"

namespace game {

// A cup that begins with leagues in groups.
class HCup : public Model {
public:
    std::vector<Ref<League>> leagues;
    std::vector<Ref<Match>> cup; // its later matches, by round
    std::vector<Ref<Match>> matches; // all, by date
    std::vector<std::vector<Ref<Match>>> steps; // the rounds; null for a match whose clubs aren't known yet
    int membersNb = 0;
    int membersMax = 0;
    int level = 0;
    double maxLevel = NAN;
    double endTime = NAN;
    Value rewards;
    bool canLeave = false;
    bool own = false;

    Signal<> signalUpdated;

    // After each filling.
    void init();
    Ref<Match> getNextMatch() const;
    bool finished() const; // for the manager's club
    double remainingTime() const;
    int remainingDays() const;

    const Fields& fields() const override;
};

}
