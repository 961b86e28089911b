#pragma once

#include "core/SecureValue.h"
#include "game/player/Player.h"
#include "game/team/Price.h"
#include "runtime/Color.h"

namespace game {

// A club: the manager's own, and every other one that the game shows. Dates and durations are in milliseconds.
class Team : public Model {
public:
    Team();

    int teamId = 0; // 0 for no real club
    int level = 0; // level of the club's league; higher leagues have higher levels
    std::string country; // of the manager's own club: empty until he has named it
    int ranking = 0; // place among all clubs, from 1; 0 for a national team
    unsigned leagueRanking = 0; // from 1, 0 when it isn't known
    std::vector<Ref<Player>> players; // the first team, then the bench
    std::vector<Ref<Gear>> gears;
    double quality = NAN; // mean quality of the players, for clubs whose players weren't sent
    bool me = false; // the manager's own club, or a national team that he leads or has led
    bool worldcup = false; // a national team

    Ref<Guild> guild;
    unsigned guildTitle = 0; // see GuildTeam
    double guildHealTime = NAN; // when the club may ask its guild for heals again

    double trainingTime = NAN; // when the present training ends
    double salaryTime = NAN; // when salaries are paid next, and new challenges come
    double changeSalaryTime = NAN; // when the manager may change the salaries again
    double matchLeft = NAN; // matches against challenge opponents that are left until `salaryTime`
    double matchBonus = NAN; // bonus for a win that the manager promises the players: 1 for the highest possible one
    int auctionsVideo = 0; // videos that may be watched for scout points
    unsigned renamePrice = 0; // in premium currency

    Ref<PremiumPack> premiumPack; // never null
    double premiumPackTime = NAN; // when the present special offer ends
    Ref<TournamentEvent> tournamentEvent; // null if there is none
    bool inTournament = false; // in any tournament, not only that of the event
    double worldcupTime = NAN; // when the bidding for national teams opens, NaN if no world cup is near
    bool inHCup = false; // plays in a cup (see HCup)
    double hcupTime = NAN; // when the cup begins, NaN if none is coming

    // Counters that the map shows as notifications.
    int nbUnreadMessages = 0;
    int nbUnseenMatches = 0;
    int newChatMessages = 0;
    int newAchievements = 0; // whose reward can be claimed

    std::string facebookId;
    Ref<FacebookFriend> facebookFriend; // the friend who manages the club, or null
    bool facebookFriendChecked = false; // whether `facebookFriend` was looked up

    // Computed by CTeam when the buildings change or players are loaded.
    double infirmaryBonus = NAN; // part by which the infirmary shortens the players' recovery, from 0
    double highestMaxSalary = 0; // largest `maxSalary` of a player
    double highestQuality = 0; // quality of the best player

    Signal<> signalUpdated;
    Signal<> signalMoneyChanged; // a figure from money() to heals() has changed
    Signal<> signalNewMessage; // one of the counters of notifications has changed

    std::string name() const; // translated if it is a national team, which has the name of its country
    void setName(std::string name) { _name = std::move(name); }

    // Balances of the club. They are set from replies, and in between by pay() and earn().
    void updateBalances(const Value& reply);
    void pay(const Price& price);
    double earn(double money); // returns the part that the bank had room for
    // Money collected from buildings that the server doesn't know of yet, so that the balances in its replies lack it.
    // CBuilding updates it.
    double unsentEarnings = 0;
    double money() const { return _money.number(); }
    double moneyMax() const { return _moneyMax; } // capacity of the bank; NaN, and no limit, until CTeam has set it
    void setMoneyMax(double max) { change(_moneyMax, max); }
    // The premium currency belongs to the manager, so every team returns the same.
    int premium() const;
    int builders() const { return _builders.integer(); }
    int busyBuilders() const { return _busyBuilders; }
    void setBusyBuilders(int busy) { change(_busyBuilders, busy); }
    // The number of fans, and how many the stadium holds.
    int spectators() const { return _spectators; }
    void setSpectators(int spectators) { change(_spectators, spectators); }
    int spectatorsMax() const { return _spectatorsMax; }
    void setSpectatorsMax(int max) { change(_spectatorsMax, max); }
    int recruiterPoints() const { return _recruiterPoints.integer(); }
    int heals() const { return _heals.integer(); }

