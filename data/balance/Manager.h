#pragma once

#include "balance/Goal.h"
#include "server/club/Club.h"
#include "server/host/Host.h"

#include <set>

namespace balance {

using namespace server;

// How somebody looks after his club.
struct Habit {
    std::string_view name;
    Goal places; // average place over all seasons, 1 for the best
    Goal last { 0, 15 }; // percentage of seasons that end among the last three
    int visits = 4; // a day
    bool trains = false;
    bool rests = true; // keeps the players fresh for the next match of the league
    int challenges = 0; // matches a day against clubs that he chooses, if his players aren't too tired
    bool buys = false; // bids for players with his scout points
    bool equips = false; // buys gear
    bool watches = false; // watches all videos that bring scout points
    int saves = 0; // seasons before `buys` and `equips` begin to count
    bool draws = false; // replaces the standard attacks with drawn ones
    int gems = 0; // gems that he buys each day
    // Whether he buys players cheaply and sells those whom he doesn't need: at any price, or at one that he asks.
    enum Trade { None, Sells, Asks } trade = None;
    std::string_view without {}; // type of a building that he never builds, such as "finance"
    int clubs = 4; // how many clubs are played like this, since luck has its seasons, too
    // A manager with a plan only plays by it, so set no other habit than `visits`. At each visit, his squad becomes 1.2
    // times as good as the average of the other clubs in his league. After his first season he is put into the best
    // league, whatever his place.
    enum Plan {
        NoMatter, // has no plan, and runs his club by the habits above
        Standard, // keeps the plan of a new club
        Best, // always plays the best plan
        Fitting, // attacks by the best plan, and chooses standard defences against each rival
        FittingDefence, // keeps the standard attacks, and chooses standard defences against each rival
    };
    Plan plan = NoMatter;
};

// Plays a club by the server's own calls, as the game makes them.
class Manager {
public:
    // Founds the club, and plays its first evening unless the manager has a plan. `others` clubs are founded before it,
    // so that each number gives a different club. Only Habit::Best and Habit::Fitting need `bestPlans`, a list like
    // that of plan() in Plans.h.
    Manager(const Habit& habit, int others, const Value& bestPlans = {});

    // Plays the next season, with all visits.
    void playSeason();

    // Returns the "places" and league "levels" (1 is the lowest) at the end of each season, and the "growth", a record
    // for each day. "starts" are the minutes of the first evening at which there was something to build or to play,
    // "pause" is the longest time between two of them, in minutes. The club is "stuck" if the next thing to build ever
    // cost more than the club can hold.
    Value describe() const;

private:
    struct Work {
        double price;
        const char* verb;
        const char* path;
        Value fields;
    };

    // Returns undefined if the server refuses the call.
    Value call(std::string_view verb, std::string_view path, const Value& fields = {});
    Ref<Club> club(); // loads a copy
    double hours() const; // since the club was founded
    void waitUntil(double hour);

    void playFirstEvening();
    void visit(double hoursToNext);
    void collect(); // the money that waits in the buildings
    void skipFreeMinutes();
    void build();
    double moneyToSpend(const Club& club) const;
    // Returns the cheapest thing to build next, even if the club can't pay for it yet.
    std::optional<Work> cheapestWork(const Club& club);
    void buyPlayers();
    void buyGear();
    void tradePlayers();
    // Adds the day's gems and hires a builder, if they suffice. With three builders, or as a trader, spends the rest on
    // players or their training.
    void spendGems();
    void spendGemsOnPlayers();
    void train(double maxHours);
    void fieldTheBest();
    void playChallenges();
    bool playChallenge(); // returns false if no match is left
    void drawPlays();
    // Replaces the whole standard plan, or all but its defences with Habit::Fitting.
    void replaceStandardPlan(const Value& plans);
    void improveSquad();
    void fitDefence();
    // Returns the part of passes among that club's attacks in its last match, from 0 to 1.
    std::optional<double> passesOf(const Value& teamId);
    double rivalQuality(); // average of the league's other clubs
    void recordDay();

    double hoursToMatch() const;
    // Returns whether the players have enough energy left if each of them spends this much.
    bool canSpend(double energy);

    const Habit _habit;
    Clock _clock { 1'700'000'000'000 };
    Loop _loop { _clock };
    Host _host;
    std::string _memberId;
    std::string _teamId;
    int _works = 0; // begun so far
    double _points = 0; // scout points now, with those of running bids
    double _pointsGot = 0; // all scout points that the manager ever got
    double _asked = 1; // the price he asks, as a part of what the player is worth
    std::set<int> _offered; // ids of all players whom he has ever put up for sale
    bool _isStuck = false;
    Value _places = Value::list();
    Value _levels = Value::list();
    Value _starts = Value::list();
    double _longestPause = 0; // in hours
    Value _growth = Value::list();
};

}
