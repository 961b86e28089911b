#include "server/field/Scene.h"

#include "runtime/Numbers.h"

#include <algorithm>
#include <cmath>

namespace server {

namespace {

    constexpr double WIDTH = 2 * MIDDLE;
    constexpr double BEHIND = 9; // how far players may go beyond the goal lines
    constexpr double GOAL = 11; // how far the goals stand beyond the goal lines, as in the game: C::GOAL_X
    // Places in a formation.
    constexpr int CENTRE = 2, RUNNER = 7, KICKER = 5, RETURNER = 9;
    constexpr int CHASERS[] { 6, 7, 8 }; // the linebackers take turns to stop the returner of a kick
    // From FIRST_COVER on, defenders cover the attackers at these places.
    constexpr int FIRST_COVER = 7, COVERED[] { 9, 10, 8, 6 };
    constexpr int LINEMEN = 4;

    // Starting places for kicks: yards ahead of the line, and yards across the field.
    constexpr double KICKING[][2] { { -1, 5 }, { -1, 11 }, { -1, 17 }, { -1, 22 }, { -1, 31 }, { -7, 26.5 }, { -1, 36 },
        { -1, 42 }, { -1, 48 }, { -4, 20 }, { -4, 33 } };
    constexpr double RECEIVING[][2] { { 11, 10 }, { 11, 19 }, { 11, 26 }, { 11, 34 }, { 11, 43 }, { 22, 26 },
        { 24, 14 }, { 24, 39 }, { 36, 26 }, { 56, 21 }, { 56, 32 } };
    constexpr double PUNTING[][2] { { -1, 16 }, { -1, 21 }, { -1, 26.5 }, { -1, 32 }, { -1, 37 }, { -12, 26.5 },
        { -1, 11 }, { -5, 23 }, { -5, 31 }, { -1, 42 }, { -1, 48 } };
    constexpr double PUNT_RETURNER = 40;

    // Speeds in yards per second.
    constexpr double FASTEST = 14.5, ATTACKING = 11, COVERING = 7.5, BLOCKED = 2;
    constexpr double BREAKAWAY = 2500; // a longer run with the ball has broken free, in milliseconds
    constexpr double LATE_RUSH = 6; // yards that a lineman can make up for on his way to the passer
    constexpr double LEAST_CHASE = 500; // time that a tackler needs at least, in milliseconds
    // The ball leaves the centre after this part of Play::SNAP.
    constexpr double UNTIL_SNAP = 0.6;

    // Comments with several wordings, and their number.
    struct Wording {
        std::string_view type;
        int count;
    };
    constexpr Wording WORDINGS[] { { "tackle", 8 }, { "run", 5 }, { "pass", 4 }, { "passFailed", 4 },
        { "firstDown", 5 }, { "kickoff", 2 }, { "punt", 2 } };

