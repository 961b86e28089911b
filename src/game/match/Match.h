#pragma once

#include "game/match/MatchTeam.h"
#include "runtime/Numbers.h"
#include "runtime/Signal.h"

#include <array>

namespace game {

// A match that was played, is being played or will be. Dates and durations are in milliseconds.
class Match : public Model {
public:
    static constexpr int TYPE_TRAINING = 0; // with a chosen opponent, for money and fans
    static constexpr int TYPE_LEAGUE = 1;
    static constexpr int TYPE_FRIENDLY = 2;
    static constexpr int TYPE_TOURNAMENT = 3;
    static constexpr int TYPE_WAR = 4;
    static constexpr int TYPE_HCUP = 5;
    static constexpr int TYPE_WORLDCUP = 7;
    static constexpr std::array TYPES { "matchmaker", "league", "friendly", "tournament", "war" };

    static constexpr auto ERROR_NOT_STARTED = "match.notStarted";
    static constexpr auto ERROR_RUNNING = "match.running";
    static constexpr auto ERROR_FINISHED = "match.finished";
    static constexpr auto ERROR_EXPIRED = "match.expired";

    int matchId = 0;
    int type = TYPE_TRAINING;
    int step = 0; // the day of a league; of a cup the number of matches in the round
    int stepMax = 0;
    double startTime = NAN;
    Ref<MatchTeam> dom; // at home
    Ref<MatchTeam> ext; // away
    bool running = false;

    Signal<> signalUpdated;
    // Once, as the match is followed live.
    Signal<> signalStart;
    Signal<> signalEnd;

    double relativeTime() const; // until it starts
    bool finished() const { return relativeTime() < 0 && !running; }
    bool own() const; // the manager's club plays
    bool lost() const; // by the manager's club; away it must win
    int diffDays() const; // from today, by the calendar

    std::string title() const;
    std::string getTime() const;
    std::string getRowDate() const;
    std::string getDate() const; // today, or the day and month
    std::string getRowDateTime() const;
    std::string getDateTime(bool forceDate = false) const; // without the date today
    std::string getRelativeTime() const;

    static double quarterDuration();
    // The clock of a match, so long after its start. Without a period it is the one of that time.
    static std::string timeString(double time, std::string format = "m'", int period = 0);

    const Fields& fields() const override;
    std::string toString() const;
};

}
