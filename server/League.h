#pragma once

#include "server/Fixtures.h"

namespace server {

// A season of a league: every club meets every other one, one match a day.
struct Season : Model {
    int leagueId = 0;
    int level = 1;
    double startTime = 0;
    std::vector<int> teams;
    std::vector<int> matches; // by day

    const Fields& fields() const override;
};

// The leagues of all clubs. When a season ends the best rise, and the next one begins.
class League {
public:
    explicit League(Office& office)
        : _office(office)
    {
    }

    // The season that the club plays now.
    Ref<Season> of(int teamId);
    Ref<Season> open(int teamId, double startTime);
    Value describe(const Season& season);
    std::vector<Ref<Fixture>> matches(const Season& season);

    // Gives the player's own club what its season has brought.
    void settle();

private:
    struct Row {
        int teamId;
        int wins = 0;
        int draws = 0;
        int losses = 0;
        int goals = 0;
        int points = 0;
    };

    std::vector<Row> table(const Season& season);
    Ref<Season> last(int teamId);
    double end(const Season& season) const;
    int levelOf(int teamId);
    void reward(const Season& season);

    Office& _office;
};

}
