#pragma once

#include "server/club/Club.h"
#include "server/office/Desk.h"

namespace server {

// A match with a date, part of a competition or arranged by a manager.
struct Fixture : Model {
    enum Type { Challenge, League, Friendly, Tournament, War, Cup, WorldCup = 7 };

    int matchId = 0;
    int type = Challenge; // a Type
    // Day of a league or a cup's group, from 1, or number of matches in a knock-out round; 0 for other matches.
    int step = 0;
    double startTime = 0; // kick-off, in milliseconds since 1970
    int dom = 0; // id of the home club
    int ext = 0; // id of the visiting club
    double endTime = 0; // expected end, in milliseconds since 1970; 0 before the kick-off
    bool played = false; // true once the match is over, and both clubs have got what it has earned them
    // The final score. 0 until then.
    int domScore = 0;
    int extScore = 0;
    Value gains = Value::record(); // what each side has earned, as Contest::payOut() returns it
    // Reward for winning a challenge: money, and additional fans.
    int money = 0;
    int spectators = 0;

    bool isRunning(double now) const { return startTime <= now && !played; }
    // The time of the next event: the kick-off, or the end once the match is running.
    double nextTime() const { return endTime ? endTime : startTime; }
    // Returns the id of the club that goes on to the next knock-out round. After a draw that is the home club.
    int winner() const { return domScore >= extScore ? dom : ext; }

    const Fields& fields() const override;
};

// The matches of all clubs. A match is only computed when a call needs it.
class Fixtures : public Desk {
public:
    using Desk::Desk;

    // Creates and saves a match, and puts it into the calendars. `dom` and `ext` are the ids of the home club and its
    // visitor.
    Ref<Fixture> arrange(Fixture::Type type, int step, double startTime, int dom, int ext);
    void save(const Fixture& match);

    // Returns a match after playing what is due; null when there is none of that id. A list leaves such ids out.
    Ref<Fixture> current(int matchId);
    std::vector<Ref<Fixture>> current(const std::vector<int>& matchIds);
    // Returns the coming and the recent matches of a club, sorted by time, after playing what is due. League matches of
    // a club that nobody plays aren't among them.
    std::vector<Ref<Fixture>> of(int teamId);
    Value describe(const Fixture& match);
    // Returns a record with the list of these matches as `matches`.
    Value describe(const std::vector<Ref<Fixture>>& matches);

    // Chooses an attack for the next play of a running match. Throws when that club won't have the ball for an attack.
    void choose(Fixture& match, int teamId, const Value& strategy);
    // Plays all matches of a club that are due. Does nothing for a club that nobody plays.
    void playDue(int teamId);
    // Removes all league and cup matches from the club's calendar, before a new season begins.
    void forgetSeason(int teamId);
    // Returns whether the calling club, or the national team that it leads, has got new matches since it last asked. A
    // challenge or friendly is news only for the opponent of the club that arranged it.
    bool takeNews();

private:
    // Ordered by time, then by match id.
    using Event = std::pair<double, int>;
    static Event nextOf(const Fixture& match) { return { match.nextTime(), match.matchId }; }

    Ref<Fixture> load(const Value& matchId) const;
    std::vector<Ref<Fixture>> calendarOf(int teamId) const;
    // Makes playDue() look at the clubs' calendars once this match has its next event.
    void noteDue(const Fixture& match);
    // Plays a club's matches up to this event and including it.
    void playUntil(int teamId, Event end);
    // Starts a match, whose kick-off must be due, or ends it once it is over.
    void advance(Fixture& match);
    // Returns whether a full calendar may drop the match.
    bool canLeaveCalendar(const Value& matchId) const;
    Value describeSide(int teamId, int score, const Value& gains);
};

}
