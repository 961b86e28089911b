#pragma once

#include "runtime/Value.h"
#include "server/Forward.h"
#include "server/club/Dice.h"

#include <deque>
#include <string>
#include <string_view>

namespace server {

class Rules;

// In drawn plays, the ball starts at LINE and MIDDLE, and gets at most FARTHEST beyond the line to its receiver, in
// yards. QUARTERBACK is the passer's place in each attack; those who can catch his passes follow.
constexpr double LINE = 50, MIDDLE = 26.5, FARTHEST = 45;
constexpr int QUARTERBACK = 5;
// Yards from the line back to the player who shoots at the goal.
constexpr double SHOOTER = 7;
// How many of a side's last attacks the defence remembers.
constexpr std::size_t REMEMBERED = 14;

// The strength of a side in each part of a play, and its game plans. Only the ratio to the opponent's strength counts,
// in any unit.
struct Force {
    // Attack: how well the side runs, passes, and holds on to the ball when hit.
    double running = 1;
    double passing = 1;
    double holding = 1;
    // Defence: how well the side tackles runners, covers receivers, and knocks the ball loose.
    double tackling = 1;
    double covering = 1;
    double stripping = 1;
    // Kicks: their distance, their accuracy at the goal, and the return of the opponent's.
    double kicking = 1;
    double shooting = 1;
    double returning = 1;
    Value plans {}; // game plans in the format of Playbook::plansFor(); without any, the side uses standard plays

    static Force even(double strength, Value plans = {})
    {
        return { strength, strength, strength, strength, strength, strength, strength, strength, strength,
            std::move(plans) };
    }
};

// A foul in a play.
struct Foul {
    enum Card { None, Yellow, Red };

    // Gain of the side with the ball; 0 without a foul. Above 0 it counts from the end of the play, and brings new
    // downs. Below 0 that side committed the foul, and plays the same down again, so many yards behind the last start.
    double yards = 0;
    int slot = 0; // place of the offender in the formation
    Card card = None;
};

// One play and its result. Places are in yards from the home side's goal line; the guests' is always at 100. Times are
// in milliseconds. Replays keep only what StoredPlays.cpp lists.
struct Play {
    // Stored plays have the numbers of these, so new ones go to the end.
    enum Kind { KickOff, Run, Pass, Punt, FieldGoal, ExtraPoint, LastWhistle };
    enum Outcome { Tackled, Incomplete, Intercepted, Fumbled, Sacked, Scored, Missed, Touchback };

    Kind kind = KickOff;
    Outcome outcome = Tackled;
    int number = 0; // number in the match, from 1
    int period = 1;
    int down = 0; // 0 for kick-offs, extra points, tries for two points and the last whistle
    bool dom = true; // true when the home side has the ball at the start, or kicks off
    double start = 0; // where the play starts
    double objective = 0; // where the side with the ball gets new downs
    double caught = 0; // where a pass, a kick-off or a punt comes down
    double end = 0; // where the play ends, also when a foul brings the ball back
    bool hasNewDowns = false; // whether the next play is a first down that this play has brought
    std::string_view ending {}; // such as "touchdown" or "fieldgoal_fail"; empty for an ordinary play
    int scoreDom = 0; // score before the play
    int scoreExt = 0;
    Value strategy {}; // play of the attack
    Value defence {}; // formation of the defence
    double aim = 0; // how far a kick-off goes aside, in yards; above 0 to the right of the kicking side
    int receiver = -1; // place of the receiver in the formation; -1 if there is none
    Foul foul {};
    int tries = 0; // number of tries for two points after a draw, including this one

    double pace = 0.5; // pace of the side with the ball, from 0 to 1
    double clock = 0; // time of the match at the start of the play
    double clockUsed = 0;
    // Durations of the parts of the play, in their order.
    double holding = 0;
    double flying = 0;
    double running = 0;

