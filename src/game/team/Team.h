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
    int level = 0; // of its league
    std::string country; // empty until the manager has named the club
    int ranking = 0; // among all clubs
    unsigned leagueRanking = 0; // from 1, 0 when it isn't known
    std::vector<Ref<Player>> players; // the first team, then the bench
    std::vector<Ref<Gear>> gears;
    double quality = NAN; // of a club that came without its players
    bool me = false; // the manager's own
    bool worldcup = false;

    Ref<Guild> guild;
    unsigned guildTitle = 0; // see GuildTeam
    double guildHealTime = NAN; // it may ask its guild for heals again

    double trainingTime = NAN; // the end of the training
    double salaryTime = NAN; // the next settlement, which also brings new matches
    double changeSalaryTime = NAN; // its salaries may change again
    double matchLeft = NAN; // with chosen opponents, until the next settlement
    double matchBonus = NAN; // from 0 to 1
    int auctionsVideo = 0; // that may be watched for scout points
    unsigned renamePrice = 0;

    Ref<PremiumPack> premiumPack; // never null
    double premiumPackTime = NAN;
    Ref<TournamentEvent> tournamentEvent;
    bool inTournament = false;
    double worldcupTime = NAN;
    bool inHCup = false;
    double hcupTime = NAN;

    int nbUnreadMessages = 0;
    int nbUnseenMatches = 0;
    int newChatMessages = 0;
    int newAchievements = 0;

    std::string facebookId;
    Ref<FacebookFriend> facebookFriend;
    bool facebookFriendChecked = false;

    // What the buildings and the players bring.
    double infirmaryBonus = NAN;
    double highestMaxSalary = 0;
    double highestQuality = 0;

    Signal<> signalUpdated;
    Signal<> signalMoneyChanged; // any of the counters below
    Signal<> signalNewMessage; // any of the news counters above

    std::string name() const; // a national team's in the manager's language
    void setName(std::string name) { _name = std::move(name); }

    // What the club owns. It changes with what replies tell and, in between, with what the manager pays and gets.
    void takeBalances(const Value& reply);
    void pay(const Price& price);
    double earn(double money); // as much as there is room for, which it returns
    double uncounted = 0; // money earned before the server knows of it: the balances that it tells lack it
    double money() const { return _money.number(); }
    double moneyMax() const { return _moneyMax; }
    void setMoneyMax(double max) { change(_moneyMax, max); }
    // The manager's premium currency, whichever of his clubs is asked.
    int premium() const;
    int builders() const { return _builders.integer(); }
    int busyBuilders() const { return _busyBuilders; }
    void setBusyBuilders(int busy) { change(_busyBuilders, busy); }
    int spectators() const { return _spectators; }
    void setSpectators(int spectators) { change(_spectators, spectators); }
    int spectatorsMax() const { return _spectatorsMax; }
    void setSpectatorsMax(int max) { change(_spectatorsMax, max); }
    int recruiterPoints() const { return _recruiterPoints.integer(); }
    int heals() const { return _heals.integer(); }

    Color color() const; // of its name
    int nextBuilderPremiumCost() const; // 0 when there is none left to buy

    std::vector<Ref<Player>> firstTeam() const;
    std::vector<Ref<Player>> substitutes() const;
    std::vector<Ref<Player>> selectedPlayers() const;
    static int neededHeals(const std::vector<Ref<Player>>& injured);

    // Means are NaN without players.
    double firstTeamEnergy() const;
    double energy() const { return mean(&Player::currentEnergy); }
    double energyMax() const;
    double avgEnergyPerHour() const { return mean(&Player::energyPerHour); }
    double moral() const { return mean(&Player::moral); }
    double salary() const { return sum(&Player::salary); }
    double averageQuality() const;
    double firstTeamQuality() const;
    double averageAge() const { return mean(&Player::age); }

    bool hasTrainingPoints() const; // that can still be spent
    unsigned trainingPoint() const;
    double trainingRemainingTime() const;
    // Until the first player has rested enough to train.
    double minEnergyTrainingTime() const;
    double energyRecoveringRemaningTime() const;
    double injuryRemainingTime() const;
    double remainingPremiumPackTime() const;
    double guildHealRemainingTime() const;

    double matchBonusSum() const { return _matchBonusSum(matchBonus); }
    double _matchBonusSum(double rate) const;

    // In its league, from 0.
    void setRanking(int ranking);

    const Fields& fields() const override;
    std::string toString() const;

protected:
    template <class Figure> double sum(Figure figure, bool firstTeamOnly = false) const;

private:
    template <class Figure> double mean(Figure figure) const { return sum(figure) / double(players.size()); }
    template <class Number> void change(Number& counter, Number value);
    void change(SecureValue& counter, int value);
    void setMoney(double money);
    void takeMoney(double balance) { setMoney(withRoom(balance, uncounted)); }
    void setPremium(int premium);
    void setBuilders(int builders) { change(_builders, builders); }
    void setRecruiterPoints(int points) { change(_recruiterPoints, points); }
    void setHeals(int heals) { change(_heals, heals); }
    double withRoom(double money, double more) const;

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
