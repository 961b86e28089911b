#pragma once

#include "core/Fields.h"
#include "server/Forward.h"

#include <cmath>
#include <limits>
#include <map>

namespace server {

using core::Fields;
using core::Model;

// A time that isn't set; the others are milliseconds since 1970. All comparisons with it are false, except !=.
constexpr double NEVER = std::numeric_limits<double>::quiet_NaN();

// Returns only the named fields of a record.
Value pick(const Model& record, std::initializer_list<std::string_view> names);

// A plot of the town, and the building on it.
struct Building : Model {
    int buildingId = 0;
    std::string type; // empty for a free plot
    int level = 0;
    int position = 0; // place of the plot on the map
    double buildingTime = NEVER; // end of the construction
    double productionTime = 0; // start of the production that is in stock
    double moneyTickets = 0; // money from tickets that the manager hasn't collected

    bool isBusy() const { return buildingTime > 0; } // true during construction
    double stock(const Rules& rules, double now) const; // produced money to collect

    const Fields& fields() const override;
};

// The skills of a player by name.
using Caracs = std::map<std::string, double>;

struct Player : Model {
    int playerId = 0;
    std::string name;
    int age = 0;
    double birthday = NEVER; // start of the season in which he last grew older
    int position = 0; // place in the squad
    std::string post;
    // 0, 1 after a yellow card, or 2 after a red one or a second yellow one, even of a later match. With 2, he misses
    // the next match that isn't a friendly one.
    int card = 0;
    double updateTime = 0; // time at which `energy` was measured
    double energy = 100; // at most 100
    double energySpeed = 1; // 1 is usual
    double injuryTime = 0; // end of the injury, which may be past; 0 without one
    double training = 0; // training points to spend
    double trainingSpeed = 1; // 1 is usual
    int salary = 0; // a day
    int maxSalary = 0;
    double unpaid = 0; // part of his worth that the club has not paid in scout points
    Value positions = Value::record(); // his place in each formation that he plays in
    Caracs caracs;

    double quality(const Rules& rules) const; // mean of his trainable skills
    double worth(const Rules& rules) const; // in scout points
    double worthPaid(const Rules& rules) const; // what the club has paid or trained, in scout points
    double morale(const Rules& rules) const; // from 0 to 1, depends on the salary
    void agreeTo(const Rules& rules, double morale); // sets the salary that brings him that morale
    // Sets the maximal salary by his present quality. His salary remains the same part of it, or half of it for a new
    // player.
    void renewContract(const Rules& rules);
    // Describes what every manager may see.
    Value describe() const;

    const Fields& fields() const override;
    void fromJSON(const Value& json, const core::ModelProvider& provider) override;
    Value toJSON() const override;
};

// A play of the attack or the defence, with the way of each player.
struct Strategy : Model {
    int strategyId = 0;
    int groupId = 0; // game plan that the play belongs to
    std::string name; // empty for the name of its type
    std::string type;
    bool enabled = false;
    bool editable = false;
    bool offensive = false;
    Value ways = Value::list();

    const Fields& fields() const override;
};

struct GamePlan : Model {
    int groupId = 0;
    std::string name;
    bool enabled = false;
    bool editable = false;
    Value settings = Value::record();

    const Fields& fields() const override;
};

struct Plans : Model {
    std::vector<Ref<GamePlan>> groups;
    std::vector<Ref<Strategy>> strategies;

    const Fields& fields() const override;
};

struct Club : Model {
    int teamId = 0;
    std::string name;
    std::string country; // empty until the manager has named the club
    int level = 1;
    double money = 0;
    int builders = 1;
    int heals = 0;
    int recruiterPoints = 0; // scout points
    int spectators = 0; // fans
    int renamePrice = 0; // in gems
    int matchLeft = 0; // challenges that the manager can still play until the next payday
    int auctionsVideo = 0; // videos that he can still watch for scout points until then
    double matchBonus = 0; // bonus that he promises the players for a win, from 0 to 1; doesn't affect matches
    double trainingTime = 0; // end of the training
    double salaryTime = 0; // time of the next payday
    double changeSalaryTime = 0; // time from which the manager may change the salaries again
    double guildHealTime = 0; // time from which the club may ask its guild for heals again
    std::vector<Ref<Player>> players;
    Value gears = Value::record(); // level of the worn gear, by type

