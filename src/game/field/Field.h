#pragma once

#include "game/match/MatchPhase.h"
#include "runtime/Clock.h"
#include "runtime/Fn.h"
#include "runtime/Signal.h"

#include <cmath>

namespace game {

// The players and the ball of a match, a replay, or a play that is drawn. Animations and the editor move them, and
// views read their places in every frame. In even periods the sides change ends, so that places from the server are
// mirrored.
class Field : public Object {
public:
    static constexpr auto MODE_MATCH = "match";
    static constexpr auto MODE_REPLAY = "replay";
    static constexpr auto MODE_TEST = "test"; // trial of a play
    // Modes in which a play is shown or drawn.
    static constexpr auto MODE_STRATEGY = "strategy";
    static constexpr auto MODE_STRATEGY_BASE = "strategy_base"; // starting places, with the home side only
    static constexpr auto MODE_STRATEGY_OFFENSIVE = "strategy_off";
    static constexpr auto MODE_STRATEGY_DEFENSIVE = "strategy_def";

    static constexpr auto MODE_COMPOSITION = "composition"; // line-up, with the home side only

    // Creates an empty field. init() adds two sides and a ball.
    explicit Field(std::string fieldMode = {})
        : mode(std::move(fieldMode))
    {
    }
    void init();

    Ref<Match> match;
    std::string mode;
    double time = 0; // match clock, in milliseconds since the start
    int period = 0; // from 1; 0 before the first phase
    std::vector<MatchComment> comments; // comments so far
    std::vector<Ref<FieldBall>> balls;
    std::vector<Ref<FieldTeam>> teams; // home side first

    int phase = 0; // the down, or 0 for a play without one
    double start = NAN; // x of the line of scrimmage
    double objective = NAN; // x of the line to reach for a first down

    // The plays that the manager may choose from, or the wait while the other side chooses.
    struct Choice {
        // Returns the present game plans with the plays that he may call. There is no function while he only waits.
        Fn<std::vector<Ref<StrategyGroup>>()> groups {};
        Millis end { 0 }; // when the time for the choice ends, by Clock::elapsed()
        bool kicks = false; // whether his team kicks unless he chooses a play
        Ref<Strategy> called {}; // play that he has chosen so far
        Ref<Strategy> accepted {}; // the last of his choices that the server has taken

        Millis left() const;
    };
    Choice choice;

    Signal<MatchComment> signalComment;
    Signal<> signalCommentRemoved; // the last comment was removed, since a replay has gone back
    Signal<std::string> signalEvent; // name of an event that a banner shows
    Signal<int, double, double> signalPhase; // the down, `start` and `objective`
    Signal<> signalStrategy; // `choice` has changed
    Signal<std::string> signalSound; // type for CSound::playMatchSound()

    bool isStrategy() const { return mode.starts_with(MODE_STRATEGY); }
    // Whether the home side plays from right to left.
    bool rtl() const { return sidesInverted(period); }

    void addBall(Ref<FieldBall> ball);
    // Shows where the players stand and run in a play, and removes the balls. Also chooses the `mode` for such a play.
    void fromStrategy(const Ref<Strategy>& strategy);
    // Sets the down, the line of scrimmage and the line to reach, given in the server's coordinates for the present
    // `period`. Does nothing if all three stay the same, or if the down does and there is no line to reach (NaN).
    void setPhase(int down, double startX, double objectiveX);

    // Shows the period and the down of the phase.
    void showPhase(const MatchPhase& told);
    void addComment(MatchComment made);
    void removeLastComment();
    void setChoice(Choice open);

    // Keep a coordinate inside the field, or at most `margin` outside.
    static double clampX(double x, double margin = 0);
    static double clampY(double y, double margin = 0);
    static bool sidesInverted(int period) { return period && period % 2 == 0; }
    // Converts an x from the server into one on the shown field, or back.
    static double getX(double value, int period);
};

}
