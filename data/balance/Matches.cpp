/*
 * Plays long series of matches between two sides to measure what a plan, a setting or a way of
 * calling plays is worth. Two tables hold the cases: duel() plays a tactic against its opponent,
 * and gain() plays a setting twice, with and without it. Both rest on won(), which returns a
 * percentage of matches won. figures() instead lets two equal standard sides play and averages
 * what happens on the field. The seeds come from the number of the match, so the same code and
 * rules are always measured on the same series.
 */
#include "balance/Matches.h"

#include "balance/Plans.h"
#include "server/competition/Contest.h"
#include "server/office/Rivals.h"

#include <algorithm>
#include <cmath>
#include <span>

namespace balance {

namespace {

    // The strength given to a side in all its forces, not a number of players. Tactics and
    // settings change it by factors.
    constexpr double SQUAD = 20;

    Value standard(const Rules& rules) { return plan(rules); }
    Value passers(const Rules& rules) { return Rivals::plans(rules, Rivals::Passing); }
    Value runners(const Rules& rules) { return Rivals::plans(rules, Rivals::Running); }
    // This plan and the next have a single defence, "D2" or "D3", so that TACTICS can show what
    // each does against passers and runners.
    Value wide(const Rules& rules) { return plan(rules, {}, {}, Value::list({ known(rules, "D2") })); }
    Value close(const Rules& rules) { return plan(rules, {}, {}, Value::list({ known(rules, "D3") })); }

    // Returns how many more runs than passes the defence remembers of this down.
    int runsSeen(const std::vector<Play>& attacks, int down)
    {
        // Each run counts 1 and each other attack -1, so two runs and a pass give 1, and 0 means
        // balance. Kicks never get into the list, see won().
        int runs = 0;
        // Starts at the last REMEMBERED attacks. The min() keeps the unsigned difference from
        // wrapping around while there are fewer.
        for (std::size_t i = attacks.size() - std::min(attacks.size(), REMEMBERED); i < attacks.size(); ++i)
            if (attacks[i].down == down)
                runs += attacks[i].kind == Play::Run ? 1 : -1;
        return runs;
    }

    constexpr int LAST_DOWN = 4; // left to the plan, which kicks

    // Calls what the defence has seen least on this down.
    Value surprise(const Rules& rules, const Play& next, const std::vector<Play>& attacks)
    {
        // An undefined play leaves the choice to the side's plan.
        if (next.down == LAST_DOWN)
            return {};
        const int runs = runsSeen(attacks, next.down);
        // After more runs than passes it calls "A2", after more passes the run "A3", and "A1" when
        // both were seen equally often.
        return known(rules, runs > 0 ? "A2" : runs < 0 ? "A3" : "A1");
    }

    // Does the same with drawn passes, each to another place than the last ones.
    Value surpriseDrawn(const Rules& rules, const Play& next, const std::vector<Play>& attacks)
    {
        // The passes come first in the list of drawnAttacks(), so this number has to match the
        // passes drawn there.
        constexpr std::size_t PASSES = 5;
        if (next.down == LAST_DOWN)
            return {};
        // Unlike surprise(), a balance leads to a pass here, not to a third kind of play.
        if (runsSeen(attacks, next.down) < 0)
            return known(rules, "A3");
        // The distance can be negative, depending on the direction of play. On third down the pass
        // goes as far as is needed, otherwise 8 yards. The number of attacks so far selects the
        // pass: after 7 attacks it is 7 % 5 = 2, the third one.
        const double need = std::abs(next.objective - next.start);
        return drawnAttacks(rules, next.down == 3 ? need : 8)[attacks.size() % PASSES];
    }

    // Yards added to the usual passes, which go 8 to 15 yards. With FAR they go 28 to 35.
    constexpr double FAR = 20, NEAR = 0;

    // Returns five passes, each to another receiver, that go `further` yards beyond the usual ones.
    Value passes(const Rules& rules, double further)
    {
        return Value::list({ pass(rules, 1, 6, 10 + further), pass(rules, 2, 8, 12 + further),
            pass(rules, 3, 9, 15 + further), pass(rules, 4, 10, 13 + further), pass(rules, 5, 7, 8 + further) });
    }

