#include "server/field/Game.h"

#include "server/club/Rules.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

namespace server {

namespace {

    // Time before a play opens, and time that the play takes off the clock.
    struct Pace {
        double holding;
        double clock;
    };
    constexpr Pace PACES[] {
        { 700, 1000 }, // kick-off
        { 600, 1650 }, // run
        { 1700, 1260 }, // pass
        { 900, 1000 }, // punt
        { 800, 700 }, // field goal
        { 800, 0 }, // extra point
        { 1500, 0 }, // the last whistle
    };

    // Types of passing and running plays. All others are balanced.
    constexpr std::string_view PASSING = "A2", RUNNING = "A3";
    constexpr double RUNS = 0.42; // part of the balanced plays that are runs

    // Chances and yards between equal sides, and the change for a better attack: see Game::edge().
    struct Odds {
        double equal;
        double better;
        double at(double edge) const { return equal + better * edge; }
    };
    constexpr Odds RUN_YARDS { 3, 25 }, BREAKS_FREE { 0.038, 0.2 }, FUMBLES { 0.008, -0.05 };
    constexpr Odds SACKED { 0.065, -0.3 }, INTERCEPTED { 0.018, -0.1 }, CAUGHT { 0.905, 1 }, GETS_AWAY { 0.1, 0.2 };
    // Chance of a foul in an ordinary play, its cost in yards, and the chances of cards for it.
    constexpr double FOUL = 0.05, FOUL_YARDS = 10, YELLOW_CARD = 0.15, RED_CARD = 0.04;
    // Each yard of a pass makes an interception more likely. At FAR_PASS yards, about a third of the passes are caught.
    constexpr double INTERCEPTED_BY_YARD = 0.001, FAR_PASS = 25;
    constexpr double SHOT = 2.08, SHOT_BY_YARD = 0.03, BETTER_SHOT = 1.75;
    // Yards after a catch. Short passes leave more room.
    constexpr double CAUGHT_YARDS = 11.7, FEWER_BY_YARD = 0.4, LEAST_CAUGHT_YARDS = 5;
    // Least and most part of his way that a receiver has run at a pass that nobody has drawn.
    constexpr double EARLIEST_PASS = 0.2, LATEST_PASS = 0.8;
    // From this down on, the passer throws as soon as the receiver has run far enough for a first down, or to the end
    // of a shorter way.
    constexpr int PATIENT_DOWN = 3;
    // Close to the goal a defence has less room to cover. These are the yards where that starts, and its effects at the
    // goal line.
    constexpr double CROWDED = 6, CROWDED_YARDS = 0.6, CROWDED_CAUGHT = 0.33;
    // Effects of passRisk: longer passes, more runs past a defence that is too close, and more interceptions.
    constexpr double RISKED_YARDS = 4, RISKED_PAST = 0.04, RISKED_BALLS = 0.015;
    // Effects of attackSpeedRisk on yards and fumbles, and of defenseSpeedRisk on sacks and on runs past the defence.
    constexpr double RACED_YARDS = 0.35, RACED_BALLS = 0.025, RUSHED_SACKS = 0.07, RUSHED_PAST = 0.06;
    // A hard pass arrives sooner, but is harder to catch.
    constexpr double HARD_SPEED = 0.5, HARD_STOLEN = -0.01, HARD_CAUGHT = -0.024;
    // For each second that the ball is held, receivers get free, but so do defenders.
    constexpr double HELD_CAUGHT = 0.02, HELD_SACKS = 0.02;
    constexpr double QUICKEST_PASS = 1.4;