    double rounded(double yards) { return nearest(yards * 100) / 100; }

}

static std::string attackOf(const Play& play)
{
    const std::string type(play.strategy["type"].text());
    return type.starts_with('A') ? type : "A1";
}

std::string Scene::formationOf(const Play& play, bool attacks)
{
    if (attacks)
        return play.isKick() && play.kind != Play::LastWhistle ? "S1" : attackOf(play);
    return play.kind == Play::KickOff ? "S1" : "D1";
}

Scene::Scene(const Play& play, const Lineup& dom, const Lineup& ext)
    : _play(play)
    , _attackers(play.dom ? dom : ext)
    , _defenders(play.dom ? ext : dom)
    , _attackType(formationOf(play, true))
    , _defenceType(formationOf(play, false))
{
    lineUp();
    if (play.tries == 1)
        comment("overtime", true, QUARTERBACK);
    if (play.kind == Play::LastWhistle) {
        carry(true, QUARTERBACK, play.holding);
    } else if (_play.isKick()) {
        showKick();
    } else if (play.kind == Play::Run) {
        showRun();
    } else if (play.outcome == Play::Sacked) {
        showSack();
    } else {
        showPass();
    }
    if (const auto& foul = play.foul; foul.yards) {
        comment("foul", foul.yards < 0, foul.slot);
        if (foul.card)
            comment(foul.card == Foul::Red ? "card_red" : "card_yellow", foul.yards < 0, foul.slot);
    }
    if (play.hasNewDowns)
        comment("firstDown", true, QUARTERBACK);

    const bool isFirst = play.number == 1;
    const double duration = play.duration() - (isFirst ? Play::WALK_ON : 0);
    const bool scored = play.ending != "safety" ? play.dom : !play.dom;
    _phase = Value::record({ { "phaseId", play.number }, { "time", play.clock }, { "duration", duration },
        { "transitionDuration", Play::WALK_ON }, { "delay", std::max(duration - play.clockUsed, 0.0) },
        { "period", play.period }, { "phase", _play.isKick() ? 0 : play.down }, { "scoreDom", play.scoreDom },
        { "scoreExt", play.scoreExt }, { "dom", describe(play.dom) }, { "ext", describe(!play.dom) },
        { "ball",
            Value::record({ { "x", play.start }, { "y", MIDDLE }, { "player", _ball[0]["player"].number(KICKER) },
                { "dom", play.dom }, { "actions", _ball } }) },
        { "comments", _comments },
        { "end", Value::record({ { "type", play.ending }, { "dom", scored }, { "player", _scorer } }) } });
    if (play.down && !_play.isKick()) {
        _phase.set("x0", play.start);
        _phase.set("xObjective", play.objective);
    }
}

Scene::Spot Scene::ahead(double yards, double y) const
{
    const double x = _play.start + _play.direction() * yards;
    return { std::clamp(x, -BEHIND, 100 + BEHIND), std::clamp(_play.dom ? y : WIDTH - y, 1.0, WIDTH - 1) };
}

// About halfway is the end of the first leg if there are two.
Scene::Spot Scene::wayOf(int slot, bool whole) const
{
    const Value& way = _play.strategy["me"][slot];
    const double x0 = way["x0"].number(LINE), y0 = way["y0"].number(MIDDLE);
    const double x1 = way["xf"].number(x0), y1 = way["yf"].number(y0);
    const double x2 = way["xf2"].number(x1), y2 = way["yf2"].number(y1);
    if (whole)
        return ahead(x2 - LINE, y2);
    return x2 != x1 || y2 != y1 ? ahead(x1 - LINE, y1) : ahead((x0 + x1) / 2 - LINE, (y0 + y1) / 2);
}

void Scene::lineUp()
{
    const Value &ways = _play.strategy["me"], &defence = _play.defence["me"];
    for (int slot = 0; slot < PLAYERS; ++slot) {
        auto& attacker = _attack[std::size_t(slot)];
        auto& defender = _defence[std::size_t(slot)];
        const auto at = [&](const double(&places)[PLAYERS][2]) { return ahead(places[slot][0], places[slot][1]); };
        defender.place = ahead(defence[slot]["x0"].number(LINE + 3) - LINE, defence[slot]["y0"].number(4.5 * slot + 4));
        if (_play.kind == Play::KickOff) {
            // The linebackers stand on the side where the ball comes down.
            const auto [x, y] = KICKING[slot];
            attacker.place = ahead(x, _play.aim > 0 ? y : WIDTH - y);
            defender.place = at(RECEIVING);
        } else if (_play.isKick() && _play.kind != Play::LastWhistle) {
            attacker.place = at(PUNTING);
        } else {
            attacker.place = ahead(ways[slot]["x0"].number(LINE - 2) - LINE, ways[slot]["y0"].number(4.5 * slot + 4));
        }
    }
    if (_play.kind == Play::Punt)
        _defence[RETURNER].place = ahead(PUNT_RETURNER, MIDDLE);
    if (_play.kind == Play::FieldGoal || _play.kind == Play::ExtraPoint)
        _attack[KICKER].place = ahead(-SHOOTER, MIDDLE);
    for (const bool attacks : { true, false })
        for (auto& actor : team(attacks))
            actor.start = actor.place = { rounded(actor.place.x), rounded(actor.place.y) };
}

void Scene::move(Actor& actor, Spot to, double time, double speed)
{
    const double dx = to.x - actor.place.x, dy = to.y - actor.place.y, way = std::hypot(dx, dy);
    const double part = way > 0 ? std::min(1.0, speed * time / 1000 / way) : 0;
    const Spot next { rounded(actor.place.x + dx * part), rounded(actor.place.y + dy * part) };
    if (distance(actor.place, next) < 0.2) {
        actor.waited += time;
        return;
    }
    Value action { { "x", next.x }, { "y", next.y }, { "time", time } };
    if (const double waited = std::exchange(actor.waited, 0))
        action.set("delay", waited);
    actor.actions.push(std::move(action));
    actor.place = next;
}

void Scene::help(Stage stage, bool attacks, int slot, Spot ball, double time)
{
    auto& actor = team(attacks)[std::size_t(slot)];
    // Players spread around the ball, and those who are far away stay in their part of the field. Nobody runs past the
    // ball, which would take him closer to its carrier than the tackler.
    const double dx = actor.place.x - ball.x, dy = actor.place.y - ball.y;
    const double angle = slot * 2.4, away = 1.5 + 0.35 * slot, apart = dy * std::min(0.8, std::abs(dx) / 40);
    const Spot beside { ball.x + std::copysign(away * std::cos(angle), dx),
        std::clamp(ball.y + apart + std::copysign(away * std::sin(angle), dy), 1.0, WIDTH - 1) };
    const bool isChase = isReturned() || stage == Running;
    if (_play.isKick() || stage == Running) {
        // The side that has lost the ball chases it at full speed.
        const bool chases = attacks == (isReturned() || _play.outcome == Play::Intercepted);
        // Nobody keeps up with a runner who has broken free.
        const double pursuit = !isReturned() && _play.running > BREAKAWAY ? COVERING / 2 : COVERING;
        return move(actor, beside, time, !isChase ? BLOCKED : chases ? pursuit : COVERING / 2);
    }
    if (attacks) {
        const Spot way = wayOf(slot, stage == Flying);
        return move(actor, way, time, ATTACKING);
    }
    if (slot < LINEMEN)
        return move(actor, ball, time, BLOCKED);
    if (slot < FIRST_COVER)
        return move(actor, { (actor.start.x + ball.x) / 2, (actor.start.y + ball.y) / 2 }, time, COVERING / 2);
    const auto& covered = _attack[std::size_t(COVERED[slot - FIRST_COVER])].place;
    move(actor, { covered.x + 2.5 * _play.direction(), covered.y + (slot % 2 ? 1 : -1) }, time, COVERING);
}

void Scene::beat(Stage stage, double time, Spot ball, const Sure& sure)
{
    for (const bool attacks : { true, false })
        for (int slot = 0; slot < PLAYERS; ++slot) {
            auto& actor = team(attacks)[std::size_t(slot)];
            const auto goal = std::ranges::find(sure, &actor, &Sure::value_type::first);
            if (goal != sure.end())
                move(actor, goal->second, time, FASTEST);
            else
                help(stage, attacks, slot, ball, time);
        }
    _time += time;
}

Scene::Spot Scene::onWay(const Actor& actor, Spot to, double time, double after)
{
    const double part = time / (time + after);
    return { actor.place.x + (to.x - actor.place.x) * part, actor.place.y + (to.y - actor.place.y) * part };
}

double Scene::distance(Spot one, Spot other) { return std::hypot(other.x - one.x, other.y - one.y); }

int Scene::nearestSlot(bool attacks, Spot spot) const
{
    const auto& all = team(attacks);
    const auto away = [&](const Actor& actor) { return distance(actor.place, spot); };
    return int(std::ranges::min_element(all, {}, away) - all.begin());
}

void Scene::showEnd(bool attacks, int carrier, Spot to, double time, int tackler)
{
    auto& runner = team(attacks)[std::size_t(carrier)];
    if (tackler < 0)
        tackler = nearestSlot(!attacks, to);
    Sure sure { { &runner, to } };
    const bool isStopped = _play.outcome != Play::Scored;
    // The tackler stops the runner from the front.
    const double apart = (attacks ? 0.8 : -0.8) * _play.direction();
    if (isStopped)
        sure.push_back({ &team(!attacks)[std::size_t(tackler)], { to.x + apart, to.y } });
    beat(Running, time, to, sure);
    carry(attacks, carrier, time);
    _scorer = carrier;
    if (_play.ending == "safety") {
        _scorer = tackler;
        comment("safety", attacks, carrier);
    }
    if (!isStopped)
        comment(_play.ending, attacks, carrier);
    else
        comment(_play.outcome == Play::Sacked ? "sack" : "tackle", !attacks, tackler, carrier);
    if (_play.outcome == Play::Fumbled) {
        comment("fumble", attacks, carrier);
        comment("turnover", !attacks, tackler);
    }
    // The ball changes sides. After a foul of the attack it only seems to: a first down may be played again, and would
    // count as a new one if the attack had made the last movement.
    const bool isLost = attacks && !_play.hasNewDowns && (_play.down == 4 || _play.foul.yards < 0);
    if (isStopped && (_play.outcome == Play::Fumbled || isLost))
        carry(!attacks, tackler, 0);
}

void Scene::snap(int to, const Sure& sure)
{
    carry(true, CENTRE, Play::SNAP * UNTIL_SNAP);
    fly("snap", _attack[std::size_t(to)].place, Play::SNAP * (1 - UNTIL_SNAP));
    for (const bool attacks : { true, false })
        for (int slot = 0; slot < PLAYERS; ++slot) {
            auto& actor = team(attacks)[std::size_t(slot)];
            // Receivers and runners start with the snap.
            if (attacks && slot > QUARTERBACK && !_play.isKick()) {
                const auto goal = std::ranges::find(sure, &actor, &Sure::value_type::first);
                const Spot spot = goal != sure.end() ? goal->second : wayOf(slot, false);
                move(actor, onWay(actor, spot, Play::SNAP, _play.holding), Play::SNAP, ATTACKING);
            } else {
                actor.waited += Play::SNAP;
            }
        }
    _time += Play::SNAP;
}

void Scene::showRun()
{
    auto& runner = _attack[RUNNER];
    const Spot passer = _attack[QUARTERBACK].place, handOff { passer.x, passer.y + _play.direction() };
    snap(QUARTERBACK, { { &runner, handOff } });
    // The others fall behind a runner who has broken free, and a defence may be drawn far behind the line. Then the one
    // who stops him is on his way from the start.
    const Spot end { _play.end, handOff.y };
    const int closest = nearestSlot(false, end);
    auto& free = _defence[std::size_t(closest)];
    const bool isFar = distance(free.place, end) > COVERING * _play.running / 1000;
    const bool isCaught = _play.outcome != Play::Scored && (_play.running > BREAKAWAY || isFar);
    const int tackler = isCaught ? closest : -1;
    const auto withTackler = [&](Sure sure, double y, double time, double after) {
        if (isCaught)
            sure.push_back({ &free, onWay(free, { _play.end, y }, time, after) });
        return sure;
    };
    beat(Holding, _play.holding, passer,
        withTackler(
            { { &runner, handOff }, { &_attack[QUARTERBACK], passer } }, handOff.y, _play.holding, _play.running));
    carry(true, QUARTERBACK, _play.holding);
    comment("run", true, RUNNER);

    // The runner follows his drawn way until he is stopped, and from its end he runs straight on.
    const Spot& now = runner.place;
    const auto towards = [&](Spot turn, double x, double time) {
        const double part = std::min((x - now.x) / (turn.x - now.x), 1.0), most = COVERING * time / 1000;
        return Spot { x, rounded(now.y + std::clamp((turn.y - now.y) * part, -most, most)) };
    };
    double left = _play.running;
    for (const Spot turn : { wayOf(RUNNER, false), wayOf(RUNNER, true) }) {
        const double time = left * (turn.x - now.x) / (_play.end - now.x);
        if (!(time > 0))
            continue;
        if (left - time < LEAST_CHASE)
            return showEnd(true, RUNNER, towards(turn, _play.end, left), left, tackler);
        const Spot next = towards(turn, turn.x, time);
        beat(Running, time, next, withTackler({ { &runner, next } }, next.y, time, left - time));
        carry(true, RUNNER, time);
        left -= time;
    }
    showEnd(true, RUNNER, { _play.end, now.y }, left, tackler);
}

void Scene::showSack()
{
    snap(QUARTERBACK);
    auto& passer = _attack[QUARTERBACK];
    const Spot end { _play.end, passer.place.y };
    // The linemen take turns, except those whom a drawn defence has put further away.
    const auto away = [&](int slot) { return distance(_defence[std::size_t(slot)].place, passer.place); };
    const int next = _play.number % LINEMEN, closest = nearestSlot(false, passer.place);
    const int rusher = away(next) < away(closest) + LATE_RUSH ? next : closest;
    auto& free = _defence[std::size_t(rusher)];
    const auto towards = [&](const Actor& actor) { return onWay(actor, end, _play.holding, _play.running); };
    beat(Holding, _play.holding, passer.place, { { &passer, towards(passer) }, { &free, towards(free) } });
    carry(true, QUARTERBACK, _play.holding);
    comment("blitz", true, QUARTERBACK, rusher);
    showEnd(true, QUARTERBACK, end, _play.running, rusher);
}

std::pair<Scene::Spot, Scene::Spot> Scene::routeOf(int receiver, double time) const
{
    const Spot start = _attack[std::size_t(receiver)].place, bend = wayOf(receiver, false), end = wayOf(receiver, true);
    const double x = _play.caught;
    const auto isFurther = [&](Spot spot) { return (spot.x - x) * _play.direction() > 0; };
    const bool isEarly = isFurther(bend) && isFurther(end);
    const auto [from, towards] = isEarly ? std::pair(start, bend) : std::pair(bend, end);
    const double part = from.x == towards.x ? 1 : std::clamp((x - from.x) / (towards.x - from.x), 0.0, 1.0);
    Spot to { x, from.y + (towards.y - from.y) * part }, turn = isEarly ? to : bend;

    // Without the time for all of his way, he runs a narrower one.
    const double straight = std::abs(x - start.x), way = distance(start, turn) + distance(turn, to);
    if (const double most = ATTACKING * time / 1000; way > most) {
        const double width = std::max((most - straight) / (way - straight), 0.0);
        turn = { start.x + (turn.x - start.x) * width, start.y + (turn.y - start.y) * width };
        to.y = start.y + (to.y - start.y) * width;
    }
    return { turn, { rounded(to.x), rounded(to.y) } };
}

void Scene::showPass()
{
    const int receiver = _play.receiver >= 0 ? _play.receiver : Play::OPEN_RECEIVER;
    auto& target = _attack[std::size_t(receiver)];
    const Actor ready = target;
    const double held = _play.holding, flown = _play.flying, whole = Play::SNAP + held + flown;
    const auto [turn, to] = routeOf(receiver, whole);
    // A defender gets there, too, on the far side.
    const Spot beyond { to.x + 1.2 * _play.direction(), to.y };
    const int defender = nearestSlot(false, beyond);
    auto& cover = _defence[std::size_t(defender)];
    snap(QUARTERBACK);
    beat(Holding, held, _attack[QUARTERBACK].place,
        { { &target, onWay(target, to, held, flown) }, { &cover, onWay(cover, beyond, held, flown) } });
    carry(true, QUARTERBACK, held);
    beat(Flying, flown, to, { { &target, to }, { &cover, beyond } });
    // The others have moved as if the receiver ran straight, but he turns on his way.
    target = ready;
    const double first = distance(ready.place, turn), second = distance(turn, to);
    const double turning = first > 0 ? whole * first / (first + second) : 0;
    move(target, turn, turning, INFINITY);
    move(target, to, whole - turning, INFINITY);

    if (_play.outcome == Play::Incomplete) {
        // The ball flies over both players and stays on the ground. It only counts as the defender's, so that the pass
        // has failed.
        const Spot ground { to.x + 4 * _play.direction(), to.y };
        fly("pass", ground, flown);
        comment("passFailed", true, QUARTERBACK, receiver);
        carry(false, defender, 0);
        fly("drop", ground, 0);
        // Who makes the last movement gets the new downs, which a foul has brought.
        if (_play.hasNewDowns)
            _ball.at(_ball.size() - 1).set("dom", _play.dom);
        return;
    }
    fly("pass", _play.outcome == Play::Intercepted ? beyond : to, flown);
    if (_play.outcome == Play::Intercepted) {
        comment("interception", false, defender, QUARTERBACK);
        comment("turnover", false, defender);
        showEnd(false, defender, { _play.end, to.y }, _play.running);
    } else {
        comment("pass", true, QUARTERBACK, receiver);
        const bool isDeep = _play.outcome == Play::Scored && (to.x - _play.end) * _play.direction() > 0;
        showEnd(true, receiver, { isDeep ? to.x : _play.end, to.y }, _play.running);
    }
}

void Scene::showKick()
{
    const bool isShot = !isReturned();
    auto& kicker = _attack[KICKER];
    const Spot to { rounded(_play.caught), rounded(_defence[RETURNER].place.y + _play.direction() * _play.aim) };
    // The ball flies far beyond the kicking side. So one man runs all the time to where he will tackle the returner.
    const double most = COVERING * _play.running / 1000;
    const Spot tackle { _play.end, rounded(to.y + std::clamp(MIDDLE - to.y, -most, most)) };
    const int chaser = CHASERS[std::size_t(_play.number) % std::size(CHASERS)];
    const auto withChaser = [&](Sure sure, double time, double after) {
        auto& actor = _attack[std::size_t(chaser)];
        if (_play.running > 0)
            sure.push_back({ &actor, onWay(actor, tackle, time, after) });
        return sure;
    };
    if (_play.kind == Play::KickOff) {
        const double time = Play::SNAP + _play.holding;
        for (const bool attacks : { true, false })
            for (auto& actor : team(attacks))
                if (&actor != &kicker)
                    actor.waited += time;
        move(kicker, ahead(0, MIDDLE), time, INFINITY);
        _time += time;
        // The ball lies on its tee until he has run up to it.
        _ball.push(
            { { "type", "tee" }, { "dom", _play.dom }, { "x", _play.start }, { "y", MIDDLE }, { "time", time } });
        carry(true, KICKER, 0);
        comment("kickoff", true, KICKER);
    } else {
        snap(KICKER);
        beat(Holding, _play.holding, kicker.place,
            withChaser({ { &kicker, kicker.place } }, _play.holding, _play.flying + _play.running));
        carry(true, KICKER, _play.holding);
    }
    _scorer = KICKER;
    if (isShot) {
        const double goal = _play.dom ? 100 + GOAL : -GOAL;
        fly("kick", { goal, _play.outcome == Play::Scored ? MIDDLE : MIDDLE + 12 }, _play.flying);
        beat(Flying, _play.flying, kicker.place, { { &kicker, kicker.place } });
        return comment(_play.ending, true, KICKER);
    }
    if (_play.kind == Play::Punt)
        comment("punt", true, KICKER);
    const int catcher = nearestSlot(false, to);
    beat(
        Flying, _play.flying, to, withChaser({ { &_defence[std::size_t(catcher)], to } }, _play.flying, _play.running));
    fly("kick", to, _play.flying);
    if (_play.outcome == Play::Touchback)
        comment("touchback", false, catcher);
    else
        showEnd(false, catcher, tackle, _play.running, chaser);
}

int Scene::idOf(bool attacks, int slot) const
{
    const auto& lineup = attacks ? _attackers : _defenders;
    return toInt(lineup.at(attacks ? _attackType : _defenceType, slot)["playerId"].number());
}

// The first wording has no number. A first down names no player: its wording depends on the play alone, so that the
// first downs of one drive differ.
std::string Scene::wordingOf(std::string_view type, int playerId) const
{
    const auto* const found = std::ranges::find(WORDINGS, type, &Wording::type);
    const int way
        = found == std::end(WORDINGS) ? 0 : (_play.number + (type == "firstDown" ? 0 : playerId)) % found->count;
    return std::string(type) + (way ? "." + std::to_string(way + 1) : "");
}

void Scene::comment(std::string_view type, bool attacks, int slot, int other)
{
    Value comment { { "type", wordingOf(type, idOf(attacks, slot)) }, { "time", _time },
        { "playerId", idOf(attacks, slot) },
        // The first player of a blitz comment is the one who is rushed, but the comment belongs to the rushing side.
        { "dom", (type == "blitz" ? !attacks : attacks) == _play.dom } };
    // The second player belongs to the other side, except in comments about passes.
    const bool isDuel = type != "pass" && type != "passFailed";
    if (other >= 0)
        comment.set("playerId2", idOf(attacks != isDuel, other));
    _comments.push(std::move(comment));
}

void Scene::carry(bool attacks, int slot, double time)
{
    const Spot place = team(attacks)[std::size_t(slot)].place;
    _ball.push({ { "player", slot }, { "dom", attacks == _play.dom }, { "time", time },
        { "x", std::clamp(place.x, 0.0, 100.0) }, { "y", place.y } });
}

void Scene::fly(const char* type, Spot to, double time)
{
    _ball.push({ { "type", type }, { "dom", _ball[_ball.size() - 1]["dom"] }, { "x", to.x }, { "y", to.y },
        { "time", time } });
}

Value Scene::describe(bool attacks) const
{
    const auto& lineup = attacks ? _attackers : _defenders;
    Value players = Value::list();
    int slot = 0;
    for (const auto& actor : team(attacks)) {
        Value player = lineup.at(attacks ? _attackType : _defenceType, slot++);
        player.set("x", actor.start.x);
        player.set("y", actor.start.y);
        player.set("actions", actor.actions);
        players.push(std::move(player));
    }
    return { { "teamId", lineup.teamId() }, { "players", players } };
}

}