    // All five go to receiver 9 and differ by a hundredth of a yard, from 12.01 to 12.05, so the
    // defence faces practically one play.
    Value copies(const Rules& rules)
    {
        Value list = Value::list();
        for (int id = 1; id <= 5; ++id)
            list.push(pass(rules, id, 9, 12 + id / 100.0));
        return list;
    }

    // `won` is the expected percentage of matches won. duel() fills in the rest: without `others`
    // the opponent has the standard plan, and without `choose` the plan calls all plays. `better`
    // multiplies the strength of the side that is tested, not that of its opponent.
    constexpr Tactic TACTICS[] {
        { .name = "the standard plan", .won = { 45, 55 }, .plans = standard },
        { .name = "always two points",
            .won = { 45, 55 },
            .plans = [](const Rules& rules) { return plan(rules, { { "transformation", 0 } }); } },
        { .name = "never kicks in play",
            .won = { 40, 55 },
            .plans
            = [](const Rules& rules) { return plan(rules, { { "kickOnFourth", 0 }, { "fieldGoalDistance", 0 } }); } },
        { .name = "risks every pass",
            .won = { 40, 55 },
            .plans = [](const Rules& rules) { return plan(rules, { { "passRisk", 1 } }); } },
        { .name = "runs flat out",
            .won = { 45, 55 },
            .plans = [](const Rules& rules) { return plan(rules, { { "attackSpeedRisk", 1 } }); } },
        { .name = "field goals only from near",
            .won = { 45, 55 },
            .plans = [](const Rules& rules) { return plan(rules, { { "fieldGoalDistance", 10 } }); } },
        { .name = "short kick-offs",
            .won = { 45, 55 },
            .plans = [](const Rules& rules) { return plan(rules, { { "kickoffDistance", 0 } }); } },
        { .name = "one drawn pass, five copies of it",
            .won = { 25, 45 },
            .plans = [](const Rules& rules) { return plan(rules, {}, copies(rules)); } },
        { .name = "five different ones",
            .won = { 30, 50 },
            .plans = [](const Rules& rules) { return plan(rules, {}, passes(rules, NEAR)); } },
        { .name = "passes and runs, by yards to go",
            .won = { 40, 55 },
            .plans =
                [](const Rules& rules) {
                    // Two plans in one list, for 10 and for 2 yards to go, with passes of 9 and 5
                    // yards. plan() returns a list, so [0] takes the second plan out of its own
                    // before it is added.
                    Value plans = plan(rules, { { "objectiveDistance", 10 } }, drawnAttacks(rules, 9));
                    plans.push(plan(rules, { { "objectiveDistance", 2 } }, drawnAttacks(rules, 5))[0]);
                    return plans;
                } },
        { .name = "five long ones",
            .won = { 30, 55 },
            .plans = [](const Rules& rules) { return plan(rules, {}, passes(rules, FAR)); } },
        { .name = "calls what was seen least", .won = { 52, 65 }, .plans = standard, .choose = surprise },
        { .name = "the same, with drawn passes", .won = { 52, 65 }, .plans = standard, .choose = surpriseDrawn },
        { .name = "passers, all defences", .won = { 40, 60 }, .plans = standard, .others = passers },
        { .name = "passers, a wide one", .won = { 53, 70 }, .plans = wide, .others = passers },
        { .name = "passers, a close one", .won = { 30, 50 }, .plans = close, .others = passers },
        { .name = "runners, all defences", .won = { 40, 60 }, .plans = standard, .others = runners },
        { .name = "runners, a wide one", .won = { 30, 53 }, .plans = wide, .others = runners },
        { .name = "runners, a close one", .won = { 53, 70 }, .plans = close, .others = runners },
        { .name = "a tenth better", .won = { 54, 65 }, .plans = standard, .better = 1.1 },
        { .name = "a quarter better", .won = { 65, 80 }, .plans = standard, .better = 1.25 },
        { .name = "half as good again", .won = { 78, 92 }, .plans = standard, .better = 1.5 },
    };

    // Changes nothing but the shooting, so that a difference comes from the kicks. The weak kicker
    // has 10, the good one 28, against 20 for the other side.
    Force kicker(double better)
    {
        auto force = Force::even(SQUAD);
        force.shooting *= better;
        return force;
    }
    Force weakKicker() { return kicker(0.5); }
    Force goodKicker() { return kicker(1.4); }
    // 16 and 25 against the usual 20.
    Force weaker() { return Force::even(0.8 * SQUAD); }
    Force stronger() { return Force::even(1.25 * SQUAD); }

