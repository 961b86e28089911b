#pragma once

#include "core/Model.h"
#include "game/C.h"
#include "runtime/Numbers.h"
#include "runtime/Signal.h"

#include <functional>

namespace game {

// A player of a club. Each sport has a subclass with its skills, and the configuration lists the skills by the names of
// their fields. Dates and durations are in milliseconds.
class Player : public Model {
public:
    int playerId = 0;
    std::string name;
    int age = 0;
    int position = 0; // place in the squad, from 0
    std::string post;
    int card = 0; // 0 none, 1 yellow, 2 or more red

    double updateTime = NAN; // when `energy` was measured
    double energy = NAN; // at `updateTime`, from 0 to 100; see currentEnergy()
    double energySpeed = NAN; // how fast he recovers, 1 for the usual speed
    double injuryTime = NAN; // when the injury ends
    double healingSpeed = NAN; // as sent; not used
    double training = NAN; // training points; only whole ones can be spent
    double trainingSpeed = NAN; // how much he learns, 1 for the usual amount
    double greed = NAN; // how high a salary he asks for, 1 for 100%
    int salary = 0; // per day
    int maxSalary = 0; // the salary that gives the best morale

    bool selected = false; // marked in a list
    int replayPosition = 0; // place on the field of the match that is shown, from 0
    int tmpSalary = 0; // salary that the manager tries out on the finance page

    Signal<> signalUpdated;

    // Null if the club isn't known, as for most players at auctions.
    Ref<Team> team() const;
    void setTeam(const Ref<Team>& team);

    // Returns the name as lists show it, with his shirt number unless the sport has none.
    virtual std::string title() const;
    // Returns the name as comments and statistics of a match show it.
    virtual std::string replayName() const;
    bool retireNextSeason() const { return age + 1 >= C::PLAYER_MAX_AGE(); }

    double infirmaryBonus() const; // part by which the infirmary shortens the recovery, from 0
    double energyPerHour() const;
    double currentEnergy() const;
    bool injured() const { return injuryRemainingTime() > 0; }
    double injuryRemainingTime() const; // negative after the injury, NaN if there was none

    // Averages of groups of skills; NaN if they aren't known.
    double quality() const { return mean({ C::ATTACK_CARACS, C::DEFENSE_CARACS, C::OTHER_CARACS }); }
    double attack() const { return mean({ C::ATTACK_CARACS }); }
    double defense() const { return mean({ C::DEFENSE_CARACS }); }
    double physical() const { return mean({ C::OTHER_CARACS }); }

    // Morale from 0 to 100 for a salary.
    double moral() const { return _moral(salary); }
    double tmpMoral() const { return _moral(tmpSalary); }
    double _moral(int salary) const;
    int neededSalary(double moral) const; // the salary that gives this morale

    // Items for lists of his figures: general ones such as age and salary, skills, and settings of how he plays.
    using Caracs = std::vector<Ref<PlayerCarac>>;
    Caracs generalCaracs();
    Caracs attackCaracs() { return getCaracs(C::ATTACK_CARACS(), true); }
    Caracs defenseCaracs() { return getCaracs(C::DEFENSE_CARACS(), true); }
    Caracs otherCaracs() { return getCaracs(C::OTHER_CARACS(), true); }
    Caracs strategyCaracs() { return getCaracs(C::STRATEGY_CARACS(), false, true); }

    const Fields& fields() const override;
    std::string toString() const;

    // Formats a duration in its largest unit, rounded up, such as "3h".
    static std::string timeString(double milliseconds);

protected:
    Caracs getCaracs(const Value& names, bool trainable = false, bool editable = false);
    double sum(const Value& names) const; // of the skills with these names

private:
    double mean(std::initializer_list<ConfigValue> lists) const;
    int minSalary() const;

    WeakRef<Team> _team;
};

}
