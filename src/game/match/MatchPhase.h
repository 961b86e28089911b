#pragma once

#include "game/Forward.h"
#include "runtime/Clock.h"
#include "runtime/Value.h"

#include <optional>

namespace game {

// A comment on a match. Times are in milliseconds.
struct MatchComment {
    explicit MatchComment(const Value& json = {});

    std::string type; // what is told, such as "tackle"
    std::string wording; // its wording, such as ".2"; empty for the first one
    double time = 0; // since the start of the phase
    int playerId = 0;
    int playerId2 = 0;
    int teamId = 0;
    std::optional<bool> dom; // true for the home side; CTimeline sets it if the server hasn't
    std::string name; // of the chosen play, for a comment on the choice

    // Set by CTimeline, only in the comments that a Field gets: the match clock and the words.
    double matchTime = 0;
    std::string text;
};

// A part of a match as the server sends it; in American football, one play. Coordinates are in yards: x from the
// goal line that the home side defends, even when the sides have changed ends, and y from the upper sideline. Times are
// in milliseconds. A player's place is his index in Side::players.
struct MatchPhase {
    explicit MatchPhase(const Value& json = {});

    // A movement to (x, y), which takes `time` and begins after `delay`.
    struct Action {
        explicit Action(const Value& json);

        double x;
        double y;
        double time;
        double delay;
        double duration() const { return delay + time; }
    };
    struct BallAction : Action {
        explicit BallAction(const Value& json);

        std::optional<int> player; // place of the player who carries the ball; none while the ball flies
        std::optional<bool> dom; // whether the carrier is of the home side
        std::string type; // kind of flight, such as "pass" or "kick"
    };
    // The start of a player and his movements one after another.
    struct Track {
        explicit Track(const Value& json);

        int playerId;
        double x;
        double y;
        std::vector<Action> actions;
        Value player; // the player's data
    };
    struct Side {
        explicit Side(const Value& json);

        std::vector<Track> players; // by place
        bool showStrategies; // whether this side may choose the next play
    };
    // The start of the ball with its first carrier, and its movements one after another.
    struct Ball {
        explicit Ball(const Value& json);

        double x;
        double y;
        int player; // place of the carrier
        bool dom; // whether the carrier is of the home side
        std::vector<BallAction> actions;
    };
    // How the phase ends: its kind, such as "touchdown", and for a score the scoring side and the scorer.
    struct End {
        explicit End(const Value& json);

        std::string type;
        bool dom;
        int player; // place of the scorer
        bool own; // an own goal
    };

    int phaseId;
    double time; // match clock at the start
    double duration; // includes the transition, except in the first phase
    double transitionDuration; // time that the players need to take their places
    double delay; // time at the start during which the match clock stands still
    double latency; // how long ago the phase began, when the server answered
    int period;
    int phase; // the down, or 0 for a play without one, such as a kickoff
    double x0; // line of scrimmage, or NaN
    double xObjective; // line to reach for a first down, or NaN
    int scoreDom; // before the phase
    int scoreExt; // before the phase
    Millis nextPhaseTime; // when the next phase starts, by Clock::elapsed(), or NaN if that isn't known
    int nextPeriod;
    int nextPhase;
    double nextX0; // or NaN
    double nextXObjective; // or NaN
    bool nextKick; // whether the side with the ball kicks next if its manager chooses no play
    Value match; // present data of the match
    End end;
    Side dom;
    Side ext;
    Ball ball;
    std::vector<MatchComment> comments;

    const Side& side(bool home) const { return home ? dom : ext; }
    // Returns whether this is the first phase, before which the players have to come onto the field.
    bool isFirst() const { return time == 0; }
    // Returns the duration with the transition.
    double length() const { return duration + (isFirst() ? transitionDuration : 0); }
    bool isLast() const { return end.type == "end"; }
    // Returns the match clock when `elapsed` milliseconds of length() have passed. It stays in the phase's period.
    double clockAfter(double elapsed) const;
};

}
