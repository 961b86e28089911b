#pragma once

#include "runtime/Value.h"
#include "server/Dice.h"
#include "server/Forward.h"

#include <deque>
#include <string>
#include <string_view>

namespace server {

class Rules;

// How good a side is at what decides a play, and how it wants to play.
struct Force {
    // With the ball.
    double running = 1;
    double passing = 1;
    double holding = 1; // on to it, when somebody is hit
    // Against each.
    double tackling = 1;
    double covering = 1;
    double stripping = 1;
    double kicking = 1; // far
    double shooting = 1; // between the posts
    double returning = 1; // a kick of the others
    Value plans {}; // its game plans, as a Playbook gives them

    // As good at everything.
    static Force even(double strength, Value plans = {})
    {
        return { strength, strength, strength, strength, strength, strength, strength, strength, strength,
            std::move(plans) };
    }
};

// Somebody broke the rules.
struct Foul {
    enum Card { None, Yellow, Red };

    double yards = 0; // that the side with the ball gains; below 0 it was its own foul. 0 for none
    int slot = 0; // of who did it
    Card card = None;
};

// One play and what has come of it. Places are in yards along the field, where the side at home always attacks towards
// 100; times are in milliseconds.
struct Play {
    enum Kind { KickOff, Run, Pass, Punt, FieldGoal, ExtraPoint, LastWhistle };
    enum Outcome { Tackled, Incomplete, Intercepted, Fumbled, Sacked, Scored, Missed, Touchback };

    Kind kind = KickOff;
    Outcome outcome = Tackled;
    int number = 0; // in the match, from 1
    int period = 1;
    int down = 0; // 0 where there is none
    bool dom = true; // who has the ball
    double start = 0;
    double objective = 0;
    double caught = 0; // where a pass or a kick comes down
    double end = 0;
    std::string_view ending {}; // what the score table calls it; empty for nothing special
    int scoreDom = 0; // before it
    int scoreExt = 0;
    Value strategy {}; // the play that was called
    Value defence {}; // and where the other side stands
    double aim = 0; // of a kick, in yards beside the middle
    int receiver = -1; // its place in it
    Foul foul {};
    int tries = 0; // for two points after a level match, with this one

    double pace = 0.5; // of the side with the ball: from 0 to 1
    double clock = 0; // of the match
    double clockUsed = 0;
    // The parts of it that show, one after the other.
    double holding = 0;
    double flying = 0;
    double running = 0;

    int direction() const { return dom ? 1 : -1; }
    // The side at home broke the rules.
    bool isFoulAtHome() const { return (foul.yards < 0) == dom; }
    bool isKick() const { return kind != Run && kind != Pass; }
    // Where the ball lies for the next one, when that side keeps it.
    double spot() const;
    bool isFirstDown() const { return (spot() - objective) * direction() >= 0; }
    // Who has the ball in the end.
    bool turnover() const { return outcome == Intercepted || outcome == Fumbled; }
    double duration() const;
    // Until all have taken their places, and until the ball leaves the centre.
    static constexpr double WALK_ON = 2500;
    static constexpr double SNAP = 600;
};

// The rules of a match. It goes by the forces of both sides, by the plays that are called, and by luck, which always is
// the same for the same seed.
class Game {
public:
    Game(const Rules& rules, int seed, Force dom, Force ext);

    bool isOver() const { return _isOver; }
    // The play that comes next, without what will have come of it.
    const Play& next() const { return _next; }
    // Plays it, with that attack and defence, or with those that the sides choose themselves.
    Play play(Value strategy = {}, Value defence = {});
    // One attack, or one against that defence, from the middle of the field.
    Play rehearse(const Value& strategy, bool attacks);

private:
    const Force& attacker() const { return _next.dom ? _dom : _ext; }
    const Force& defender() const { return _next.dom ? _ext : _dom; }
    // The one that suits how the match stands best, of those with such plays; undefined without any.
    const Value& planOf(bool attacks) const;
    void choosePlans();
    double setting(std::string_view name, bool attacks = true) const;
    double edge(const Play& play, double depth);
    double known(const Play& play, double depth);
    double crowd(const Play& play) const;
    double toGoal(double x) const { return _next.dom ? 100 - x : x; }

    double periodEnd(int period) const;
    bool happens(double chance) { return _dice.between(0, 1) < chance; }
    // More than the spread is rare.
    double about(double mean, double spread);

    Value callPlay(bool attacks);
    Play::Kind choose(const Play& play);
    Play::Kind attackOf(const Play& play);
    void kick(Play& play);
    void shoot(Play& play);
    void run(Play& play);
    void pass(Play& play);
    double findReceiver(Play& play);
    void advance(Play& play, double yards) const;
    void callFoul(Play& play);

    void settle(const Play& play);
    void kickOff(bool dom);
    void convert(bool dom, bool forTwo = false);
    void decide();
    void startDrive(bool dom, double x);
    void score(bool dom, int points) { (dom ? _next.scoreDom : _next.scoreExt) += points; }

    const Rules& _rules;
    const Force _dom;
    const Force _ext;
    const double _quarter;
    Dice _dice;
    bool _firstKick; // the side at home has kicked off first
    bool _isOver = false;
    const Value* _plans[2]; // that hold now, of the side with the ball at true
    Play _next;
    // Where somebody has got the ball, as the defence saw it; of the last attacks of each side.
    struct Look {
        bool isRun;
        double x;
        double y;
        double toGo; // for a first down
    };
    std::deque<Look> _looks[2];
};

}