    // Each row names a setting and the kind of side it should suit, then the force of that side,
    // the key in the plan and its value.
    constexpr Setting SETTINGS[] {
        { "field goals only from near", "a weak kicker", weakKicker, "fieldGoalDistance", 10 },
        { "field goals from far", "a good kicker", goodKicker, "fieldGoalDistance", 50 },
        { "always two points", "a weak kicker", weakKicker, "transformation", 0 },
        { "a slow game", "a weaker squad", weaker, "rythme", 0 },
        { "a fast game", "a stronger squad", stronger, "rythme", 1 },
    };

}

// Returns five passes over the given distance and then three runs. The order matters, as
// surpriseDrawn() picks from the first five by index.
Value drawnAttacks(const Rules& rules, double yards)
{
    constexpr int RUNS = 3;
    Value list = Value::list();
    // Pairs of a receiver and the place across the field where his way ends, from 0 at one side to
    // 53 at the other. This spreads the passes over the whole width.
    for (const auto& [receiver, across] : { std::pair(8, 0), { 9, 11 }, { 7, 26 }, { 6, 40 }, { 10, 53 } }) {
        Value play = pass(rules, int(list.size()) + 1, receiver, yards);
        play.at("me").at(receiver).set("yf", across);
        list.push(play);
    }
    // The same run three times, which makes it three of the eight plays in the list.
    for (int runs = 0; runs < RUNS; ++runs)
        list.push(known(rules, "A3"));
    return list;
}

std::span<const Tactic> tactics() { return TACTICS; }

std::span<const Setting> settings() { return SETTINGS; }

// Both sides are at home in every other match.
static double won(
    const Rules& rules, const Force& side, const Force& other, int matches, decltype(Tactic::choose) choose = nullptr)
{
    // Draws count as not won, so two equal sides come out a little below 50%. There must be at
    // least one match.
    int won = 0;
    for (int match = 0; match < matches; ++match) {
        const bool dom = match % 2;
        // The seed depends on the match alone: 5, 18, 31 and so on. Both series in gain()
        // therefore use the same seeds, which makes their difference less a matter of luck.
        Game game(rules, match * 13 + 5, dom ? side : other, dom ? other : side);
        Play last;
        std::vector<Play> attacks;
        while (!game.isOver()) {
            const auto& next = game.next();
            // The side chooses only when it has the ball on a numbered down. Kick-offs and tries
            // for extra points have down 0 and are left to the plan.
            const bool chooses = choose && next.down && next.dom == dom;
            last = game.play(chooses ? choose(rules, next, attacks) : Value());
            // Remembers what was really played, without kicks, since runsSeen() would take them
            // for passes.
            if (chooses && !last.isKick())
                attacks.push_back(last);
        }
        // The last play holds the final score.
        won += dom ? last.scoreDom > last.scoreExt : last.scoreExt > last.scoreDom;
    }
    return 100.0 * won / matches;
}

// With `better` = 1.1, a side of 22 meets one of 20.
double duel(const Rules& rules, const Tactic& tactic, int matches)
{
    return won(rules, Force::even(SQUAD * tactic.better, tactic.plans(rules)),
        Force::even(SQUAD, (tactic.others ? tactic.others : standard)(rules)), matches, tactic.choose);
}

// Returns the difference in percentage points. If the side wins 44% with the setting and 41%
// without it, the gain is 3. A negative result means that the setting does harm. Both series use
// the same force and the same opponent.
double gain(const Rules& rules, const Setting& setting, int matches)
{
    const auto other = Force::even(SQUAD, standard(rules));
    auto usual = setting.force(), set = usual;
    usual.plans = standard(rules);
    set.plans = plan(rules, { { setting.key, setting.value } });
    return won(rules, set, other, matches) - won(rules, usual, other, matches);
}

// Adds up counts over all matches and turns them into averages at the end. Entries of `sum` start
// at 0 when they are first used. Enough matches are needed for every kind of play to occur, since
// many figures divide by such a count.
Value figures(const Rules& rules, int matches)
{
    std::map<std::string, double> sum;
    for (int match = 0; match < matches; ++match) {
        const auto side = Force::even(SQUAD, standard(rules));
        Game game(rules, match * 7 + 3, side, side);
        Play play;
        while (!game.isOver()) {
            play = game.play();
            const auto& next = game.next();
            // The pause depends on the play that follows, so next() is asked after play().
            // Durations are in milliseconds.
            sum["minutes"] += (play.duration() + Contest::pause(play, next, next.down && next.dom)) / 60000;
            // Positions are measured along the field, so the direction makes a gain positive for
            // both sides. From 60 to 52 with direction -1 is a gain of 8.
            const double gain = (play.end - play.start) * play.direction();
            // The objective is made if the ball ends at or beyond it and wasn't lost.
            const bool isMade = (play.end - play.objective) * play.direction() >= 0 && !play.turnover();
            const bool isAttack = play.kind == Play::Run || play.kind == Play::Pass;
            sum["plays"] += play.down > 0;
            sum["thirds"] += isAttack && play.down == 3;
            sum["thirdsMade"] += isAttack && play.down == 3 && isMade;
            // A run or pass with down 0 is a try for two points. It is counted here and kept out
            // of the figures for runs and passes below.
            sum["twos"] += isAttack && !play.down;
            sum["twosMade"] += isAttack && !play.down && play.outcome == Play::Scored;
            sum["punts"] += play.kind == Play::Punt;
            sum["shots"] += play.kind == Play::FieldGoal;
            sum["shotsMade"] += play.kind == Play::FieldGoal && play.outcome == Play::Scored;
            sum["extras"] += play.kind == Play::ExtraPoint;
            sum["extrasMade"] += play.kind == Play::ExtraPoint && play.outcome == Play::Scored;
            if (play.kind == Play::Run && play.down) {
                ++sum["runs"];
                sum["runYards"] += gain;
                sum["fumbles"] += play.outcome == Play::Fumbled;
            }
            if (play.kind != Play::Pass || !play.down)
                continue;
            // A pass play that ends in a safety counts as a sack, whatever its outcome says.
            const bool isSacked = play.outcome == Play::Sacked || play.ending == "safety";
            sum["dropbacks"] += 1;
            sum["sacks"] += isSacked;
            // Sacks and passes add up to the dropbacks. "sacked" is a share of all dropbacks,
            // while completions and interceptions are shares of the passes that were really
            // thrown.
            sum["passes"] += !isSacked;
            sum["stolen"] += play.outcome == Play::Intercepted;
            const bool isCaught = !isSacked && !play.turnover() && play.outcome != Play::Incomplete;
            sum["caught"] += isCaught;
            // Yards count for caught passes but are later divided by all passes, so an incomplete
            // one lowers the average.
            sum["passYards"] += isCaught ? gain : 0;
        }
        sum["points"] += play.scoreDom + play.scoreExt;
        sum["draws"] += play.scoreDom == play.scoreExt;
    }
    // Points, plays, punts and field goals are given for one side in one match: 4400 points in 100
    // matches make 22. Draws and minutes belong to the match as a whole and are divided by
    // `matches`.
    const double sides = 2.0 * matches;
    const auto percent = [&](const char* part, const char* whole) { return 100 * sum[part] / sum[whole]; };
    return { { "points", sum["points"] / sides }, { "plays", sum["plays"] / sides },
        { "yards a carry", sum["runYards"] / sum["runs"] }, { "yards a pass", sum["passYards"] / sum["passes"] },
        { "passes completed, %", percent("caught", "passes") }, { "intercepted, %", percent("stolen", "passes") },
        { "sacked, %", percent("sacks", "dropbacks") }, { "runs fumbled, %", percent("fumbles", "runs") },
        { "third downs made, %", percent("thirdsMade", "thirds") }, { "field goals", sum["shots"] / sides },
        { "field goals made, %", percent("shotsMade", "shots") },
        { "extra points made, %", percent("extrasMade", "extras") },
        { "two points made, %", percent("twosMade", "twos") }, { "punts", sum["punts"] / sides },
        { "draws, %", 100 * sum["draws"] / matches }, { "minutes to watch", sum["minutes"] / matches } };
}

}
