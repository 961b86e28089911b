/*
 * Searches for plans that win more matches, by making random changes and counting wins in
 * simulated matches. A search begins with one of the first plans, alters it by drawing plays and
 * settings, and keeps a change only if it wins clearly more often, first in matches shared with
 * the plan so far and then in new ones. All counts come from the same function, whose luck depends
 * on the seed it gets, so that two plans can be compared in equal matches. The result can be put
 * into words for a report.
 */
#include "balance/Search.h"

#include "balance/Plans.h"
#include "runtime/Numbers.h"
#include "server/club/Dice.h"
#include "server/office/Rivals.h"

#include <algorithm>
#include <cctype>
#include <cmath>
#include <sstream>

namespace balance {

namespace {

    constexpr double SQUAD = 20;
    // These limits only stop additions. The strongest known plans begin with 16 plans and up to 12
    // plays in one of them: they keep their plans, and get no further one.
    constexpr std::size_t MOST_PLANS = 8, MOST_PLAYS = 8;
    // Indices of places in the list "me" of a play.
    constexpr int RECEIVERS[] { 6, 7, 8, 9, 10 };
    // The search goes on with new matches after so many steps, or a plan would only suit the luck of the same ones.
    constexpr int SAME_MATCHES = 20;
    constexpr int PARTS = 8;

    // Returns an attack in which every receiver runs that far, and the passer chooses. At 0 yards nobody leaves his
    // place.
    Value allRun(const Rules& rules, std::string_view type, double yards)
    {
        Value play = known(rules, type);
        for (Value& ways = play.at("me"); const int receiver : RECEIVERS)
            if (yards > 0) {
                ways.at(receiver).set("xf", LINE + yards);
            } else {
                // Without these two a receiver has nowhere to run. The description of a play calls
                // it staying if no receiver has an "xf".
                ways.at(receiver).remove("xf");
                ways.at(receiver).remove("yf");
            }
        return play;
    }

    // Returns a pass that comes down at that place across the field, where nobody else gets one.
    Value passTo(const Rules& rules, std::string_view type, int receiver, double yards, double across)
    {
        Value play = pass(rules, 0, receiver, yards, type);
        // Only the end of the run moves. The ball still names the receiver by his starting place,
        // as pass() has set it.
        play.at("me").at(receiver).set("yf", across);
        return play;
    }

    Value drawAttack(const Rules& rules, Dice& dice)
    {
        const std::string type = "A" + std::to_string(1 + dice.number(3));
        // Two of three draws go no further than half of the farthest distance. Whole yards can
        // come out as 0, and then allRun() returns a play in which everybody stays.
        const double yards = std::floor(dice.between(0, dice.number(3) ? FARTHEST / 2 : FARTHEST));
        // Of eight equal chances, two give a standard play, one a run by all, one a play without
        // runs, one a straight pass, and the other three a pass to some place across the field.
        switch (dice.number(8)) {
        case 0:
        case 1:
            return known(rules, type);
        case 2:
            return allRun(rules, type, yards);
        case 3:
            return allRun(rules, type, 0);
        case 4:
            return pass(rules, 0, dice.pick(RECEIVERS), yards, type);
        default:
            return passTo(rules, type, dice.pick(RECEIVERS), yards, dice.between(0, 2 * MIDDLE));
        }
    }

    // Makes the receivers run a little further, or less far.
    void bend(Value& play, Dice& dice)
    {
        // One distance is drawn for all receivers, so those who ran equally far still do. Who
        // doesn't run beyond the line is left alone, and the others stay at least a yard beyond
        // it, so that a later change can bend them again.
        const double yards = dice.between(-4, 4);
        for (Value& ways = play.at("me"); const int receiver : RECEIVERS)
            if (const double to = ways[receiver]["xf"].number(); to > LINE)
                ways.at(receiver).set("xf", std::clamp(to + yards, LINE + 1, LINE + FARTHEST));
    }

    // Returns the play drawn closer together or further apart.
    Value spread(Value play, double apart)
    {
        Value& ways = play.at("me");
        for (std::size_t slot = 0; slot < ways.size(); ++slot) {
            Value& way = ways.at(slot);
            // Distances are measured from the middle of the line: with 1.2, a player 10 yards
            // behind it goes to 12 yards. Only defences are spread, for in an attack the ball
            // names a starting place, which would have to move along.
            way.set("x0", LINE + apart * (way["x0"].number() - LINE));
            way.set("y0", std::clamp(MIDDLE + apart * (way["y0"].number() - MIDDLE), 0.0, 2 * MIDDLE));
        }
        return play;
    }