    Color color() const; // colour of the club's name
    bool hasAsGood(const Gear& gear) const; // whether the club has gear of this type and at least this level
    int nextBuilderPremiumCost() const; // price of the next builder, 0 if none is left to buy

    std::vector<Ref<Player>> firstTeam() const;
    std::vector<Ref<Player>> substitutes() const;
    std::vector<Ref<Player>> selectedPlayers() const; // players whom the manager has marked in a list
    static int neededHeals(const std::vector<Ref<Player>>& injured); // to heal and rest them all

    // Averages over the players, NaN without players. In those of the first team, each missing player counts as 0.
    // Energy and morale go from 0 to 100.
    double firstTeamEnergy() const;
    double energy() const { return mean(&Player::currentEnergy); }
    double avgEnergyPerHour() const { return mean(&Player::energyPerHour); }
    double moral() const { return mean(&Player::moral); }
    double averageQuality() const; // or `quality`, if the players weren't sent
    double firstTeamQuality() const;
    double averageAge() const { return mean(&Player::age); }

    bool isRested() const; // whether the first team has the energy to train
    double energyMax() const; // of the most rested player
    double salary() const { return sum(&Player::salary); } // of all players together, for one day

    // Returns whether one of the players has points and skills that can still grow.
    bool hasTrainingPoints(const std::vector<Ref<Player>>& among) const;
    bool hasTrainingPoints() const { return hasTrainingPoints(players); }
    unsigned trainingPoint() const; // training points of all players together
    double trainingRemainingTime() const; // 0 when no training runs
    // Returns the time until the first player has enough energy to train, or a negative one if a player has it already.
    double minEnergyTrainingTime() const;
    double energyRecoveringRemaningTime() const; // until all players are fully rested
    double injuryRemainingTime() const; // until no player is injured
    // Negative when the time is over, NaN when none is set.
    double remainingPremiumPackTime() const; // ends two minutes before `premiumPackTime`, so that no purchase is late
    double guildHealRemainingTime() const;

    // What a bonus for a match costs; `rate` is a bonus from 0 to 1.
    double matchBonusSum() const { return _matchBonusSum(matchBonus); }
    double _matchBonusSum(double rate) const;

    // Sets `leagueRanking`. Here the place is counted from 0.
    void setRanking(int place);

    const Fields& fields() const override;
    std::string toString() const;

protected:
    template <class Figure> double sum(Figure figure, bool firstTeamOnly = false) const;

private:
    template <class Figure> double mean(Figure figure) const { return sum(figure) / double(players.size()); }
    template <class Number> void change(Number& counter, Number value);
    void change(SecureValue& counter, int value);
    void setMoney(double money);
    void mergeMoney(double balance) { setMoney(addWithinCapacity(balance, unsentEarnings)); }
    void setPremium(int premium);
    void setBuilders(int builders) { change(_builders, builders); }
    void setRecruiterPoints(int points) { change(_recruiterPoints, points); }
    void setHeals(int heals) { change(_heals, heals); }
    // Returns the sum, but not more than the bank holds, unless `money` alone is more.
    double addWithinCapacity(double money, double more) const;

    std::string _name;
    SecureValue _money { 0 };
    SecureValue _builders { 0 };
    SecureValue _recruiterPoints { 0 };
    SecureValue _heals { 0 };
    double _moneyMax = NAN;
    int _busyBuilders = 0;
    int _spectators = 0;
    int _spectatorsMax = 0;
};

template <class Figure> double Team::sum(Figure figure, bool firstTeamOnly) const
{
    double total = 0;
    for (const auto& player : firstTeamOnly ? firstTeam() : players)
        total += std::invoke(figure, *player);
    return total;
}

template <class Number> void Team::change(Number& counter, Number value)
{
    if (std::exchange(counter, value) != value)
        signalMoneyChanged.dispatch();
}

}
