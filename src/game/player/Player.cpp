/*
 * Computes what the client derives from a player's raw figures: present energy, averages of
 * skills, morale for a salary and the reverse. Skills are reached by name through the table of
 * fields(), which lets the same code serve each sport. Unknown numbers are NaN and mostly pass
 * through the sums, so that a missing skill makes the average unknown too.
 */
#include "game/player/Player.h"

#include "core/Fields.h"
#include "core/Lang.h"
#include "core/TimeUtils.h"
#include "game/G.h"
#include "game/player/PlayerCarac.h"
#include "game/team/Team.h"
#include "runtime/text/Characters.h"

#include <algorithm>

namespace game {

const Fields& Player::fields() const
{
    // The last two entries are methods, not stored members, so that lists can read these computed
    // figures by name like the others.
    static const Fields fields {
        { "playerId", &Player::playerId, WRITTEN },
        { "name", &Player::name, WRITTEN },
        { "post", &Player::post, WRITTEN },
        { "age", &Player::age },
        { "position", &Player::position },
        { "card", &Player::card },
        { "updateTime", &Player::updateTime },
        { "energy", &Player::energy },
        { "energySpeed", &Player::energySpeed },
        { "injuryTime", &Player::injuryTime },
        { "healingSpeed", &Player::healingSpeed },
        { "training", &Player::training },
        { "trainingSpeed", &Player::trainingSpeed },
        { "greed", &Player::greed },
        { "salary", &Player::salary },
        { "maxSalary", &Player::maxSalary },
        { "quality", &Player::quality },
        { "moral", &Player::moral },
    };
    return fields;
}

// The reference is weak because the team holds its players. The result is null once the team is
// gone, so callers have to check it.
Ref<Team> Player::team() const { return _team.lock(); }
void Player::setTeam(const Ref<Team>& team) { _team = team; }

std::string Player::title() const { return std::to_string(position + 1) + ". " + isolated(name); }
std::string Player::replayName() const { return isolated(name) + " (" + std::to_string(replayPosition + 1) + ")"; }
std::string Player::toString() const { return "[Player #" + std::to_string(playerId) + "]"; }

double Player::infirmaryBonus() const
{
    const auto club = team();
    return club && isSet(club->infirmaryBonus) ? club->infirmaryBonus : 0;
}

// The bonus shortens the time, so it divides the speed: 0.2 gives 1 / 0.8 = 1.25 times the usual
// rate, and ten hours of rest become eight. It has to stay below 1.
double Player::energyPerHour() const { return energySpeed / (1 - infirmaryBonus()) * C::ENERGY_PER_HOUR(); }
double Player::injuryRemainingTime() const { return injuryTime - TimeUtils::now(); }

// Energy grows with time, except while the player is injured.
double Player::currentEnergy() const
{
    double current = energy;
    if (!injured()) {
        const auto known = [](double date) { return isSet(date) ? date : 0; };
        // Rest counts from the later of the two dates. Energy measured at 10:00 with an injury
        // until 12:00 has grown for three hours at 15:00. An unknown date counts as 0 and so loses
        // to a known one.
        const double rested = TimeUtils::now() - std::max(known(updateTime), known(injuryTime));
        current += energyPerHour() * std::max(rested, 0.0) / C::HOUR;
    }
    return std::clamp(current, 0.0, 100.0);
}

double Player::sum(const Value& names) const
{
    double total = 0;
    for (const Value& carac : names.items())
        total += get(carac.text()).toNumber();
    return total;
}

// Weighs each skill equally, not each list: four skills with a total of 200 and two with 20 give
// 220 / 6, about 36.7, and not the 30 between the averages 50 and 10.
double Player::mean(std::initializer_list<ConfigValue> lists) const
{
    double total = 0, count = 0;
    for (const auto& list : lists) {
        total += sum(list());
        count += double(list().size());
    }
    return total / count;
}

int Player::minSalary() const { return toInt(C::SALARY_MIN_RATE() * maxSalary); }

double Player::_moral(int paid) const
{
    const int least = minSalary();
    // This also keeps the division below from dividing by zero when maxSalary is 0.
    if (paid <= least)
        return 0;
    // With a maximum of 1000, a least salary of 500 and an exponent of 2, a salary of 750 gives
    // 100 * (1 - 0.5 * 0.5) = 75.
    return 100 * (1 - std::pow(double(maxSalary - paid) / (maxSalary - least), C::SALARY_POW()));
}

// The inverse of _moral(): with the same numbers, a morale of 75 leads back to 1000 - 500 * 0.5 =
// 750. Both must change together.
int Player::neededSalary(double moral) const
{
    return toInt(maxSalary - (maxSalary - minSalary()) * std::pow(1 - moral / 100, 1 / C::SALARY_POW()));
}

Player::Caracs Player::generalCaracs()
{
    Value names = Value::list();
    for (const auto* carac : C::GENERAL_CARACS)
        names.push(carac);
    return getCaracs(names);
}

Player::Caracs Player::getCaracs(const Value& names, bool trainable, bool editable)
{
    Caracs caracs;
    for (const Value& carac : names.items())
        caracs.push_back(make<PlayerCarac>(this, std::string(carac.text()), trainable, editable));
    return caracs;
}

std::string Player::timeString(double milliseconds)
{
    struct Unit {
        const char* suffix;
        double duration;
    };
    static constexpr Unit UNITS[] { { "lib.time.d", C::DAY }, { "lib.time.h", C::HOUR }, { "lib.time.m", C::MINUTE },
        { "lib.time.s", C::SECOND } };
    // The first unit that fits wins, so 2 hours and 10 minutes become 3 hours. Less than a second
    // falls through to 0.
    for (const auto& [suffix, duration] : UNITS)
        if (milliseconds >= duration)
            return toText(std::ceil(milliseconds / duration)) + G::lang().t(suffix);
    return "0" + G::lang().t("lib.time.s");
}

}
