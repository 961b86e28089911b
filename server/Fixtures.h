#pragma once

#include "server/Club.h"
#include "server/Desk.h"

namespace server {

// A match with a date, part of a competition or arranged by a manager.
struct Fixture : Model {
    enum Type { Challenge, League, Friendly, Tournament, War, Cup, WorldCup = 7 };

    int matchId = 0;
    int type = Challenge;
    int step = 0; // day of the league, or number of matches in the round
    double startTime = 0;
    int dom = 0; // id of the home club
    int ext = 0;
    double endTime = 0; // expected end; 0 before the kick-off
    // Set when the match is over.
    bool played = false;
    int domScore = 0;
    int extScore = 0;
    Value gains = Value::record(); // what each side has earned, by "dom" and "ext"
    // Reward for winning a challenge.
    int money = 0;
    int spectators = 0;

    bool isRunning(double now) const { return startTime <= now && !played; }
    // The time of the next event: the kick-off, or the end once the match is running.
    double nextTime() const { return endTime ? endTime : startTime; }
    // In a knock-out match, the home club wins a draw.
    int winner() const { return domScore >= extScore ? dom : ext; }

    const Fields& fields() const override;
};

// The matches of all clubs. A match is computed when somebody looks at it after its end.
class Fixtures : public Desk {
public:
    using Desk::Desk;

    Ref<Fixture> arrange(Fixture::Type type, int step, double startTime, int dom, int ext);
    void save(const Fixture& match);

    // Returns a match after playing what is due; null when there is none of that id.
    Ref<Fixture> current(int matchId);
    std::vector<Ref<Fixture>> current(const std::vector<int>& matchIds);
    // Returns the recent matches of the club and all that are to come. Old friendlies are dropped first.
    std::vector<Ref<Fixture>> of(int teamId);
    Value describe(const Fixture& match);
    // Returns the matches in the format of replies.
    Value describe(const std::vector<Ref<Fixture>>& matches);

    // Chooses an attack for the next play of a running match. Throws when that club has no choice to make.
    void choose(Fixture& match, int teamId, const Value& strategy);
    // Plays all matches of the club that are due.
    void playDue(int teamId);
    // Removes the matches of the finished league and cup season from the club's calendar.
    void forgetSeason(int teamId);
    // True once after matches were arranged that the manager hasn't asked for.
    bool hasNews();

private:
    // Ordered by time, then by match id.
    using Event = std::pair<double, int>;
    static Event nextOf(const Fixture& match) { return { match.nextTime(), match.matchId }; }

    Ref<Fixture> load(const Value& matchId) const;
    std::vector<Ref<Fixture>> calendarOf(int teamId) const;
    void noteDue(const Fixture& match);
    void playUntil(int teamId, Event end);
    void advance(Fixture& match);
    bool isForgotten(const Value& matchId) const;
    Value describeSide(int teamId, int score, const Value& gains);
};

}
