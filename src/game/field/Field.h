#pragma once

#include "game/match/MatchPhase.h"
#include "runtime/Clock.h"
#include "runtime/Signal.h"

#include <cmath>
#include <optional>

namespace game {

// One field of play: a match, a replay, or a play that is drawn. Nothing here moves by itself; views look at it in
// every frame. In even periods the sides are changed, so that what the server tells is mirrored.
class Field : public Object {
public:
    static constexpr auto MODE_MATCH = "match";
    static constexpr auto MODE_REPLAY = "replay";
    static constexpr auto MODE_TEST = "test"; // of a play
    // Drawing plays.
    static constexpr auto MODE_STRATEGY = "strategy";
    static constexpr auto MODE_STRATEGY_BASE = "strategy_base";
    static constexpr auto MODE_STRATEGY_OFFENSIVE = "strategy_off";
    static constexpr auto MODE_STRATEGY_DEFENSIVE = "strategy_def";
    static constexpr auto MODE_COMPOSITION = "composition"; // the line-up, at home only

    // Empty; a field with two sides and a ball also wants init().
    explicit Field(std::string fieldMode = {})
        : mode(std::move(fieldMode))
    {
    }
    void init();

    Ref<Match> match;
    std::string mode;
    double time = 0; // on the clock of the match, in milliseconds since its start
    int period = 0;
    std::vector<MatchComment> comments; // that were made so far
    std::vector<Ref<FieldBall>> balls;
    std::vector<Ref<FieldTeam>> teams; // home first

    int phase = 0; // the down, 0 for a play that is none
    double start = NAN; // the line where it starts
    double objective = NAN; // the line of the next first down

    // A play that the manager may choose, or the wait for the other side's choice.
    struct Choice {
        std::optional<std::vector<Ref<StrategyGroup>>> groups {}; // none while he only waits
        double end = 0; // a date
        Ref<Strategy> called {}; // what he has chosen last

        Millis left() const;
    };
    Choice choice;

    Signal<MatchComment> signalComment;
    Signal<> signalTakenBack; // the last comment: a replay has gone back
    Signal<std::string> signalEvent; // what a banner shows
    Signal<int, double, double> signalPhase; // the down and its two lines
    Signal<> signalStrategy; // the choice has opened or ended
    Signal<std::string> signalSound;

    bool isStrategy() const { return mode.starts_with(MODE_STRATEGY); }
    bool rtl() const { return sidesInverted(period); }

    void addBall(Ref<FieldBall> ball);
    void fromStrategy(const Ref<Strategy>& strategy);
    // Lines as the server tells them.
    void setPhase(int down, double startX = 0, double objectiveX = 0);

    // The period and the down.
    void showPhase(const MatchPhase& told);
    void comment(MatchComment made);
    void takeBackComment();
    void offer(Choice open);

    static double clampX(double x, double margin = 0);
    static double clampY(double y, double margin = 0);
    static bool sidesInverted(int period) { return period && period % 2 == 0; }
    static double getX(double value, int period);
};

}