    // Weight of the difference in strength.
    constexpr double STRONGER_EDGE = 0.24;
    // Usual distance of a defence from the ball, and how much further away or closer it is of use, in yards.
    constexpr double USUAL_SPREAD = 12.9, MOST_SPREAD = 2;
    constexpr double WIDE_EDGE = 0.08, OF_PASSES = 1.1;
    // A fast pace tires the attack, and on the last down the defence gives everything.
    constexpr double HURRIED_EDGE = 0.015, LAST_DOWN_EDGE = 0.27;
    // A defence learns attacks that are repeated. Passes are alike when they come down within ALIKE yards of each
    // other.
    constexpr double KNOWN_EDGE = 0.1, LEAST_KNOWN = -1.5, MOST_KNOWN = 2, ALIKE = 6, USUALLY_KNOWN = 0.1;
    // A defence also learns for each down whether a side usually runs or passes. Each run that it has seen on a down
    // makes the next run there better known by SAME_KIND, and the next pass less. With passes it is the other way
    // round.
    constexpr double SAME_KIND = 0.17;
    // What a defence does on each down, from 0 for a try for two points to 4. It expects a run when fewer yards than
    // `even` are missing, and a pass when more are; each yard of difference makes it surer by `byYard`. `ofRuns` is the
    // effect of its distance on runs. With these figures runs and passes are worth the same in nearly all situations,
    // and so are wide and close defences, so that no plan wins by always doing the same in the same situation.
    struct Down {
        double even;
        double byYard;
        double ofRuns;
    };
    constexpr Down BY_DOWN[] { { 0, 0, 0.6 }, { 7, 0.12, 0.9 }, { 2, 0.065, 0.71 }, { 2, 0.23, 0.5 },
        { -4, 0.23, 0.5 } };

    // Factors for each condition that a game plan leaves open, and for each that isn't met. A plan with one unmet
    // condition suits less than a plan without conditions, even if all its others are met. Of two plans for other
    // distances, the nearer one suits a little better: by BY_YARD for each yard. Of plans that suit equally, the newest
    // is used.
    constexpr double OPEN_PLAN = 0.7, OTHER_PLAN = 0.1, BY_YARD = 0.001;
    constexpr double PUNTED_FROM = 40; // least distance to the goal for a punt, in yards
    constexpr double KICK_OFF_YARDS = 50, PUNT_YARDS = 46, KICK_SPREAD = 8;
    // Settings of a kick-off in a game plan, and the yards for each step away from them.
    constexpr double FAR_KICK = 2, MIDDLE_KICK = 1, SHORT_KICK = 0, SHORTER_KICK = 13, ASIDE_KICK = 3.5,
                     KICKED_ASIDE = 12;
    // Chance to win the ball back after a short kick-off.
    constexpr double SHORT_KICK_WON = 0.02;

    constexpr int TOUCHDOWN = 6, FIELD_GOAL = 3, EXTRA_POINT = 1, TWO_POINTS = 2, SAFETY = 2;
    constexpr int DOWNS = 4, PERIODS = 4;
    constexpr double NEW_DOWNS = 10; // yards to go for new downs
    // Yards from the goal of the side with the ball.
    constexpr double KICK_OFF = 35, AFTER_KICK_OFF = 30, AFTER_PUNT = 20; // the latter two after a touchback
    // Yards from the goal that is attacked, for an extra point and a try for two.
    constexpr double FOR_ONE = 15, FOR_TWO = 3;
    // Most tries for two points after a draw.
    constexpr int MOST_TRIES = 20;
    // Yards behind the goal line that count for the length of a shot.
    constexpr double END_ZONE = 10;

    // Yards per second.
    constexpr double BALL_SPEED = 24, RUN_SPEED = 7;
    // Yards from the line back to the passer.
    constexpr double HAND_OFF = 7;
    // The last whistle takes the last moments. If less than SHORT_REST is left of a period, the current play uses it
    // up.
    constexpr double LAST_MOMENTS = 600, SHORT_REST = 500;

    // std::hypot() is slow, and the balance check plays thousands of matches.
    double length(double x, double y) { return std::sqrt(x * x + y * y); }
    // Returns a value above 0 when `one` is greater.
    double lead(double one, double other) { return one + other > 0 ? (one - other) / (one + other) : 0; }
    // Seconds to hold the ball so that the pass meets a receiver after so many yards, and the yards that he has run
    // when it is held for so long.
    double timeUntil(double yards, double speed) { return yards / RUN_SPEED - (yards + HAND_OFF) / speed; }
    double reachIn(double held, double speed) { return (held + HAND_OFF / speed) / (1 / RUN_SPEED - 1 / speed); }
    double timeFor(double yards, double speed, double least) { return std::max(least, std::abs(yards) / speed * 1000); }

