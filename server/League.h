#pragma once

#include "server/Fixtures.h"

namespace server {

// A season of a league, or a group of a cup. Every club meets every other one, with one match a day.
struct Season : Model {
    int leagueId = 0;
    int level = 1;
    double startTime = 0;
    std::vector<int> teams;
    std::vector<int> matches; // ids, ordered by day

    int days() const { return int(teams.size()) - 1; }
    double endTime() const;

    const Fields& fields() const override;
};

// The leagues of all clubs. At the end of a season the best clubs rise, and the next season begins.
class League : public Desk {
public:
    using Desk::Desk;

    struct Row {
        int teamId;
        int wins = 0;
        int draws = 0;
        int losses = 0;
        int goals = 0;
        int points = 0;
    };

    // Returns the season that the club is playing. A club with a manager stays in its last season until he calls,
    // whoever asks.
    Ref<Season> of(int teamId);
    // Returns the last season, also when it has ended; null for a club that has never played.
    Ref<Season> last(int teamId) const;
    Ref<Season> startSeason(int teamId, double startTime);
    // Arranges the matches of a season between the clubs in it.
    void draw(Season& season, Fixture::Type type, double firstMatch);

    std::vector<Row> table(const Season& season); // sorted from the first place to the last
    Value describe(const Season& season);

    // Rewards the manager's own club after a season, and starts the next one.
    void advance();

private:
    // Returns clubs of the last season that play on this level now.
    std::vector<int> companions(int teamId, int level);
    // Returns the level of the next season for a club that has reached `place`.
    int nextLevel(int level, int place) const;
    bool isLatest(const Season& season, int teamId) const;
    bool isBusy(int teamId) const;
    int substitute(const Season& season, int level, int seed) const;
    void payOut(const Season& season);
    // Makes players a year older when a season has begun since they last grew older.
    void ageSquad(const Season& season, double startTime);
};

}
