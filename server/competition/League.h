#pragma once

#include "server/competition/Fixtures.h"

namespace server {

// A season of a league, or a group of a cup. Every club meets every other one, with one match a day.
struct Season : Model {
    int leagueId = 0; // 0 for a group of a cup
    int level = 1; // 1 is the lowest
    double startTime = 0;
    std::vector<int> teams; // ids
    std::vector<int> matches; // ids, ordered by day

    int days() const { return int(teams.size()) - 1; }
    double endTime() const;

    const Fields& fields() const override;
};

// The leagues of all clubs. At the end of a season the best clubs rise, and the next season begins.
class League : public Desk {
public:
    using Desk::Desk;

    // Returns the money for a place, the first of which is 1.
    static double prize(const Rules& rules, int level, int place);

    struct Row {
        int teamId;
        int wins = 0;
        int draws = 0;
        int losses = 0;
        int goals = 0; // points scored in the matches, minus those of the opponents
        int points = 0; // for wins and draws
    };

    // Returns the season that a club is playing. For every club in the last season of the manager who makes the call,
    // this is that season. Any other club with a manager stays in its last season until he makes a call, and a club
    // that nobody plays starts a new season when it is asked for.
    Ref<Season> of(int teamId);
    // Returns the latest season of a club, also when it has ended; null for a club that was never in a league.
    Ref<Season> last(int teamId) const;
    // Starts a season for that club and others of its level.
    Ref<Season> startSeason(int teamId, double startTime);
    // Arranges the matches of a season between the clubs in it. `firstMatch` is the time of the first day's matches.
    void draw(Season& season, Fixture::Type type, double firstMatch);

    std::vector<Row> table(const Season& season); // sorted from the first place to the last
    Value describe(const Season& season);

    // Starts the first season of the manager's own club. After the end of a season, rewards the club, moves the
    // best clubs of the season up and starts the next one. At any time, makes the club's players older who are due.
    void advance();

private:
    // Returns some clubs that nobody plays, were in the club's last season and are on this level now.
    std::vector<int> companions(int teamId, int level);
    bool isLatest(const Season& season, int teamId) const;
    bool isBusy(int teamId) const; // true during a season of the club
    // Returns a club on that level which can take the place of a rising one. The seed varies the choice.
    int substitute(const Season& season, int level, int seed) const;
    // Rewards the manager's club and wears out its gear, notes the places of all clubs, and moves the best ones up.
    void conclude(const Season& season);
    // Makes players a year older when a season has begun since they last grew older. `season` is the one that has just
    // ended, or else the present one; `latestStart` is the start of the present one.
    void ageSquad(const Season& season, double latestStart);
};

}
