#pragma once

#include "core/Model.h"
#include "game/C.h"
#include "runtime/Numbers.h"
#include "runtime/Signal.h"

#include <functional>

namespace game {

// A player of a club. The sport has its own class, with his skills; lists of skills name its fields. Dates and
// durations are in milliseconds.
class Player : public Model {
public:
    int playerId = 0;
    std::string name;
    int age = 0;
    int position = 0; // in the squad
    std::string post;
    int card = 0; // 1 yellow, more is red

    double updateTime = NAN; // when his energy was so
    double energy = NAN; // up to 100
    double energySpeed = NAN;
    double injuryTime = NAN; // the end of it
    double healingSpeed = NAN;
    double training = NAN; // points to spend, a whole one each time
    double trainingSpeed = NAN;
    double greed = NAN;
    int salary = 0;
    int maxSalary = 0; // that he is happiest with

    bool selected = false; // in a list
    int replayPosition = 0; // in the match that shows
    int tmpSalary = 0; // that the manager is thinking of

    Signal<> signalUpdated;

    // None for a player at an auction.
    Ref<Team> team() const;
    void setTeam(const Ref<Team>& team);

    virtual std::string title() const;
    // In the comments of a match.
    virtual std::string replayName() const;
    bool retireNextSeason() const { return age + 1 >= C::PLAYER_MAX_AGE(); }

    double infirmaryBonus() const;
    double energyPerHour() const;
    double currentEnergy() const;
    bool injured() const { return injuryRemainingTime() > 0; }
    double injuryRemainingTime() const; // less than 0 when it is over, NaN without one

    // Means of his skills.
    double quality() const { return mean({ C::ATTACK_CARACS, C::DEFENSE_CARACS, C::OTHER_CARACS }); }
    double attack() const { return mean({ C::ATTACK_CARACS }); }
    double defense() const { return mean({ C::DEFENSE_CARACS }); }
    double physical() const { return mean({ C::OTHER_CARACS }); }

    // Up to 100.
    double moral() const { return _moral(salary); }
    double tmpMoral() const { return _moral(tmpSalary); }
    double _moral(int salary) const;
    int neededSalary(double moral) const;

    using Caracs = std::vector<Ref<PlayerCarac>>;
    Caracs generalCaracs();
    Caracs attackCaracs() { return getCaracs(C::ATTACK_CARACS(), true); }
    Caracs defenseCaracs() { return getCaracs(C::DEFENSE_CARACS(), true); }
    Caracs otherCaracs() { return getCaracs(C::OTHER_CARACS(), true); }
    Caracs strategyCaracs() { return getCaracs(C::STRATEGY_CARACS(), false, true); }

    const Fields& fields() const override;
    std::string toString() const;

    // A duration in its largest unit, rounded up.
    static std::string timeString(double milliseconds);

protected:
    Caracs getCaracs(const Value& names, bool trainable = false, bool editable = false);
    double sum(const Value& names) const;

private:
    double mean(std::initializer_list<Data> lists) const;
    int minSalary() const;

    WeakRef<Team> _team;
};

}