    Value drawDefence(const Rules& rules, Dice& dice)
    {
        // About half of the defences keep their standard places, since 1 changes nothing.
        return spread(
            known(rules, "D" + std::to_string(1 + dice.number(3))), dice.number(2) ? dice.between(0.3, 1.7) : 1);
    }

    // Adds a play, replaces one, or removes one.
    template <class F> void redraw(Value& plays, Dice& dice, F draw)
    {
        // 0 adds a play, 1 removes one, and 2 and 3 replace one. If the list is full, 0 removes
        // one as well.
        const int way = dice.number(4);
        if (way == 0 && plays.size() < MOST_PLAYS)
            return plays.push(draw());
        const auto chosen = std::size_t(dice.number(plays.size()));
        // The last play is replaced rather than removed. Other code draws an index from the size
        // of the list, so it must never be empty.
        if (way > 1 || plays.size() == 1) {
            plays.at(chosen) = draw();
            return;
        }
        // The last play takes the place of the removed one, so the order of the plays may change.
        std::swap(plays.at(chosen), plays.at(plays.size() - 1));
        plays.resize(plays.size() - 1);
    }

    void set(const Rules& rules, Value& data, Dice& dice)
    {
        // The first setting tells for which matches a plan is. Many plans are for some yards to go.
        const std::string name
            = dice.number(4) ? data.entries()[std::size_t(1 + dice.number(data.size() - 1))].key : "objectiveDistance";
        const Value& range = rules["strategyDataRanges"][name];
        if (const Value& values = range["values"]; values.size())
            return data.set(name, values[dice.number(values.size())]);
        // A setting without a list of values takes one of eleven evenly spaced ones, both ends
        // included: between 0 and 20, a 3 gives 6.
        const double least = range["min"].number(0), most = range["max"].number(1);
        data.set(name, least + (most - least) * dice.number(11) / 10);
    }

    void change(const Rules& rules, Value& plans, Dice& dice)
    {
        Value& plan = plans.at(dice.number(plans.size()));
        // Of ten equal chances, one adds a plan, three redraw an attack, two bend one, one redraws
        // a defence, and three change a setting.
        switch (dice.number(10)) {
        case 0:
            if (plans.size() < MOST_PLANS) {
                // The new plan begins as its neighbour with one setting drawn anew. With too many
                // plans already, this chance goes to the attacks instead.
                Value other = plan;
                set(rules, other.at("data"), dice);
                return plans.push(other);
            }
            [[fallthrough]];
        case 1:
        case 2:
        case 3:
            return redraw(plan.at("attacks"), dice, [&] { return drawAttack(rules, dice); });
        case 4:
        case 5:
            return bend(plan.at("attacks").at(dice.number(plan["attacks"].size())), dice);
        case 6:
            return redraw(plan.at("defences"), dice, [&] { return drawDefence(rules, dice); });
        default:
            return set(rules, plan.at("data"), dice);
        }
    }

