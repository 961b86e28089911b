#pragma once

#include "balance/Goal.h"
#include "server/Club.h"
#include "server/Host.h"

#include <set>

namespace balance {

using namespace server;

// How somebody looks after his club.
struct Habit {
    std::string_view name;
    Goal places; // of all seasons, on average
    Goal last { 0, 15 }; // of them among the last three, in percent
    int visits = 4; // a day
    bool trains = false;
    bool rests = true; // the players are fresh for the next match of the league
    int challenges = 0; // a day
    bool buys = false; // players, with his scout points
    bool equips = false; // buys gear
    bool watches = false; // all videos that bring scout points
    int saves = 0; // seasons, before he buys any of these
    bool draws = false; // his own plays
    int gems = 0; // that he pays for each day
    enum Trade { None, Sells, Asks } trade = None; // with players: for what he gets, or for the most that anybody pays
    std::string_view without {}; // a building that he never builds
    int clubs = 4; // that are looked after like this: luck has its seasons, too
    // All that he does is to choose a plan for each match. After a season he is in the best league, always with as good
    // a squad.
    enum Plan { NoMatter, Standard, Best, Fitting } plan = NoMatter;
};

// Plays a club by the server's own calls, as the game makes them.
class Manager {
public:
    // On a server that has so many other players already: none of these clubs are alike. The plans are for who repeats
    // the best.
    Manager(const Habit& habit, int others, const Value& bestPlans = {});

    // The days of a league, with all visits.
    void playSeason();

    // Its "places" and "levels" by season, and its "growth", a record for each day. "starts" are the minutes of the
    // first evening at which there was something to build or to play, "pause" the longest time between two of them. It
    // is "stuck" when what it needs next costs more than it can hold.
    Value describe() const;

private:
    struct Work {
        double price;
        const char* verb;
        const char* path;
        Value fields;
    };

    Value call(std::string_view verb, std::string_view path, const Value& fields = {});
    Ref<Club> club();
    double hours() const; // since the club was founded
    void waitUntil(double hour);

    void beginClub();
    void visit(double free); // hours until the next one
    void collect();
    void finishWorks();
    void build();
    double toSpend(const Club& club) const;
    std::optional<Work> cheapestWork(const Club& club);
    void buyPlayers();
    void buyGear();
    void tradePlayers();
    void spendGems();
    void spendOnPlayers();
    void train(double free);
    void fieldTheBest();
    void playChallenges();
    bool playChallenge(); // false when there is none left
    void drawPlays();
    void keepPlans(const Value& plans);
    void keepSquad();
    void fitDefence();
    std::optional<double> passesOf(const Value& teamId); // of its attacks in its last match, from 0 to 1
    double rivalQuality(); // on average
    void remember();

    double hoursToMatch() const;
    bool canSpend(double energy);

    const Habit _habit;
    Clock _clock { 1'700'000'000'000 };
    Loop _loop { _clock };
    Host _host;
    std::string _memberId;
    std::string _teamId;
    int _works = 0;
    double _points = 0; // scout points, and all that he ever got
    double _pointsGot = 0;
    double _asked = 1; // of what a player is worth
    std::set<int> _offered;
    bool _isStuck = false;
    Value _places = Value::list();
    Value _levels = Value::list();
    Value _starts = Value::list();
    double _longestPause = 0;
    Value _growth = Value::list();
};

}
