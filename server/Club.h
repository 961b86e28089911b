#pragma once

#include "core/Fields.h"
#include "server/Forward.h"

#include <limits>
#include <map>

namespace server {

using core::Fields;
using core::Model;

constexpr double NEVER = std::numeric_limits<double>::quiet_NaN();

// Only those fields.
Value pick(const Model& record, std::initializer_list<std::string_view> names);

// A plot of the town, with what stands on it.
struct Building : Model {
    int buildingId = 0;
    std::string type; // empty for a free plot
    int level = 0;
    int position = 0;
    double buildingTime = NEVER; // the end of its construction
    double productionTime = 0; // what it holds has come since then
    double moneyTickets = 0;

    bool isBusy() const { return buildingTime > 0; }
    double stock(const Rules& rules, double now) const;

    const Fields& fields() const override;
};

// How good a player is at each skill.
using Caracs = std::map<std::string, double>;

struct Player : Model {
    int playerId = 0;
    std::string name;
    int age = 0;
    double birthday = NEVER; // the start of a season
    int position = 0; // in the squad
    std::string post;
    int card = 0;
    double updateTime = 0; // when the energy was so
    double energy = 100;
    double energySpeed = 1;
    double injuryTime = 0;
    double training = 0; // points to spend
    double trainingSpeed = 1;
    int salary = 0;
    int maxSalary = 0;
    double unpaid = 0; // what he was worth when he came for nothing or for gems, in scout points
    Value positions = Value::record(); // in each formation
    Caracs caracs;

    double quality(const Rules& rules) const; // the mean of what he can train
    double worth(const Rules& rules) const; // in scout points
    double worthPaid(const Rules& rules) const; // of it, what his club has paid or trained
    double morale(const Rules& rules) const; // from 0 to 1, by his salary
    // He asks for what he is worth now, and gets the same part of it as before.
    void renewContract(const Rules& rules);
    // As everybody sees him.
    Value describe() const;

    const Fields& fields() const override;
    void fromJSON(const Value& json, const core::ModelProvider& provider) override;
    Value toJSON() const override;
};

struct Club : Model {
    int teamId = 0;
    std::string name;
    std::string country; // empty until the manager has named his club
    int level = 1;
    double money = 0;
    int builders = 1;
    int heals = 0;
    int recruiterPoints = 0;
    int spectators = 0;
    int renamePrice = 0;
    int matchLeft = 0;
    int auctionsVideo = 0;
    double matchBonus = 0;
    double trainingTime = 0; // the end of the training
    double salaryTime = 0; // the next settlement
    double changeSalaryTime = 0;
    double guildHealTime = 0; // it may ask its guild for heals again
    std::vector<Ref<Player>> players;
    Value gears = Value::record(); // the level of each type that it has
    Value gearTimes = Value::record(); // when it got each

    // What only the server knows.
    std::string memberId; // empty for a club that nobody plays
    double recruiterTime = 0; // scout points have been counted up to then
    int trainingType = 0;
    std::vector<int> trained;
    std::vector<Ref<Building>> buildings;
    // Settlements that the manager has not heard of, and what one brought.
    double salaries = 0;
    int salariesCount = 0;
    // What it has paid for offers of the market that it leads, by their kinds and ids. 0 for what it sells.
    Value deals = Value::record();
    // How often it has done what achievements count, and how many steps of each it was rewarded for.
    Value feats = Value::record();
    Value claimedFeats = Value::record();
    double specialTime = 0; // when it bought the last special offer
    double specialSeenTime = 0; // and when it first met the last one
    int specialLevels = 0; // that it has bought for its next season
    std::vector<Value> gearShop;
    double gearShopTime = 0; // when the next offers come
    double roundWonTime = 0; // when the last match began that it has won in a tournament, before the final
    Value plans = Value::record(); // its game plans as groups, and their strategies
    Value tendencies = Value::record(); // what others have seen of these, by the types of matches

    // Who was away for long finds no more than after a month. Before the time passes in steps.
    void comeBack(double now);
    // Lets the time until now pass.
    void advance(const Rules& rules, double now);

    // Null when he is none of its players.
    Player* find(int playerId) const;
    // At the end of the squad.
    void sign(Ref<Player> player);
    // Gear in the place of lesser one of its type.
    void wear(const std::string& gear, int gearLevel, double time);
    // All that it has got before then.
    void wearOut(double time);
    std::string wornGears() const; // as replies have them

    int stadiumLevel() const;
    int count(std::string_view type) const;
    double total(const Rules& rules, std::string_view type) const;
    double capacity(const Rules& rules) const;
    void countFeat(std::string_view type, double times = 1);
    // As much as there is room for.
    void earn(const Rules& rules, double amount);

    double energyOf(const Rules& rules, const Player& player, double now) const;
    // What a player can do with the gear of his club.
    Caracs equipped(const Rules& rules, const Player& player) const;
    // How much of it he shows.
    double formOf(const Rules& rules, const Player& player, double now) const;
    // Counts from now on.
    void setEnergy(Player& player, double energy, double now) const;
    void train(const Rules& rules, Player& player, int type) const;

    const Fields& fields() const override;
    // As everybody sees it, and with what only its owner does.
    Value describe() const;
    Value describeToOwner() const;

private:
    void scout(const Rules& rules, double now);
    void settle(const Rules& rules);
};

}
