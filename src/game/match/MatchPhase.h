#pragma once

#include "game/Forward.h"
#include "runtime/Value.h"

#include <optional>

namespace game {

// A line about a match. Times are in milliseconds.
struct MatchComment {
    explicit MatchComment(const Value& json = {});

    std::string type;
    double time = 0; // in its phase
    int playerId = 0;
    int playerId2 = 0;
    int teamId = 0;
    std::optional<bool> dom; // the side at home
    std::string name;

    double matchTime = 0;
    int period = 0;
    std::string text;
};

// A part of a match as the server tells it, in American football one play. Places are in field units, with the side at
// home always on its way to a larger x; times are in milliseconds.
struct MatchPhase {
    explicit MatchPhase(const Value& json = {});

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

        std::optional<int> player; // the place of who carries it; without one it flies
        std::optional<bool> dom;
        std::string type; // of a flight, as "pass" or "kick"
    };
    struct Track {
        explicit Track(const Value& json);

        int playerId;
        double x;
        double y;
        std::vector<Action> actions;
        Value player; // his data
    };
    struct Side {
        explicit Side(const Value& json);

        std::vector<Track> players; // by their places
        bool showStrategies; // it chooses the next play
    };
    struct Ball {
        explicit Ball(const Value& json);

        double x;
        double y;
        int player;
        bool dom;
        std::vector<BallAction> actions;
    };
    struct End {
        explicit End(const Value& json);

        std::string type;
        bool dom;
        int player;
        bool own;
    };

    int phaseId;
    double time; // on the clock of the match
    double duration;
    double transitionDuration; // until all have taken their places
    double delay; // the clock stands still for so long
    double latency; // since it began
    int period;
    int phase; // the down, 0 for a play that is none
    double x0; // NaN without a line, as the next three
    double xObjective;
    int scoreDom;
    int scoreExt;
    double nextPhaseTime; // a date; NaN when none is known
    int nextPeriod;
    int nextPhase;
    double nextX0;
    double nextXObjective;
    Value match;
    End end;
    Side dom;
    Side ext;
    Ball ball;
    std::vector<MatchComment> comments;

    const Side& side(bool home) const { return home ? dom : ext; }
    // The first one also has to lead the players onto the field.
    bool isKickOff() const { return time == 0; }
    double length() const { return duration + (isKickOff() ? transitionDuration : 0); }
    bool isLast() const { return end.type == "end"; }
    // What the clock of the match shows after so much of it.
    double clockAfter(double elapsed) const;
};

}