    int direction() const { return dom ? 1 : -1; }
    // Only for a play with a foul: true when the home side committed it.
    bool isFoulAtHome() const { return (foul.yards < 0) == dom; }
    // Also true for the last whistle.
    bool isKick() const { return kind != Run && kind != Pass; }
    // Returns where the next play starts if the same side keeps the ball.
    double spot() const;
    // Whether the play has gone far enough for new downs. Doesn't check that the side has kept the ball.
    bool isFirstDown() const { return foul.yards > 0 || (spot() - objective) * direction() >= 0; }
    // True after an interception or a fumble. In a kick-off, it is the receiving side that has lost the ball.
    bool turnover() const { return outcome == Intercepted || outcome == Fumbled; }
    double duration() const;
    static constexpr int OPEN_RECEIVER = 9; // gets the passes of a play in which nobody runs ahead
    // Time until all players are in their places, and from then until the ball leaves the centre.
    static constexpr double WALK_ON = 2500;
    static constexpr double SNAP = 600;
};

// Returns 1 for a formation that stands wide, -1 for a close one, and 0 for a usual one. A wide defence stops passes, a
// close one runs.
double widthOf(const Value& defence);

// Plays a match by the forces of both sides, the plays that are called, and luck. The same seed always brings the same
// luck.
class Game {
public:
    Game(const Rules& rules, int seed, Force dom, Force ext);

    bool isOver() const { return _isOver; }
    // Returns the next play, without its result. Its kind is Run also when play() may still choose a pass or a kick.
    const Play& next() const { return _next; }
    // Plays the next play. Sides without a given attack or defence choose their own. A side with a given attack doesn't
    // kick on the last down. When next() is a kick, both are ignored.
    Play play(Value strategy = {}, Value defence = {});
    // Plays an attack from the middle of the field: the given one or, if `attacks` is false, a usual one against the
    // given defence. Replaces the state of the match, so use a Game of its own.
    Play rehearse(const Value& strategy, bool attacks);

private:
    const Force& attacker() const { return _next.dom ? _dom : _ext; }
    const Force& defender() const { return _next.dom ? _ext : _dom; }
    // Returns the game plan that suits the situation best, among those with plays; undefined without one.
    const Value& planOf(bool attacks) const;
    void choosePlans();
    // Returns a setting from the present game plan of the side with the ball, or of the defence.
    double setting(std::string_view name, bool attacks = true) const;
    // Returns the advantage of the attack, below 0 for the defence; 0.04 brings a run about a yard more. `depth` is the
    // length of the pass in yards, 0 for a run. Call it only once for each play: see known().
    double edge(const Play& play, double depth);
    // Returns how well the defence knows the attack: by what most sides do with as many yards to go, and by how much
    // more often than usual this side has done the same lately. Remembers the attack.
    double known(const Play& play, double depth);
    // Returns how little room the defence has to cover: 0 away from the goal, up to 1 at the goal line.
    double crowd(const Play& play) const;

    double toGoal(double x) const { return _next.dom ? 100 - x : x; }

    double periodEnd(int period) const;
    bool happens(double chance) { return _dice.between(0, 1) < chance; }
    // Returns a random number around `mean`, mostly less than `spread` away, never twice as far.
    double about(double mean, double spread);

    Value callPlay(bool attacks);
    Play::Kind choose(const Play& play); // may be a kick on the last down
    Play::Kind attackOf(const Play& play); // a run or a pass
    void kick(Play& play); // a kick-off or a punt
    void shoot(Play& play); // a field goal or an extra point
    void run(Play& play);
    void pass(Play& play);
    // Chooses the drawn receiver, or one of the running players. Returns how many yards beyond the line he gets the
    // ball at most.
    double findReceiver(Play& play);

    // Ends the play this many yards from its start, with a score if that is behind a goal line.
    void advance(Play& play, double yards) const;
    void callFoul(Play& play); // by chance; most plays have none

    void prepareNext(const Play& play);
    void kickOff(bool dom); // dom is true when the home side kicks
    // Sets up the extra point, or a try for two points if the side's plan or `forTwo` asks for it.
    void convert(bool dom, bool forTwo = false);
    // Ends the match, or sets up the next try for two points after a draw.
    void decide();
    void startDrive(bool dom, double x);
    void score(bool dom, int points) { (dom ? _next.scoreDom : _next.scoreExt) += points; }

    const Rules& _rules;
    const Force _dom;
    const Force _ext;
    const double _quarter; // length of a period
    Dice _dice;
    bool _firstKick; // true when the home side had the first kick-off
    bool _isOver = false;
    const Value* _plans[2]; // present game plans of the side with the ball (true) and of the defence (false)
    Play _next;
    // Where the ball went in the last attacks of each side, as far as the defence remembers.
    struct Look {
        bool isRun;
        double x;
        double y;
        int down;
    };
    std::deque<Look> _looks[2]; // of the guests (false) and the home side (true)
};

}
