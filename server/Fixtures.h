#pragma once

#include "server/Club.h"
#include "server/Desk.h"

namespace server {

// A match that has a date: of a competition, or arranged by a manager.
struct Fixture : Model {
    enum Type { Challenge, League, Friendly, Tournament, War, Cup, WorldCup = 7 };

    int matchId = 0;
    int type = Challenge;
    int step = 0; // the day of a league, or the number of matches in a round
    double startTime = 0;
    int dom = 0; // the clubs, home first
    int ext = 0;
    double endTime = 0; // as it stands; 0 before the kick-off
    // Once it is over.
    bool played = false;
    int domScore = 0;
    int extScore = 0;
    Value gains = Value::record(); // of both sides, by "dom" and "ext"
    // What a challenge brings, when it is won.
    int money = 0;
    int spectators = 0;

    bool isRunning(double now) const { return startTime <= now && !played; }
    // When something comes of it next: its kick-off or its end.
    double nextTime() const { return endTime ? endTime : startTime; }
    // A knock-out match has a winner: the side at home where it ends level.
    int winner() const { return domScore >= extScore ? dom : ext; }

    const Fields& fields() const override;
};

// The matches of all clubs. One counts as soon as somebody looks at it after its end.
class Fixtures : public Desk {
public:
    using Desk::Desk;

    Ref<Fixture> arrange(Fixture::Type type, int step, double startTime, int dom, int ext);
    void save(const Fixture& match);

    Ref<Fixture> find(int matchId);
    std::vector<Ref<Fixture>> find(const std::vector<int>& matchIds);
    // Those that the club has played lately, and all that come. Friendlies make room for what counts.
    std::vector<Ref<Fixture>> of(int teamId);
    Value describe(const Fixture& match);
    // A list as replies have it.
    Value describe(const std::vector<Ref<Fixture>>& matches);

    // An attack for the next play of a match that runs. Throws when it is not for that club to choose.
    void choose(Fixture& match, int teamId, const Value& strategy);
    // Plays what has come for that club since it was last looked at.
    void settle(int teamId);
    // Those of its league and of its cup that have ended.
    void forgetSeason(int teamId);
    // Something was arranged for the manager's own club that he hasn't asked for. Told once.
    bool hasNews();

private:
    // By time, and by number where they come together.
    using Event = std::pair<double, int>;
    static Event nextOf(const Fixture& match) { return { match.nextTime(), match.matchId }; }

    Ref<Fixture> load(const Value& matchId) const;
    std::vector<Ref<Fixture>> calendarOf(int teamId) const;
    void expect(const Fixture& match);
    void playUntil(int teamId, Event end);
    void advance(Fixture& match);
    bool isForgotten(const Value& matchId) const;
    Value describeSide(int teamId, int score, const Value& gains);
};

}