    // Returns how well a condition of a game plan suits the present situation. -1 stands for any.
    double fitOf(const Value& wanted, double now)
    {
        return wanted.number(-1) == -1 ? OPEN_PLAN : wanted.number() == now ? 1 : OTHER_PLAN;
    }
    // Returns how well a game plan for the distance `wanted` suits the present one. It suits entirely if the two differ
    // by at most `least` yards.
    double fitOfDistance(const Value& wanted, double now, double least)
    {
        const double away = std::abs(wanted.number(-1) - now);
        return wanted.number(-1) == -1 ? OPEN_PLAN : away <= least ? 1 : OTHER_PLAN * (1 - BY_YARD * away);
    }

}

double Play::duration() const { return WALK_ON + SNAP + holding + flying + running; }

double Play::spot() const
{
    return foul.yards ? std::clamp((foul.yards > 0 ? end : start) + direction() * foul.yards, 1.0, 99.0) : end;
}

Game::Game(const Rules& rules, int seed, Force dom, Force ext)
    : _rules(rules)
    , _dom(std::move(dom))
    , _ext(std::move(ext))
    , _quarter(rules.data("matchTime") * 60000 / PERIODS / rules.data("matchTimeRate"))
    , _dice(seed)
    , _firstKick(_dice.number(2))
{
    _next.number = 1;
    kickOff(_firstKick);
}

void Game::choosePlans()
{
    for (const bool attacks : { true, false })
        _plans[attacks] = &planOf(attacks);
}

const Value& Game::planOf(bool attacks) const
{
    static const Value NONE {};
    const bool dom = attacks == _next.dom;
    const Value& plans = (dom ? _dom : _ext).plans;
    if (plans.size() == 1 && plans[0][attacks ? "attacks" : "defences"].size())
        return plans[0];
    // A plan suits all distances that are nearer to its own than to any other that a plan can have.
    const auto leastAway = [this](std::string_view setting, double now) {
        double least = INFINITY;
        for (const Value& known : _rules["strategyDataRanges"][setting]["values"].items())
            if (known.number() != -1)
                least = std::min(least, std::abs(known.number() - now));
        return least;
    };
    const double toGo = std::abs(_next.objective - _next.start), toEndZone = toGoal(_next.start);
    // Kick-offs and tries after a touchdown have no first down to reach.
    const double toGoAway = _next.down ? leastAway("objectiveDistance", toGo) : -1,
                 toEndZoneAway = leastAway("touchdownDistance", toEndZone);
    const int lead = (dom ? 1 : -1) * (_next.scoreDom - _next.scoreExt);
    const int winning = lead > 0 ? 1 : lead < 0 ? 0 : -1;
    const Value* best = &NONE;
    double bestFit = -INFINITY;
    for (const Value& plan : plans.items()) {
        const Value& data = plan["data"];
        // A plan for certain games is only here if this is one of them: see Playbook::plansFor().
        const double fit = (data["match"].number(-1) == -1 ? OPEN_PLAN : 1) * fitOf(data["quarter"], _next.period)
            * fitOf(data["phase"], _next.down) * fitOf(data["winning"], winning)
            * fitOfDistance(data["objectiveDistance"], toGo, toGoAway)
            * fitOfDistance(data["touchdownDistance"], toEndZone, toEndZoneAway);
        if (fit < bestFit || !plan[attacks ? "attacks" : "defences"].size())
            continue;
        best = &plan;
        bestFit = fit;
    }
    return *best;
}

double Game::setting(std::string_view name, bool attacks) const
{
    const Value& set = (*_plans[attacks])["data"][name];
    return set.isNumber() ? set.number() : _rules["defaultStrategy"]["data"][name].number(0);
}

double Game::about(double mean, double spread)
{
    return mean + spread * (_dice.between(-1, 1) + _dice.between(-1, 1) + _dice.between(-1, 1)) / 1.5;
}

double widthOf(const Value& defence)
{
    if (!defence["me"].size())
        return 0;
    double sum = 0;
    for (const Value& way : defence["me"].items())
        sum += length(way["x0"].number(LINE) - LINE, way["y0"].number(MIDDLE) - MIDDLE);
    return std::clamp((sum / double(defence["me"].size()) - USUAL_SPREAD) / MOST_SPREAD, -1.0, 1.0);
}

double Game::edge(const Play& play, double depth)
{
    const bool isRun = play.kind == Play::Run;
    const double better = STRONGER_EDGE
        * (isRun ? lead(attacker().running, defender().tackling) : lead(attacker().passing, defender().covering));
    const double room = WIDE_EDGE * widthOf(play.defence);
    return better + (isRun ? BY_DOWN[play.down].ofRuns * room : -OF_PASSES * room) - KNOWN_EDGE * known(play, depth)
        - HURRIED_EDGE * (setting("rythme") - 0.5) - (play.down == DOWNS ? LAST_DOWN_EDGE : 0);
}

double Game::known(const Play& play, double depth)
{
    const Value& way = play.strategy["me"][play.receiver];
    const Look now { play.kind == Play::Run, depth, way["yf2"].number(way["yf"].number(way["y0"].number(MIDDLE))),
        play.down };
    auto& looks = _looks[play.dom];
    const Down& expected = BY_DOWN[play.down];
    const double passExpected = expected.byYard * (std::abs(play.objective - play.start) - expected.even);
    double times = now.isRun ? -passExpected : passExpected;
    for (const Look& look : looks) {
        if (look.down != now.down)
            continue;
        if (look.isRun != now.isRun)
            times -= SAME_KIND;
        else if (now.isRun)
            times += SAME_KIND;
        else
            times += std::max(SAME_KIND, 1 - length(look.x - now.x, look.y - now.y) / ALIKE);
    }
    looks.push_back(now);
    if (looks.size() > REMEMBERED)
        looks.pop_front();
    return std::clamp(times - USUALLY_KNOWN, LEAST_KNOWN, MOST_KNOWN);
}

Play Game::play(Value strategy, Value defence)
{
    Play play = _next;
    const bool isCalled = strategy.isRecord();
    choosePlans();
    if (play.kind == Play::Run) {
        play.strategy = isCalled ? std::move(strategy) : callPlay(true);
        play.defence = defence.isRecord() ? std::move(defence) : callPlay(false);
        play.kind = isCalled || !play.down ? attackOf(play) : choose(play);
    } else {
        // Whoever has no place of his own in a kick stands as in these plays.
        const Value& known = _rules["usRealStrategies"];
        play.strategy = { { "type", "A1" }, { "me", known["A1"] } };
        play.defence = { { "type", "D1" }, { "me", known["D1"] } };
    }
    const Pace pace = PACES[play.kind];
    play.holding = pace.holding;
    switch (play.kind) {
    case Play::KickOff:
    case Play::Punt:
        kick(play);
        break;
    case Play::FieldGoal:
    case Play::ExtraPoint:
        shoot(play);
        break;
    case Play::Run:
        run(play);
        break;
    case Play::Pass:
        pass(play);
        break;
    case Play::LastWhistle:
        play.ending = "end";
        _isOver = true;
    }
    callFoul(play);

    play.pace = setting("rythme");
    // The first kick-off uses as much time of the match as it shows. Extra points use none.
    const bool isTimed = play.down || play.kind == Play::KickOff;
    const double left = periodEnd(play.period) - play.clock;
    const double used = play.number == 1 ? play.duration() - Play::WALK_ON
        : isTimed                        ? pace.clock * (1.3 - 0.6 * play.pace)
                                         : 0;
    play.clockUsed = _isOver ? LAST_MOMENTS - 1 : isTimed && left - used < SHORT_REST ? left : used;
    if (!_isOver)
        prepareNext(play);
    play.hasNewDowns = play.isFirstDown() && play.down && _next.down == 1 && _next.dom == play.dom;
    return play;
}

Play Game::rehearse(const Value& strategy, bool attacks)
{
    _next.number = 2;
    _next.clock = _quarter / 2;
    startDrive(attacks, LINE);
    return attacks ? play(strategy) : play({}, strategy);
}

double Game::periodEnd(int period) const { return period * _quarter - (period == PERIODS ? LAST_MOMENTS : 0); }

// Returns one of the side's own plays, or a standard one if it has none.
Value Game::callPlay(bool attacks)
{
    const Value& own = (*_plans[attacks])[attacks ? "attacks" : "defences"];
    if (own.size())
        return own[std::size_t(_dice.number(own.size()))];
    std::vector<Value> known;
    for (const auto& [type, ways] : _rules["usRealStrategies"].entries())
        if (type.starts_with(attacks ? 'A' : 'D'))
            known.push_back({ { "type", type }, { "me", ways } });
    return known.empty() ? Value() : known[std::size_t(_dice.number(known.size()))];
}

// On the last down most sides kick.
Play::Kind Game::choose(const Play& play)
{
    if (play.down == DOWNS) {
        if (toGoal(play.start) <= setting("fieldGoalDistance"))
            return Play::FieldGoal;
        // Close to the goal a side shoots, and doesn't punt.
        const bool isFar = toGoal(play.start) > PUNTED_FROM;
        if (isFar && setting("kickOnFourth"))
            return Play::Punt;
    }
    return attackOf(play);
}

Play::Kind Game::attackOf(const Play& play)
{
    for (const Value& way : play.strategy["me"].items())
        if (way["ball"].isRecord())
            return Play::Pass;
    const auto type = play.strategy["type"].text();
    if (type == PASSING || type == RUNNING)
        return type == RUNNING ? Play::Run : Play::Pass;
    return happens(RUNS) ? Play::Run : Play::Pass;
}

void Game::kick(Play& play)
{
    double yards = about(play.kind == Play::Punt ? PUNT_YARDS : KICK_OFF_YARDS, KICK_SPREAD)
        + 10 * lead(attacker().kicking, defender().kicking);
    // Factor for the length of the return.
    double caught = 1 + lead(defender().returning, attacker().returning);
    if (play.kind == Play::KickOff) {
        const double shorter = FAR_KICK - setting("kickoffDistance"), aside = setting("kickoffDirection") - MIDDLE_KICK;
        yards -= SHORTER_KICK * shorter + ASIDE_KICK * std::abs(aside);
        caught -= 0.45 * shorter + 0.1 * std::abs(aside);
        play.aim = KICKED_ASIDE * aside;
    }
    play.caught = play.start + play.direction() * yards;
    play.flying = 1600 + 25 * yards;
    if (toGoal(play.caught) <= 0) {
        play.caught = play.end = std::clamp(play.caught, -5.0, 105.0);
        play.outcome = Play::Touchback;
        play.ending = "touchback";
        return;
    }
    if (play.kind == Play::KickOff && setting("kickoffDistance") == SHORT_KICK && happens(SHORT_KICK_WON)) {
        play.outcome = Play::Fumbled;
        play.end = play.caught;
        play.running = 500;
        return;
    }
    const double back = caught * (play.kind == Play::Punt ? _dice.between(0, 15) : _dice.between(15, 38));
    play.end = std::clamp(play.caught - play.direction() * back, 1.0, 99.0);
    play.running = timeFor(back, RUN_SPEED, 500);
}

void Game::shoot(Play& play)
{
    const double yards = SHOOTER + toGoal(play.start) + END_ZONE;
    const double better = BETTER_SHOT * lead(attacker().shooting, defender().shooting);
    const bool isGood = happens(std::clamp(SHOT - SHOT_BY_YARD * yards + better, 0.05, 0.97));
    const bool isExtra = play.kind == Play::ExtraPoint;
    play.outcome = isGood ? Play::Scored : Play::Missed;
    play.ending = isGood ? (isExtra ? "transformation_success" : "fieldgoal_success")
                         : (isExtra ? "transformation_fail" : "fieldgoal_fail");
    play.end = play.start;
    play.flying = timeFor(yards, BALL_SPEED, 900);
}

void Game::run(Play& play)
{
    const double better = edge(play, 0), raced = setting("attackSpeedRisk"),
                 rushed = setting("defenseSpeedRisk", false);
    double yards = about(RUN_YARDS.at(better) + RACED_YARDS * raced, 4);
    if (happens(BREAKS_FREE.at(better) + RUSHED_PAST * rushed))
        yards += _dice.between(10, 45);
    else if (yards > 0)
        yards *= 1 - CROWDED_YARDS * crowd(play);
    advance(play, yards);
    const double looser = 0.6 * lead(attacker().holding, defender().stripping);
    if (play.outcome == Play::Tackled && play.ending.empty() && happens(FUMBLES.at(looser) + RACED_BALLS * raced))
        play.outcome = Play::Fumbled;
    play.caught = play.start;
    play.running = timeFor(play.end - play.start, RUN_SPEED, 900) + 500;
}

void Game::pass(Play& play)
{
    const double route = findReceiver(play), risk = setting("passRisk"), hard = setting("passSpeed") - 0.5;
    const double rushed = setting("defenseSpeedRisk", false), wait = setting("passDelay");
    const double speed = BALL_SPEED * (1 + HARD_SPEED * hard), usual = play.holding / 1000;
    // With a set passDelay, the receiver gets the ball wherever he is by then.
    const double held = wait >= 0 ? std::max(QUICKEST_PASS, wait) : std::max(usual, timeUntil(route, speed));
    const double reached = wait >= 0 ? std::min(route, reachIn(held, speed)) : route;
    const double better = edge(play, reached);
    play.holding = held * 1000;
    if (happens(SACKED.at(better) + RUSHED_SACKS * rushed + HELD_SACKS * (held - usual))) {
        advance(play, -_dice.between(3, 9));
        if (play.outcome == Play::Tackled)
            play.outcome = Play::Sacked;
        play.caught = play.end;
        play.running = 500;
        return;
    }
    const double depth = std::min(reached + risk * RISKED_YARDS, toGoal(play.start) + 6);
    play.caught = play.start + play.direction() * depth;
    play.end = play.caught;
    const Value& way = play.strategy["me"][play.receiver >= 0 ? play.receiver : Play::OPEN_RECEIVER];
    const double aside = way["yf"].number(way["y0"].number(MIDDLE)) - MIDDLE;
    play.flying = timeFor(length(depth + HAND_OFF, aside), speed, 450);
    const double caught = CAUGHT.at(better) * std::exp(-depth / FAR_PASS) + HARD_CAUGHT * hard
        + HELD_CAUGHT * (held - usual) - CROWDED_CAUGHT * crowd(play);
    const double stolen
        = INTERCEPTED.at(better) + INTERCEPTED_BY_YARD * depth + RISKED_BALLS * risk + HARD_STOLEN * hard;
    if (happens(stolen)) {
        play.outcome = Play::Intercepted;
        play.end = std::clamp(play.caught - play.direction() * _dice.between(0, 15), 2.0, 98.0);
        play.running = timeFor(play.end - play.caught, RUN_SPEED, 500);
    } else if (!happens(std::clamp(caught, 0.1, 0.95))) {
        play.outcome = Play::Incomplete;
        play.end = play.start;
    } else {
        const double after = happens(GETS_AWAY.at(better) + RUSHED_PAST * rushed + RISKED_PAST * risk)
            ? _dice.between(8, 50)
            : _dice.between(0, std::max(CAUGHT_YARDS - FEWER_BY_YARD * depth, LEAST_CAUGHT_YARDS));
        advance(play, depth + after);
        play.running = timeFor(play.end - play.caught, RUN_SPEED, 400);
    }
}

double Game::crowd(const Play& play) const { return std::max(0.0, 1 - toGoal(play.start) / CROWDED); }

double Game::findReceiver(Play& play)
{
    const Value& ways = play.strategy["me"];
    const auto depthOf = [&](std::size_t slot) {
        const Value& way = ways[slot];
        const double turn = way["xf"].number(way["x0"].number(LINE));
        return way["xf2"].number(turn) - LINE;
    };
    std::vector<std::size_t> running;
    for (std::size_t slot = 0; slot < ways.size(); ++slot) {
        if (slot > QUARTERBACK && depthOf(slot) > 0)
            running.push_back(slot);
        const Value& ball = ways[slot]["ball"];
        if (!ball.isRecord())
            continue;
        const auto away = [&](std::size_t other) {
            return length(
                ways[other]["x0"].number(0) - ball["xf"].number(0), ways[other]["y0"].number(0) - ball["yf"].number(0));
        };
        play.receiver = 0;
        for (std::size_t other = 1; other < ways.size(); ++other)
            if (other != slot && away(other) < away(std::size_t(play.receiver)))
                play.receiver = int(other);
        return std::clamp(depthOf(std::size_t(play.receiver)), 0.0, FARTHEST);
    }
    if (running.empty())
        return 0;
    const auto chosen = running[std::size_t(_dice.number(running.size()))];
    play.receiver = int(chosen);
    const double way = std::clamp(depthOf(chosen), 0.0, FARTHEST);
    if (setting("passDelay") >= 0)
        return way;
    return play.down < PATIENT_DOWN ? way * _dice.between(EARLIEST_PASS, LATEST_PASS)
                                    : std::min(way, std::abs(play.objective - play.start));
}

void Game::advance(Play& play, double yards) const
{
    play.end = play.start + play.direction() * yards;
    if (toGoal(play.end) <= 0) {
        play.end = play.dom ? 103 : -3;
        play.outcome = Play::Scored;
        play.ending = play.down ? "touchdown" : "twoPointsConversion";
    } else if (toGoal(play.end) >= 100) {
        play.end = play.dom ? -2 : 102;
        play.ending = "safety";
    }
}

void Game::callFoul(Play& play)
{
    const bool isOrdinary = play.outcome == Play::Tackled || play.outcome == Play::Incomplete;
    if (!play.down || play.isKick() || !isOrdinary || !play.ending.empty() || !happens(FOUL))
        return;
    const double yards = _dice.number(2) ? FOUL_YARDS : -FOUL_YARDS;
    // The defence waives the yards if the play has cost the attack as much.
    const bool isFailed = play.down == DOWNS && !play.isFirstDown();
    if (yards < 0 && (isFailed || (play.end - play.start) * play.direction() <= yards))
        return;
    play.foul.yards = yards;
    play.foul.slot = _dice.number(11);
    const double luck = _dice.between(0, 1);
    play.foul.card = luck < RED_CARD ? Foul::Red : luck < RED_CARD + YELLOW_CARD ? Foul::Yellow : Foul::None;
}

// Sets up the next play: which side has the ball, and on which yard.
void Game::prepareNext(const Play& play)
{
    _next = {};
    _next.number = play.number + 1;
    _next.period = play.period;
    _next.clock = play.clock + play.clockUsed;
    _next.scoreDom = play.scoreDom;
    _next.scoreExt = play.scoreExt;
    _next.tries = play.tries;
    const bool isConversion = !play.down && play.kind != Play::KickOff;
    if (play.ending == "touchdown") {
        score(play.dom, TOUCHDOWN);
        convert(play.dom);
        return;
    }
    if (play.ending == "safety") {
        score(!play.dom, SAFETY);
        kickOff(play.dom);
    } else if (isConversion || play.kind == Play::FieldGoal) {
        if (play.outcome == Play::Scored)
            score(play.dom, !isConversion ? FIELD_GOAL : play.kind == Play::ExtraPoint ? EXTRA_POINT : TWO_POINTS);
        if (isConversion || play.outcome == Play::Scored)
            kickOff(play.dom);
        else
            startDrive(!play.dom, play.start);
    } else if (play.outcome == Play::Touchback) {
        const double x = play.kind == Play::Punt ? AFTER_PUNT : AFTER_KICK_OFF;
        startDrive(!play.dom, play.dom ? 100 - x : x);
    } else if (play.kind == Play::KickOff && play.turnover()) {
        startDrive(play.dom, play.end);
    } else if (play.turnover() || play.kind == Play::KickOff || play.kind == Play::Punt) {
        startDrive(!play.dom, play.end);
    } else if (play.isFirstDown()) {
        startDrive(play.dom, play.spot());
    } else if (play.down == DOWNS && !play.foul.yards) {
        startDrive(!play.dom, play.spot());
    } else {
        _next.kind = Play::Run;
        _next.dom = play.dom;
        _next.down = play.down + !play.foul.yards;
        _next.start = play.spot();
        _next.objective = play.objective;
    }

    if (_next.clock < periodEnd(play.period))
        return;
    if (play.period == PERIODS)
        decide();
    else if (++_next.period == 3)
        kickOff(!_firstKick);
}

// After a draw, the sides take turns with tries for two points.
void Game::decide()
{
    _next.down = 0;
    const bool isLevel = _next.scoreDom == _next.scoreExt;
    const bool hasAnswered = _next.tries % 2 == 0;
    if ((isLevel || !hasAnswered) && _next.tries < MOST_TRIES)
        convert(_firstKick == (++_next.tries % 2 > 0), true);
    else
        _next.kind = Play::LastWhistle;
}

void Game::kickOff(bool dom)
{
    _next.kind = Play::KickOff;
    _next.dom = dom;
    _next.down = 0;
    _next.start = dom ? KICK_OFF : 100 - KICK_OFF;
}

void Game::convert(bool dom, bool forTwo)
{
    _next.dom = dom;
    _next.objective = dom ? 100 : 0;
    _next.start = _next.objective - _next.direction() * FOR_TWO;
    choosePlans();
    const bool kicks = !forTwo && setting("transformation") != 0;
    _next.kind = kicks ? Play::ExtraPoint : Play::Run;
    if (kicks)
        _next.start = _next.objective - _next.direction() * FOR_ONE;
}

void Game::startDrive(bool dom, double x)
{
    _next.kind = Play::Run;
    _next.dom = dom;
    _next.down = 1;
    _next.start = std::clamp(x, 1.0, 99.0);
    _next.objective = std::clamp(_next.start + _next.direction() * NEW_DOWNS, 0.0, 100.0);
}

}