    // Both sides are at home in every other match.
    int countWon(const Rules& rules, const Value& plans, const Value& others, int seed, int matches)
    {
        const auto side = Force::even(SQUAD, plans);
        // This lasts for all matches of the call, so that rivals who adapt know what the side did
        // in the earlier ones. Each new call begins without such knowledge.
        Tendencies seen;
        int won = 0;
        for (int match = seed; match < seed + matches; ++match) {
            const bool dom = match % 2;
            // The style changes after every two matches, so that each is met both at home and
            // away: matches 0 and 1 have the first style, 2 and 3 the second, 4 and 5 the third,
            // and 6 the first again.
            const auto style = Rivals::Style((match - seed) / 2 % 3);
            const auto other = Force::even(SQUAD, others.isUndefined() ? Rivals::answer(rules, style, seen) : others);
            Game game(rules, match * 13 + 5, dom ? side : other, dom ? other : side);
            Play last;
            while (!game.isOver()) {
                last = game.play();
                seen.add(last, last.dom == dom);
            }
            won += dom ? last.scoreDom > last.scoreExt : last.scoreExt > last.scoreDom;
        }
        return won;
    }

}

double won(const Rules& rules, const Value& plans, const Value& others, int seed, int matches)
{
    return 100.0 * countWon(rules, plans, others, seed, matches) / matches;
}

// Returns one plan for many yards to go, and one for few.
static Value byDistance(
    const Rules& rules, const Value& farAttacks, const Value& nearAttacks, double farSpread = 1, double nearSpread = 1)
{
    // A spread of 1 leaves the defences out, which gives the plan all standard ones. Any other
    // spread gives it D1 alone, drawn that far apart.
    const auto defences = [&](double apart) { return Value::list({ spread(known(rules, "D1"), apart) }); };
    Value plans
        = plan(rules, { { "objectiveDistance", 10 } }, farAttacks, farSpread == 1 ? Value() : defences(farSpread));
    // plan() returns a list with one plan, so its first item is what joins the others.
    plans.push(
        plan(rules, { { "objectiveDistance", 2 } }, nearAttacks, nearSpread == 1 ? Value() : defences(nearSpread))[0]);
    return plans;
}

// Returns a plan for each down but the last: both, runs first, then passes.
static Value byDown(const Rules& rules, const Value& passes)
{
    const Value run = known(rules, "A3"), pass = known(rules, "A2");
    Value plans = plan(rules, { { "phase", 1 } });
    plans.push(plan(rules, { { "phase", 2 } }, Value::list({ run, run, pass }))[0]);
    plans.push(plan(rules, { { "phase", 3 } }, passes)[0]);
    return plans;
}

// The strongest plans that are known against clubs that adapt. Searches that are faster than this one, by simplified
// rules, found them. A number stands for an attack in which all receivers run that many yards, and 5@26 for a pass of 5
// yards that comes down at 26 yards across the field.
constexpr struct {
    double down, toGo, pace, passSpeed, speedRisk;
    const char *attacks, *defences;
} STRONGEST[] {
    { 1, 2, 1, 0.5, 0.5, "A3 3 3", "D3" },
    { 1, 5, 1, 1, 0.5, "6 6 10 2@26 5@49 4 A3 A3", "D1 D2 D3" },
    { 1, 10, 1, 1, 0, "A3 A3 A3 A3 A3 A2 A1 10 5@38 A2 12@26 7@33", "D1 D2 D3" },
    { 2, 2, 0, 1, 0, "A3 A3 7 3", "D1 D2 D3" },
    { 2, 5, 0, 0.75, 0, "A3 A3 10 10 A1 11", "D2 D3" },
    { 2, 10, 0, 0.75, 0, "A2 A3 A3 A2 A3 8@26", "D2 D2 D3" },
    { 2, 15, 0, 0.25, 0, "12@15 14@39", "D2 D3" },
    { 2, 20, 0, 0.75, 1, "A3 A3 A3", "D1 D2 D3" },
    { 3, 2, 0, 0, 1, "A1 A3 3 A3 6 10 A3", "D2 D2 D3" },
    { 3, 5, 0, 0.25, 1, "A3 A1 A2 A3 8 A3 7", "D1 D2 D3" },
    { 3, 10, 0, 0, 1, "A3 A3 A3 A2 A2 A2", "D2" },
    { 3, 15, 1, 0, 0, "A2 A2 A2", "D2" },
    { 3, 20, 1, 0.5, 0, "A3", "D2" },
    { 4, 2, 0, 0.25, 1, "A3 A3", "D3" },
    { 4, 5, 1, 0.5, 0, "A3 A3 9@23 2@43 11@41", "D2 D3 D3" },
    { 4, 10, 0, 0, 0, "A1", "D1 D2 D3" },
};

static Value strongest(const Rules& rules)
{
    // Turns the short notation into plays. Of "5@26", the first number ends at the sign, which
    // gives 5 yards, and the rest gives 26 across. A word that begins with a digit is a run by
    // all, and any other is the type of a standard play.
    const auto read = [&](const char* plays) {
        Value read = Value::list();
        std::istringstream words(plays);
        for (std::string word; words >> word;)
            if (const auto at = word.find('@'); at != word.npos)
                read.push(passTo(rules, "A2", RECEIVERS[0], std::stod(word), std::stod(word.substr(at + 1))));
            else
                read.push(std::isdigit(word[0]) ? allRun(rules, "A2", std::stod(word)) : known(rules, word));
        return read;
    };
    Value plans = Value::list();
    for (const auto& each : STRONGEST)
        plans.push(plan(rules,
            { { "phase", each.down }, { "objectiveDistance", each.toGo }, { "rythme", each.pace },
                { "passSpeed", each.passSpeed }, { "attackSpeedRisk", each.speedRisk }, { "fieldGoalDistance", 45 } },
            read(each.attacks), read(each.defences))[0]);
    return plans;
}

std::vector<Value> firstPlans(const Rules& rules)
{
    // The passes cover the whole width, so that no defence sees the same twice.
    Value passes = Value::list();
    // The six passes come down at 0, 1/5, 2/5 and so on up to the whole width. There are only five
    // receivers, so the sixth pass goes to the first of them again.
    for (int i = 0; i < 6; ++i)
        passes.push(passTo(rules, "A2", RECEIVERS[i % 5], 9, 2 * MIDDLE * i / 5));
    const Value stay = Value::list({ allRun(rules, "A1", 0), allRun(rules, "A2", 0), allRun(rules, "A3", 0) });
    const Value run = Value::list({ known(rules, "A3") });
    return { plan(rules), byDistance(rules, passes, stay), byDistance(rules, passes, run, 1.2, 0.8),
        byDistance(rules, Value::list({ known(rules, "A2") }), stay, 1.2, 0.8),
        byDown(rules, Value::list({ known(rules, "A2"), known(rules, "A2"), known(rules, "A3") })),
        byDown(rules, passes), strongest(rules) };
}

// Climbs from plan to plan, and never goes back to one that was left. The same seed draws the same
// changes and matches again.
Value searchPlans(const Rules& rules, const Value& others, Value best, int seed, int steps, int matches)
{
    Dice dice(seed);
    const int part = matches / PARTS;
    // `known` has the wins of the best plans in each part of the current matches, so that they
    // needn't be played again in each step. It must always belong to both `best` and `first`.
    int first = 0, known[PARTS] {};
    for (int step = 0; step < steps; ++step) {
        if (step % SAME_MATCHES == 0) {
            // Match numbers are multiplied by 13 for their seed. Below 100 million that stays near
            // 1.3 billion, which fits an int, while 200 million would overflow it.
            first = dice.number(100'000'000);
            for (int i = 0; i < PARTS; ++i)
                known[i] = countWon(rules, best, others, first + i * part, part);
        }
        Value tried = best;
        for (int changes = 1 + dice.number(3); changes > 0; --changes)
            change(rules, tried, dice);
        int found[PARTS] {}, ahead = 0;
        // A plan that is clearly worse is given up early.
        for (int i = 0; i < PARTS && ahead >= -0.5 * std::sqrt(i * part); ++i) {
            // With parts of 50 matches, a plan that is 8 wins behind after four parts is below
            // -0.5 * sqrt(200), about -7.1, and plays no more.
            found[i] = countWon(rules, tried, others, first + i * part, part);
            ahead += found[i] - known[i];
        }
        // Of 400 matches, the tried plans must win at least 6 more. Plans that were given up early
        // are behind, so they end here, too, and their unplayed parts never get into `known`.
        if (ahead < 0.3 * std::sqrt(matches))
            continue;
        // Whoever was ahead by luck won't be so in other matches.
        const int again = dice.number(100'000'000), more = 4 * matches;
        // Both play the same new matches, four times as many. With 1600 of them, at least 60 more
        // wins are needed.
        if (countWon(rules, tried, others, again, more) - countWon(rules, best, others, again, more)
            < 1.5 * std::sqrt(more))
            continue;
        best = tried;
        // These wins are from the matches that the next steps still use, and all parts have been
        // played.
        std::ranges::copy(found, known);
    }
    return best;
}

static std::string rounded(double figure) { return Value(nearest(figure * 10) / 10).toText(); }

static std::string describe(const Value& play)
{
    std::string text(play["type"].text());
    const Value& ways = play["me"];
    if (!text.starts_with('A')) {
        // The mean distance of the players from the middle of the line, which is what spread()
        // multiplies, apart from its limits at the sides.
        double sum = 0;
        for (const Value& way : ways.items())
            sum += std::hypot(way["x0"].number() - LINE, way["y0"].number() - MIDDLE) / double(ways.size());
        return text + " (" + rounded(sum) + " yd apart)";
    }
    // An attack with a ball for a receiver is told by him and his distance. Without one, it is
    // either staying, or a run by all if the first two receivers go equally far, or just its type.
    const Value& ball = ways[5]["ball"];
    for (const int receiver : RECEIVERS)
        if (ball["xf"] == ways[receiver]["x0"] && ball["yf"] == ways[receiver]["y0"])
            text += " to " + std::to_string(receiver) + " after " + rounded(ways[receiver]["xf"].number() - LINE)
                + " yd";
    const bool stay = std::ranges::none_of(RECEIVERS, [&](int each) { return ways[each].has("xf"); });
    if (!ball.isRecord() && stay)
        text += " staying";
    else if (!ball.isRecord() && ways[6]["xf"] == ways[7]["xf"])
        text += " all " + rounded(ways[6]["xf"].number() - LINE) + " yd";
    return text;
}

std::string describe(const Rules& rules, const Value& plans)
{
    std::string text;
    for (const Value& plan : plans.items()) {
        text += text.empty() ? "" : "; ";
        for (const auto& [name, value] : plan["data"].entries())
            if (value != rules["defaultStrategy"]["data"][name])
                text += name + " " + rounded(value.number()) + ", ";
        for (const auto* side : { "attacks", "defences" })
            for (const Value& play : plan[side].items())
                text += describe(play) + ", ";
        // Cuts the last comma and space. This needs at least one setting or play in each plan, and
        // redraw() never empties a list.
        text.resize(text.size() - 2);
    }
    return text;
}

}
