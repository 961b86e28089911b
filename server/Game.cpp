/*
 * Plays a match one play at a time from a seed and the strengths of both sides. The state between
 * plays is _next: play() takes a copy, settles on the kind of play, lets dice decide its outcome
 * and the yards, and takes time off the clock. Then settle() gives the points and prepares the
 * following play, until the last whistle ends the match. Positions are yards from 0 to 100 across
 * the field, where the home side plays towards 100 and the other towards 0. With the same seed,
 * strengths, rules and strategies a match comes out the same.
 */
#include "server/Game.h"

#include "runtime/Numbers.h"
#include "server/Dice.h"
#include "server/Rules.h"

#include <algorithm>
#include <array>

namespace server {

namespace {

    // How long the ball stays where it is before a play opens, and what the play takes off the clock.
    struct Pace {
        // Milliseconds, added to the duration of the play.
        double holding;
        // Milliseconds at a middling pace; the side's own tempo changes them in play().
        double clock;
    };
    // Indexed by Play::Kind, so the order has to be that of the enumeration.
    constexpr Pace PACES[] {
        { 700, 1500 }, // kick-off
        { 600, 2100 }, // run
        { 1700, 1600 }, // pass
        { 900, 1500 }, // punt
        { 800, 1000 }, // field goal
        { 800, 0 }, // extra point
        { 1500, 0 }, // the last whistle
    };

    // How often a formation runs with the ball; its receivers say how far it throws.
    struct Formation {
        std::string_view type;
        double runs;
    };
    constexpr Formation FORMATIONS[] { { "A1", 0.45 }, { "A2", 0.25 }, { "A3", 0.65 } };

    // Chances and yards between equal sides, and what a better attack adds to each: see Game::edge().
    struct Odds {
        double equal;
        double better;
        // At an edge of 0.05 a run brings 5.5 + 25 * 0.05 = 6.75 yards on average. A chance may
        // fall below 0, which happens() takes as impossible.
        double at(double edge) const { return equal + better * edge; }
    };
    constexpr Odds RUN_YARDS { 5.5, 25 }, BREAKS_FREE { 0.06, 0.2 }, FUMBLES { 0.015, -0.05 };
    constexpr Odds SACKED { 0.06, -0.3 }, INTERCEPTED { 0.015, -0.1 }, CAUGHT { 0.92, 1 }, GETS_AWAY { 0.09, 0.2 };
    // Less likely with each yard that a pass or a shot goes.
    constexpr double INTERCEPTED_BY_YARD = 0.001, CAUGHT_BY_YARD = 0.014;
    // For equal kickers a shot over 47 yards succeeds with 1.3 - 0.0145 * 47 = 0.62.
    constexpr double SHOT = 1.3, SHOT_BY_YARD = 0.0145;
    // What a side that risks much throws further, and loses more often.
    constexpr double RISKED_YARDS = 4, RISKED_BALLS = 0.03;
    constexpr double KICK_OFF_YARDS = 58, PUNT_YARDS = 42, KICK_SPREAD = 8;

    constexpr int TOUCHDOWN = 6, FIELD_GOAL = 3, EXTRA_POINT = 1, TWO_POINTS = 2, SAFETY = 2;
    constexpr int DOWNS = 4, PERIODS = 4;
    constexpr double NEW_DOWNS = 10; // yards to go for them
    // Yards from the own goal.
    constexpr double KICK_OFF = 35, AFTER_TOUCHBACK = 20;
    // Yards from the other one.
    constexpr double FOR_ONE = 15, FOR_TWO = 2;
    // From the line of a play to the kicker, with the end zone behind the goal.
    constexpr double KICKER = 17;
    // Where the line stands in a play that is drawn.
    constexpr double LINE = 50;

    // Yards in a second.
    constexpr double BALL_SPEED = 24, RUN_SPEED = 7;
    // The last moments belong to the whistle, and a rest too short for a play goes with the one before.
    constexpr double LAST_MOMENTS = 600, SHORT_REST = 500;

