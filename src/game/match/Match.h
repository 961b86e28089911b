#pragma once

#include "game/match/MatchTeam.h"
#include "runtime/Numbers.h"
#include "runtime/Signal.h"

#include <array>

namespace game {

// A match that was played, is being played or will be. Dates and durations are in milliseconds.
class Match : public Model {
public:
    static constexpr int TYPE_TRAINING = 0; // against a challenge opponent, for money and fans
    static constexpr int TYPE_LEAGUE = 1;
    static constexpr int TYPE_FRIENDLY = 2;
    static constexpr int TYPE_TOURNAMENT = 3;
    static constexpr int TYPE_WAR = 4;
    static constexpr int TYPE_HCUP = 5;
    static constexpr int TYPE_WORLDCUP = 7;
    // Names of the types from 0 to 4.
    static constexpr std::array TYPES { "matchmaker", "league", "friendly", "tournament", "war" };

    static constexpr auto ERROR_NOT_STARTED = "match.notStarted";
    static constexpr auto ERROR_RUNNING = "match.running";
    static constexpr auto ERROR_FINISHED = "match.finished";
    static constexpr auto ERROR_EXPIRED = "match.expired";

    int matchId = 0;
    int type = TYPE_TRAINING;
    int step = 0; // the day of the league, from 1, or the number of matches in the cup's round
    int stepMax = 0; // number of match days of the league
    double startTime = NAN;
    Ref<MatchTeam> dom; // home side
    Ref<MatchTeam> ext; // away side
    bool running = false;
    double readTime = NAN; // when the server last described the match

    Signal<> signalUpdated;
    // Each is dispatched at most once, and only while a CMatchRunner plays the match live.
    Signal<> signalStart;
    Signal<> signalEnd;

    double relativeTime() const; // time until the match starts, negative afterwards
    bool finished() const { return relativeTime() < 0 && !running; }
    // Returns whether the scores are final. If the match was last read before its kick-off, it may still be going on.
    bool hasResult() const { return finished() && !(readTime < startTime); }
    // Returns whether the match has begun, and its scores have to be loaded once they are final.
    bool awaitsResult() const { return relativeTime() < 0 && !hasResult(); }
    bool own() const; // returns whether the manager's club plays
    // Returns whether the manager's club lost; a draw away counts as lost. Only for a finished match of that club.
    bool lost() const;
    bool won() const; // returns whether the manager's club won; only for a finished match
    int diffDays() const; // calendar days from today

    std::string title() const;
    std::string getTime() const;
    std::string getRowDate() const; // the day and month
    std::string getDate() const; // "today" and the like, or the day and month, and the year if it is long ago
    std::string getRowDateTime() const;
    std::string getDateTime(bool forceDate = false) const; // omits the date if it is today
    std::string getRelativeTime() const; // time until the match starts, such as "5m"

    static double quarterDuration(); // the shown clock runs faster, see C::MATCH_TIME_RATE
    // Formats the clock of a match. `time` is since its start, without breaks. `format` has m for the minutes and s for
    // the seconds. In a sport with quarters, the clock counts down in the given period, from 1; 0 finds it by the time.
    static std::string timeString(double time, std::string format = "m'", int period = 0);

    const Fields& fields() const override;
    std::string toString() const;
};

}