    // The fields below aren't part of what describe() and describeToOwner() return.
    Value gearTimes = Value::record(); // time at which the worn gear was acquired, by type
    std::string memberId; // id of the manager's account; empty for a national team, or a club that nobody plays
    double recruiterTime = 0; // time until which scout points have been credited
    int trainingType = 0;
    std::vector<int> trained; // ids of the players in training
    std::vector<Ref<Building>> buildings;
    // What the paydays that the manager hasn't heard of have brought, or taken if negative, and their number.
    double salaries = 0;
    int salariesCount = 0;
    // What the sponsor has paid on these paydays, or NaN if an earlier version counted one of them.
    double sponsorMoney = NAN;
    // What the club has paid for each market offer that it leads, by kind and id of the offer: scout points for a
    // player, money for gear. 0 for offers that it sells.
    Value deals = Value::record();
    // How often the club has done what each achievement counts, and how many steps of each have been rewarded.
    Value feats = Value::record();
    Value claimedFeats = Value::record();
    double specialTime = 0; // time at which the club bought its last special offer
    double specialSeenTime = 0; // time at which the manager first saw the current special offer
    int specialLevels = 0; // league levels bought for the next season
    std::vector<Value> gearShop; // today's offers of gear to this club only
    double gearShopTime = 0; // time of the next gear offers
    double roundWonTime = 0; // start of the last tournament match that the club has won; 0 if that was a final
    Ref<Plans> plans = make<Plans>();
    Value tendencies = Value::record(); // what other clubs have seen of the game plans, by match type

    // Leaves out the salaries and scout points of a long absence, except for its last month. Must be called with the
    // present time before past matches are played, which advance the club to their times.
    void skipAbsence(double now);
    // Brings the club up to `now`: buildings, paydays, scout points and the training.
    void advance(const Rules& rules, double now);

    // Returns null when the club has no such player.
    Player* find(int playerId) const;
    // Adds a player at the end of the squad.
    void sign(Ref<Player> player);
    // Puts gear on, unless the club wears better gear of that type.
    void wear(const std::string& gear, int gearLevel, double time);
    // Removes the gear that was acquired until `time`.
    void wearOut(double time);
    std::string wornGears() const; // types with their levels, for replies: "pads_2,helmet_1"

    int stadiumLevel() const; // 0 without a stadium
    int count(std::string_view type) const; // number of buildings of that type
    // Returns the sum of Rules::value() for the buildings of that type.
    double total(const Rules& rules, std::string_view type) const;
    double capacity(const Rules& rules) const; // the most money that the club can keep
    double morale(const Rules& rules) const; // mean of the players'
    // Counts towards an achievement.
    void countFeat(std::string_view type, double times = 1);
    // Adds money, but not beyond capacity().
    void earn(const Rules& rules, double amount);

    double energyOf(const Rules& rules, const Player& player, double now) const; // from 0 to 100
    // Returns the energy that a player regains in that many milliseconds, which may be above 100.
    double regained(const Rules& rules, const Player& player, double rested) const;
    // Returns the skills of a player with the gear of the club.
    Caracs equipped(const Rules& rules, const Player& player) const;
    // Returns the part of his skills that a player can use, by his energy and morale.
    double formOf(const Rules& rules, const Player& player, double now) const;
    // Sets the energy that a player has at `now`.
    void setEnergy(Player& player, double energy, double now) const;
    // Gives a player the training points for one training of that type.
    void train(const Rules& rules, Player& player, int type) const;

    const Fields& fields() const override;
    // Describes what every manager may see; describeToOwner() adds what only the owner may.
    Value describe() const;
    Value describeToOwner() const;

private:
    void scout(const Rules& rules, double now);
    void paySalaries(const Rules& rules);
};

}