    // About a mean; more than the spread is rare.
    double about(double mean, double spread, Dice& dice)
    {
        // The three throws add up to at most 3, so the result stays within twice the spread: a
        // kick-off between equal sides goes 42 to 74 yards.
        return mean + spread * (dice.between(-1, 1) + dice.between(-1, 1) + dice.between(-1, 1)) / 1.5;
    }
    bool happens(double chance, Dice& dice) { return dice.between(0, 1) < chance; }
    // In milliseconds. The least time keeps very short ways from looking like jumps.
    double timeFor(double yards, double speed, double least) { return std::max(least, std::abs(yards) / speed * 1000); }

}

double Play::duration() const { return WALK_ON + SNAP + holding + flying + running; }

// The length of a quarter is in milliseconds of play: 60 minutes at a rate of 60 would give 60 *
// 60000 / 4 / 60 = 15000.
Game::Game(const Rules& rules, int seed, Force dom, Force ext)
    : _rules(rules)
    , _seed(seed)
    , _dom(std::move(dom))
    , _ext(std::move(ext))
    , _quarter(rules.data("matchTime") * 60000 / PERIODS / rules.data("matchTimeRate"))
    , _firstKick(Dice(seed).number(2))
{
    _next.number = 1;
    kickOff(_firstKick);
}

// Above 0 for the better attack; 0.05 is much.
double Game::edge() const
{
    // With 60 against 50 it is 0.6 * 10 / 110, about 0.055. Two sides without any strength are
    // equal, which also avoids dividing by zero.
    const double attack = attacker().attack, defence = defender().defence;
    return attack + defence > 0 ? 0.6 * (attack - defence) / (attack + defence) : 0;
}

double Game::setting(std::string_view name) const
{
    // The side's own plan goes first, then the default of the rules, then 0.
    const Value& own = attacker().plan[name];
    return own.isNumber() ? own.number() : _rules["defaultStrategy"]["data"][name].number(0);
}

Play Game::play(Value strategy)
{
    Play play = _next;
    // Each play has its own dice, so how many throws one play needs doesn't change the next. The
    // product is unsigned because it may overflow.
    Dice dice(int(unsigned(_seed) * 1000u + unsigned(play.number)));
    // Has to be asked before the strategy is moved away below.
    const bool isCalled = strategy.isRecord();
    play.strategy = std::move(strategy);
    // In _next, Run stands for any play from scrimmage; whether it becomes a pass or a kick is
    // decided here. With a called strategy, or in a conversion, the side always attacks and never
    // kicks, even on the last down.
    if (play.kind == Play::Run) {
        if (!isCalled)
            callPlay(play, dice);
        play.kind = isCalled || !play.down ? attackOf(play, dice) : choose(play, dice);
    }
    const Pace pace = PACES[play.kind];
    play.holding = pace.holding;
    switch (play.kind) {
    case Play::KickOff:
    case Play::Punt:
        kick(play, dice);
        break;
    case Play::FieldGoal:
    case Play::ExtraPoint:
        shoot(play, dice);
        break;
    case Play::Run:
        run(play, dice);
        break;
    case Play::Pass:
        pass(play, dice);
        break;
    case Play::LastWhistle:
        play.ending = "end";
        _isOver = true;
    }

    // The clock of the first kick-off shows all of it. Extra points take no time.
    const bool isTimed = play.down || play.kind == Play::KickOff;
    // The clock counts through the whole match, so this is the time left in the current period.
    const double left = periodEnd(play.period) - play.clock;
    // With a tempo of 0.5 a play takes its usual time, with 1 only 0.7 of it and with 0 it takes
    // 1.3.
    const double used = play.number == 1 ? play.duration() - Play::WALK_ON
        : isTimed                        ? pace.clock * (1.3 - 0.6 * setting("rythme"))
                                         : 0;
    // A play never runs past its period: when less than SHORT_REST would remain, or nothing, it
    // takes all that is left. The last whistle stops one millisecond short of the full time.
    play.clockUsed = _isOver ? LAST_MOMENTS - 1 : isTimed && left - used < SHORT_REST ? left : used;
    // Has to come last, as it replaces _next, from which the attacker and his plan are taken while
    // the play is worked out.
    if (!_isOver)
        settle(play);
    return play;
}

Play Game::rehearse(const Value& strategy, bool attacks)
{
    // Any number but 1 would do, as the first play has a clock of its own. In the middle of the
    // first quarter the play isn't cut short by the end of a period.
    _next.number = 2;
    _next.clock = _quarter / 2;
    startDrive(attacks, LINE);
    Play rehearsed = play(attacks ? strategy : Value());
    // Added afterwards, so a drawn defence is shown with the play but doesn't change how it comes
    // out.
    if (!attacks)
        rehearsed.defence = strategy;
    return rehearsed;
}

double Game::periodEnd(int period) const { return period * _quarter - (period == PERIODS ? LAST_MOMENTS : 0); }

// One of the side's own plays, or of those that everybody knows.
void Game::callPlay(Play& play, Dice& dice) const
{
    const Value& own = attacker().plan["plays"];
    // A side with plays of its own uses nothing else. When the rules have no attack either, the
    // strategy stays as it was given.
    if (own.size()) {
        play.strategy = own[dice.number(own.size())];
        return;
    }
    std::vector<Value> known;
    for (const auto& [type, ways] : _rules["usRealStrategies"].entries())
        if (type.starts_with('A'))
            known.push_back({ { "type", type }, { "me", ways } });
    if (!known.empty())
        play.strategy = known[std::size_t(dice.number(known.size()))];
}

// On the last down a side rather kicks.
Play::Kind Game::choose(const Play& play, Dice& dice) const
{
    // With a fieldGoalDistance of 30, a side 25 yards from the goal shoots. Farther away it punts
    // if its plan says so or more than 3 yards are missing, and otherwise tries to get them.
    if (play.down == DOWNS) {
        if (toGoal(play.start) <= setting("fieldGoalDistance"))
            return Play::FieldGoal;
        if (setting("kickOnFourth") || std::abs(play.objective - play.start) > 3)
            return Play::Punt;
    }
    return attackOf(play, dice);
}

Play::Kind Game::attackOf(const Play& play, Dice& dice) const
{
    // A play with a drawn ball is a pass, whatever its formation.
    for (const Value& way : play.strategy["me"].items())
        if (way["ball"].isRecord())
            return Play::Pass;
    const auto* formation = std::ranges::find(FORMATIONS, play.strategy["type"].text(), &Formation::type);
    const double runs = formation == std::end(FORMATIONS) ? 0.5 : formation->runs;
    const double need = std::abs(play.objective - play.start);
    // When much is missing after the first down, runs get half as likely: A1 falls from 0.45 to
    // 0.225. A formation that isn't listed starts at 0.5.
    return happens(need > 8 && play.down > 1 ? runs / 2 : runs, dice) ? Play::Run : Play::Pass;
}

void Game::kick(Play& play, Dice& dice) const
{
    // Half the kicking strength of both together gives 0. With 60 against 40 it is 0.1, which is 2
    // yards more below.
    const double reach = attacker().kicking / (attacker().kicking + defender().kicking) - 0.5;
    const double yards = about(play.kind == Play::Punt ? PUNT_YARDS : KICK_OFF_YARDS, KICK_SPREAD, dice) + 20 * reach;
    play.caught = play.start + play.direction() * yards;
    play.flying = 1600 + 25 * yards;
    // A ball that reaches the goal line isn't carried back; settle() then places it at a fixed
    // spot.
    if (toGoal(play.caught) <= 0) {
        play.caught = play.end = std::clamp(play.caught, -5.0, 105.0);
        play.outcome = Play::Touchback;
        play.ending = "touchback";
        return;
    }
    const double back = play.kind == Play::Punt ? dice.between(0, 12) : dice.between(10, 30);
    // The receiver runs against the direction of the kick, so the way back takes yards off it.
    play.end = play.caught - play.direction() * back;
    play.running = timeFor(back, RUN_SPEED, 500);
}

void Game::shoot(Play& play, Dice& dice) const
{
    // An extra point goes 15 + 17 = 32 yards, which gives 0.836 between equal kickers. The limits
    // below leave even a hopeless shot a small chance and no shot a sure one.
    const double yards = toGoal(play.start) + KICKER;
    const double skill = attacker().kicking / (attacker().kicking + defender().kicking) - 0.5;
    const bool isGood = happens(std::clamp(SHOT - SHOT_BY_YARD * yards + skill, 0.05, 0.97), dice);
    const bool isExtra = play.kind == Play::ExtraPoint;
    play.outcome = isGood ? Play::Scored : Play::Missed;
    play.ending = isGood ? (isExtra ? "transformation_success" : "fieldgoal_success")
                         : (isExtra ? "transformation_fail" : "fieldgoal_fail");
    // After a miss the other side goes on from here, not from where the kicker stood.
    play.end = play.start;
    play.flying = timeFor(yards, BALL_SPEED, 900);
}

void Game::run(Play& play, Dice& dice) const
{
    double yards = about(RUN_YARDS.at(edge()), 5, dice);
    // Rarely the runner gets through, and this comes on top of the usual yards.
    if (happens(BREAKS_FREE.at(edge()), dice))
        yards += dice.between(10, 45);
    advance(play, yards);
    // Somebody who has scored can't lose the ball any more, so advance() has to come first.
    if (play.outcome == Play::Tackled && happens(FUMBLES.at(edge()), dice))
        play.outcome = Play::Fumbled;
    play.caught = play.start;
    play.running = timeFor(play.end - play.start, RUN_SPEED, 900) + 500;
}

void Game::pass(Play& play, Dice& dice) const
{
    const double risk = setting("passRisk");
    // The order of the throws matters: first the sack, then the interception, and only what is
    // left can be caught or dropped.
    if (happens(SACKED.at(edge()), dice)) {
        advance(play, -dice.between(3, 9));
        if (play.outcome == Play::Tackled)
            play.outcome = Play::Sacked;
        play.caught = play.end;
        play.running = 500;
        return;
    }
    // At most 6 yards behind the goal line, so a long way near the goal doesn't lead out of the
    // field.
    const double depth = std::min(findReceiver(play, dice) + risk * RISKED_YARDS, toGoal(play.start) + 6);
    play.caught = play.start + play.direction() * depth;
    play.end = play.caught;
    play.flying = timeFor(depth + 7, BALL_SPEED, 450);
    // Between equal sides, without extra risk and over 10 yards, it is 0.015 + 0.01 = 0.025. Such
    // a pass is then caught with 0.92 - 0.14 = 0.78.
    if (happens(INTERCEPTED.at(edge()) + INTERCEPTED_BY_YARD * depth + RISKED_BALLS * risk, dice)) {
        play.outcome = Play::Intercepted;
        // Carried back towards the thrower's goal, but never over it: an interception itself
        // brings no points.
        play.end = std::clamp(play.caught - play.direction() * dice.between(0, 15), 2.0, 98.0);
        play.running = timeFor(play.end - play.caught, RUN_SPEED, 500);
    } else if (!happens(std::clamp(CAUGHT.at(edge()) - CAUGHT_BY_YARD * depth, 0.1, 0.95), dice)) {
        play.outcome = Play::Incomplete;
        play.end = play.start;
    } else {
        const double after = happens(GETS_AWAY.at(edge()), dice) ? dice.between(8, 50) : dice.between(0, 8);
        advance(play, depth + after);
        play.running = timeFor(play.end - play.caught, RUN_SPEED, 400);
    }
}

// Whom the play has the ball thrown to, else one of those who run. Returns how far he has come by then.
double Game::findReceiver(Play& play, Dice& dice) const
{
    const Value& ways = play.strategy["me"];
    // How far beyond the line his way ends: at its second point, else the first, else where he
    // starts. Below 0 he stays behind the line.
    const auto depthOf = [&](std::size_t slot) {
        const Value& way = ways[slot];
        const double turn = way["xf"].number(way["x0"].number(LINE));
        return way["xf2"].number(turn) - LINE;
    };
    std::vector<std::size_t> running;
    for (std::size_t slot = 0; slot < ways.size(); ++slot) {
        if (depthOf(slot) > 0)
            running.push_back(slot);
        const Value& ball = ways[slot]["ball"];
        if (!ball.isRecord())
            continue;
        const auto away = [&](std::size_t other) {
            return std::hypot(
                ways[other]["x0"].number(0) - ball["xf"].number(0), ways[other]["y0"].number(0) - ball["yf"].number(0));
        };
        // The receiver is the one who starts closest to where the drawn ball arrives, leaving out
        // the one who has the ball.
        play.receiver = 0;
        for (std::size_t other = 1; other < ways.size(); ++other)
            if (other != slot && away(other) < away(std::size_t(play.receiver)))
                play.receiver = int(other);
        return std::clamp(depthOf(std::size_t(play.receiver)), 0.0, 45.0);
    }
    // Without a ball or a way beyond the line the pass is a short one.
    if (running.empty())
        return 5;
    const auto chosen = running[std::size_t(dice.number(running.size()))];
    play.receiver = int(chosen);
    return std::clamp(depthOf(chosen), 0.0, 45.0);
}

void Game::advance(Play& play, double yards) const
{
    play.end = play.start + play.direction() * yards;
    if (toGoal(play.end) <= 0) {
        // A fixed spot in the end zone, however far the play would have gone. Without a down it
        // was a conversion, which brings fewer points.
        play.end = play.dom ? 103 : -3;
        play.outcome = Play::Scored;
        play.ending = play.down ? "touchdown" : "twoPointsConversion";
    } else if (toGoal(play.end) >= 100) {
        // The outcome isn't changed here, so the callers may still make it a fumble or a sack;
        // settle() therefore looks at the ending first.
        play.end = play.dom ? -2 : 102;
        play.ending = "safety";
    }
}

// Who goes on, and from where.
void Game::settle(const Play& play)
{
    _next = {};
    _next.number = play.number + 1;
    _next.period = play.period;
    _next.clock = play.clock + play.clockUsed;
    _next.scoreDom = play.scoreDom;
    _next.scoreExt = play.scoreExt;
    // Only a try for extra points has no down without being a kick-off.
    const bool isConversion = !play.down && play.kind != Play::KickOff;
    if (play.ending == "touchdown") {
        score(play.dom, TOUCHDOWN);
        convert(play.dom);
        // Leaves before the check of the clock, so that the extra points are played even when the
        // touchdown used up the period. The conversion takes no time and comes to that check
        // itself.
        return;
    }
    if (play.ending == "safety") {
        score(!play.dom, SAFETY);
        // The side that was caught in its own end zone kicks off, though it has just lost the
        // points.
        kickOff(play.dom);
    } else if (isConversion || play.kind == Play::FieldGoal) {
        if (play.outcome == Play::Scored)
            score(play.dom, !isConversion ? FIELD_GOAL : play.kind == Play::ExtraPoint ? EXTRA_POINT : TWO_POINTS);
        // After points, and after a conversion that failed, the same side kicks off. A missed
        // field goal hands over the ball at the line of the play.
        if (isConversion || play.outcome == Play::Scored)
            kickOff(play.dom);
        else
            startDrive(!play.dom, play.start);
    } else if (play.outcome == Play::Touchback) {
        // The receiving side starts 20 yards from its own goal: at 80 when the home side has
        // kicked, else at 20.
        startDrive(!play.dom, play.dom ? 100 - AFTER_TOUCHBACK : AFTER_TOUCHBACK);
    } else if (play.turnover() || play.kind == Play::KickOff || play.kind == Play::Punt) {
        startDrive(!play.dom, play.end);
    } else if ((play.end - play.objective) * play.direction() >= 0) {
        // The goal of the downs is reached, so they start again from 1.
        startDrive(play.dom, play.end);
    } else if (play.down == DOWNS) {
        startDrive(!play.dom, play.end);
    } else {
        // The objective stays while the start moves: from 30 with 40 to reach, a run of 6 yards
        // leaves second down at 36 and 4 to go.
        _next.kind = Play::Run;
        _next.dom = play.dom;
        _next.down = play.down + 1;
        _next.start = play.end;
        _next.objective = play.objective;
    }

    // What was prepared above stands when a quarter ends within a half, so the drive goes on. The
    // third period replaces it by a kick-off of the side that didn't kick first, and the end of
    // the fourth by the whistle.
    if (_next.clock < periodEnd(play.period))
        return;
    if (play.period == PERIODS)
        _next.kind = Play::LastWhistle;
    else if (++_next.period == 3)
        kickOff(!_firstKick);
}

void Game::kickOff(bool dom)
{
    _next.kind = Play::KickOff;
    _next.dom = dom;
    // Together with the kind this tells a kick-off from a play of a drive.
    _next.down = 0;
    _next.start = dom ? KICK_OFF : 100 - KICK_OFF;
}

void Game::convert(bool dom)
{
    // Set before setting() is asked, as the choice between one point and two is that of the side
    // that has scored.
    _next.dom = dom;
    const bool kicks = setting("transformation") != 0;
    // A run without a down is how play() and settle() recognize a try for two points.
    _next.kind = kicks ? Play::ExtraPoint : Play::Run;
    const double away = kicks ? FOR_ONE : FOR_TWO;
    _next.start = dom ? 100 - away : away;
    _next.objective = dom ? 100 : 0;
}

void Game::startDrive(bool dom, double x)
{
    _next.kind = Play::Run;
    _next.dom = dom;
    _next.down = 1;
    // Keeps the line off the goals. From 94 the home side has its objective at 100, so near the
    // goal only a touchdown is left to reach.
    _next.start = std::clamp(x, 1.0, 99.0);
    _next.objective = std::clamp(_next.start + _next.direction() * NEW_DOWNS, 0.0, 100.0);
}

}
