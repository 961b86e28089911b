#pragma once

#include "server/Club.h"

namespace server {

class Office;

// A match that has a date: of a competition, or arranged by a player.
struct Fixture : Model {
    enum Type { Challenge, League, Friendly, Tournament, War, Cup };

    int matchId = 0;
    int type = Challenge;
    int step = 0; // the day of a league, or the number of matches in a round
    double startTime = 0;
    int dom = 0; // the clubs, home first
    int ext = 0;
    bool played = false;
    int domScore = 0;
    int extScore = 0;
    // What a challenge brings, when it is won.
    int money = 0;
    int spectators = 0;

    // A knock-out match has a winner: the side at home where it ends level.
    int winner() const { return domScore >= extScore ? dom : ext; }

    const Fields& fields() const override;
};

// The matches of all clubs. One is played as soon as somebody looks at it after its start.
class Fixtures {
public:
    explicit Fixtures(Office& office)
        : _office(office)
    {
    }

    Ref<Fixture> arrange(Fixture::Type type, int step, double startTime, int dom, int ext);
    void save(const Fixture& match);

    Ref<Fixture> find(int matchId);
    // Those that the club has played lately, and all that come.
    std::vector<Ref<Fixture>> of(int teamId);
    // Until then the score is nobody's business.
    bool isOver(const Fixture& match) const;
    Value describe(const Fixture& match);
    // A list as replies have it.
    Value describe(const std::vector<Ref<Fixture>>& matches);

    // Plays what has come for the player's own club since his last call.
    void settle();
    // Those of its league that has ended.
    void forgetLeague(int teamId);

private:
    void play(Fixture& match);
    void reward(const Fixture& match);
    Value describeSide(int teamId, const Fixture& match, int score);

    Office& _office;
};

}
