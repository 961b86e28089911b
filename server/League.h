#pragma once

#include "server/Fixtures.h"

namespace server {

// A season of a league, or a group of a cup: every club meets every other one, one match a day.
struct Season : Model {
    int leagueId = 0;
    int level = 1;
    double startTime = 0;
    std::vector<int> teams;
    std::vector<int> matches; // by day

    int days() const { return int(teams.size()) - 1; }
    double endTime() const;

    const Fields& fields() const override;
};

// The leagues of all clubs. When a season ends the best rise, and the next one begins.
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

    // The season that the club plays now. Whoever asks, a managed club keeps its last one until its own call settles
    // it.
    Ref<Season> of(int teamId);
    // Also one that has ended; null for a club that has never played.
    Ref<Season> last(int teamId) const;
    Ref<Season> open(int teamId, double startTime);
    // The matches of a season whose clubs are known.
    void draw(Season& season, Fixture::Type type, double firstMatch);

    std::vector<Row> table(const Season& season); // the best first
    Value describe(const Season& season);

    // Gives the manager's own club what its season has brought.
    void settle();

private:
    // Those of its last season that play at its level again.
    std::vector<int> companions(int teamId, int level);
    // Where a club goes on that has come so far.
    int nextLevel(int level, int place) const;
    bool isLatest(const Season& season, int teamId) const;
    bool isBusy(int teamId) const;
    int substitute(const Season& season, int level, int seed) const;
    void reward(const Season& season);
    // When its season has begun then, or goes on.
    void ageSquad(const Season& season, double startTime);
};

}
