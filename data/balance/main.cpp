/*
 * Plays matches and whole seasons by the tables of the game, and prints what comes out beside the
 * goals for it. The first argument chooses the parts of the report. Each part starts its work in
 * processes of their own, which run at the same time, and then collects their results in the order
 * in which they were started. The report counts the figures that miss their goals, and the program
 * returns 1 if there are any. The search also hands its best plan against adapting clubs on to the
 * managers who play whole seasons with it.
 */
#include "balance/Manager.h"
#include "balance/Matches.h"
#include "balance/Plans.h"
#include "balance/Search.h"
#include "runtime/Amf.h"
#include "runtime/File.h"
#include "runtime/Json.h"

#include <algorithm>
#include <cstdio>
#include <future>
#include <span>

#include <sys/wait.h>
#include <unistd.h>

using namespace balance;

// The order matters: two habits are found by their index below, a short report takes the second of
// these and the one after it, and the first evening is told of the last habit. `places` is the
// goal for the average place, and `last` the one for the percentage of seasons that end among the
// last three.
constexpr Habit HABITS[] {
    { .name = "only builds", .places = { 8, 11 }, .last = { 0, 30 }, .visits = 1, .clubs = 16 },
    { .name = "one visit a day", .places = { 6, 9 }, .visits = 1, .trains = true },
    { .name = "trains", .places = { 4, 8 }, .trains = true, .challenges = 1, .clubs = 8 },
    { .name = "trains, draws plays", .places = { 3, 7 }, .trains = true, .challenges = 1, .draws = true, .clubs = 8 },
    { .name = "trains, buys gear", .places = { 3, 7 }, .trains = true, .challenges = 1, .equips = true },
    { .name = "many matches, little rest",
        .places = { 4, 9 },
        .last = { 0, 20 },
        .visits = 7,
        .trains = true,
        .rests = false,
        .challenges = 5 },
    { .name = "buys players", .places = { 4, 8 }, .visits = 2, .buys = true },
    { .name = "trains, buys players and gear",
        .places = { 2, 6 },
        .trains = true,
        .challenges = 1,
        .buys = true,
        .equips = true },
    { .name = "the same, and pays",
        .places = { 2, 6 },
        .trains = true,
        .challenges = 1,
        .buys = true,
        .equips = true,
        .gems = 50 },
    { .name = "trains, buys both, watches videos",
        .places = { 2, 6 },
        .trains = true,
        .challenges = 1,
        .buys = true,
        .equips = true,
        .watches = true },
    { .name = "saves, then buys all at once",
        .places = { 2, 7 },
        .trains = true,
        .challenges = 1,
        .buys = true,
        .equips = true,
        .saves = 7,
        .clubs = 8 },
    { .name = "buys and sells players", .places = { 4, 9 }, .visits = 1, .trains = true, .trade = Habit::Sells },
    { .name = "asks for the most", .places = { 4, 9 }, .visits = 1, .trains = true, .trade = Habit::Asks },
    { .name = "sells who comes for gems",
        .places = { 4, 9 },
        .visits = 1,
        .trains = true,
        .gems = 50,
        .trade = Habit::Asks },
};
// The two habits whose growth is reported: the first never buys a player, the second does.
constexpr std::size_t FRUGAL = 4, BUYER = 7;

// Managers in the best league who only care for their plan.
constexpr Habit PLANNERS[] {
    { .name = "keeps the standard plan", .visits = 1, .clubs = 12, .plan = Habit::Standard },
    { .name = "repeats the best plan", .visits = 1, .clubs = 12, .plan = Habit::Best },
    { .name = "fits the best plan to each rival", .visits = 1, .clubs = 12, .plan = Habit::Fitting },
    { .name = "only fits the defence to each rival", .visits = 1, .clubs = 12, .plan = Habit::FittingDefence },
};
// The seasons on the way to the best league, and those that count.
constexpr std::size_t ON_THE_WAY = 2, PLANNED = 40;
// How many times as often as the standard plan the repeated best plan comes first, and how many times as often as the
// better one of these two a plan that fits each rival, even if only its defence does.
constexpr Goal REPEATED { 0, 1.5 }, FITTED { 1, 10 };

// Fourteen seasons of 13 days are 182 days, so day 181 is the last one that the table of growth
// can show.
constexpr int HALF_A_YEAR = 14; // in seasons
// For how many days of income a club still has money or scout points after half a year.
constexpr Goal SAVED { 0, 14 };
// No manager may get more scout points than this many times those of the next one.
constexpr Goal RICHEST { 1, 2 };
// The strength of the team or the number of works without a building, in percent, if a manager leaves that building
// out.
constexpr Goal WITHOUT { 0, 97 };

// A row of the first table. The name is printed, and is also the key by which the figure is found
// among the results, so both must be changed together.
struct Figure {
    std::string_view name;
    Goal goal;
    // A text, since a figure without a counterpart has a dash.
    const char* real; // the figure in professional matches
};
constexpr Figure FIGURES[] {
    { "points", { 11, 24 }, "22" },
    { "plays", { 25, 65 }, "63" },
    { "yards a carry", { 3.8, 5.5 }, "4.4" },
    { "yards a pass", { 6, 8.8 }, "7.1" },
    { "passes completed, %", { 60, 70 }, "65" },
    { "intercepted, %", { 1.5, 3.2 }, "2.3" },
    { "sacked, %", { 5, 8 }, "6.7" },
    { "runs fumbled, %", { 0.4, 1.6 }, "0.8" },
    { "third downs made, %", { 36, 52 }, "40" },
    { "field goals", { 0.5, 2.2 }, "1.7" },
    { "field goals made, %", { 78, 92 }, "85" },
    { "extra points made, %", { 90, 98 }, "95" },
    { "two points made, %", { 42, 52 }, "48" },
    { "punts", { 1.2, 4.5 }, "4" },
    { "draws, %", { 0, 2 }, "0.3" },
    { "minutes to watch", { 12, 14 }, "-" },
};

// How many matches the best plan wins against the standard one and against the best answer to it, in percent.
constexpr Goal MOST_WON { 0, 62 }, MOST_KNOWN_WON { 0, 55 };

// How many more matches a setting wins than the standard one for the side that it suits, in percent.
constexpr Goal SETTING_WINS { 0.5, 5 };

// The longest pause in minutes for a manager who stays for the first evening.
constexpr Goal FIRST_PAUSE { 0, 30 };

// Runs the work in a process of its own beside others, since all that a server uses belongs to one thread.
template <class F> static std::future<Value> aside(F work)
{
    // The child writes its result as JSON into the pipe, and the parent reads it there.
    int ends[2];
    if (pipe(ends))
        throw std::runtime_error("no pipe");
    // The child gets a copy of all that is still waiting to be printed, and would print it a
    // second time if it ever flushed its output.
    std::fflush(stdout);
    const int process = fork();
    if (!process) {
        const std::string result = runtime::writeJson(work());
        // Ends the child at once, without the destructors and exit handlers that it has inherited
        // from the parent.
        _exit(write(ends[1], result.data(), result.size()) != ssize_t(result.size()));
    }
    // The parent must give up its own writing end, or reading would never come to an end after the
    // child is done.
    close(ends[1]);
    // Deferred work runs in the thread that calls get(), so no thread is ever started here. Until
    // then the result waits in the pipe, and a child whose result is larger than the pipe holds
    // waits, too.
    return std::async(std::launch::deferred, [process, from = ends[0]] {
        std::string result;
        char part[4096];
        for (ssize_t size = 0; (size = read(from, part, sizeof part)) > 0;)
            result.append(part, std::size_t(size));
        close(from);
        // Without this, the ended child would remain in the system's table of processes.
        waitpid(process, nullptr, 0);
        return runtime::readJson(result);
    });
}

static Rules readRules() { return Rules(runtime::readAmf(runtime::Folder(FILES).file("config/data.amf").read())); }

// Prints tables of what was found, and counts what misses its goal.
class Report {
public:
    explicit Report(bool isShort)
        : _isShort(isShort)
    {
    }

    int missed() const { return _missed; }
    void printMatches();
    void printSearch();
    void printPlanners(const Value& bestPlans);
    void printSeasons();
    void printBuildings();

private:
    using Clubs = std::vector<Value>;

    // Returns the mark to print behind the figure. Each call can count a miss, so a figure must be
    // checked only once.
    const char* check(double figure, const Goal& goal) { return check(figure, goal, _isShort); }
    const char* check(double figure, const Goal& goal, bool isRough)
    {
        const bool isMet = goal.isMet(figure, isRough);
        _missed += !isMet;
        return isMet ? "" : " (!)";
    }
    void printPlaces(const Habit& habit, const Clubs& clubs);
    void printStrength(const Habit& habit, const Clubs& clubs);
    void printGrowth(const Habit& habit, const Value& club);
    void printEvening(const Value& club);

    const bool _isShort;
    int _missed = 0;
};

void Report::printMatches()
{
    const int matches = _isShort ? 100 : 4000;
    // Everything is started before the first get(), which waits. Asking for each result right
    // after its start would run the work one after the other.
    auto all = aside([=] { return figures(readRules(), matches); });
    std::vector<std::future<Value>> duels;
    // A short report takes the last three tactics, so their order decides which ones these are.
    const auto tried = tactics().last(_isShort ? 3 : tactics().size());
    for (const auto& tactic : tried)
        duels.push_back(aside([=] { return Value(duel(readRules(), tactic, matches)); }));

    // A gain of 0.5% would drown in the luck of 4000 matches, where a share near one half is
    // uncertain by about 0.8%. With 40 times as many, that is about 0.13%. A short report leaves
    // these out.
    std::vector<std::future<Value>> gains;
    if (!_isShort)
        for (const auto& setting : settings())
            gains.push_back(aside([&] { return Value(gain(readRules(), setting, 40 * matches)); }));

    std::puts("| per side | now | goal | professionals |\n|---|---|---|---|");
    const Value found = all.get();
    for (const auto& [name, goal, real] : FIGURES) {
        const double figure = found[name].number();
        std::printf(
            "| %s | %.3g%s | %g to %g | %s |\n", name.data(), figure, check(figure, goal), goal.least, goal.most, real);
    }
    std::puts("\n| against an equal squad | wins | goal |\n|---|---|---|");
    // The results have no names. They are matched to the tactics by going through both in the same
    // order.
    auto won = duels.begin();
    for (const auto& tactic : tried) {
        const double figure = won++->get().number();
        std::printf("| %s | %.0f%%%s | %g to %g%% |\n", tactic.name.data(), figure, check(figure, tactic.won),
            tactic.won.least, tactic.won.most);
    }
    if (gains.empty())
        return;
    std::puts("\n| setting | for | wins more |\n|---|---|---|");
    auto gained = gains.begin();
    for (const auto& setting : settings()) {
        const double figure = gained++->get().number();
        std::printf(
            "| %s | %s | %.1f%%%s |\n", setting.name.data(), setting.side.data(), figure, check(figure, SETTING_WINS));
    }
}

// Searches from each of the first plans. The best result is chosen by some matches and measured by others, or its luck
// would be measured, too.
static std::pair<Value, double> search(const Value& others, int seed, int steps, bool isShort)
{
    const int matches = isShort ? 400 : 2000;
    std::vector<std::future<Value>> found;
    // `number` counts the searches that were started before, so seven first plans get the seeds
    // from `seed` to `seed` + 6. The callers' seeds 1, 100 and 200 are far enough apart that no
    // two searches draw the same.
    for (const Value& first : firstPlans(readRules()))
        found.push_back(aside([=, number = int(found.size())] {
            const Rules rules = readRules();
            const Value plans = searchPlans(rules, others, first, seed + number, steps, matches);
            // Searches only use match numbers from 0 up, so neither of these two ranges was seen
            // by one. They don't overlap either, as each has at most 8000 matches. All candidates
            // are compared in the same ones.
            return Value::record(
                { { "plans", plans }, { "chosenBy", won(rules, plans, others, -1'000'000, 4 * matches) },
                    { "won", won(rules, plans, others, -2'000'000, 4 * matches) } });
        }));
    // The first result is taken as it is, and a later one only if it is better, so that the
    // earlier of two equal ones stays.
    Value best;
    for (auto& each : found)
        if (const Value result = each.get();
            best.isUndefined() || result["chosenBy"].number() > best["chosenBy"].number())
            best = result;
    return { best["plans"], best["won"].number() };
}

void Report::printSearch()
{
    // Three searches follow each other: for what beats the standard plan, for what beats that
    // plan, and for what does best against clubs that adapt. The first two are held to their goals
    // without the allowance of a short report.
    const Rules rules = readRules();
    const int steps = _isShort ? 5 : 200;
    const auto [best, won] = search(plan(rules), 1, steps, _isShort);
    std::printf("\nThe plan that beats the standard one most wins %.1f%%%s:\n%s.\n", won, check(won, MOST_WON, false),
        describe(rules, best).c_str());
    // The answer is searched with fewer steps, 33 instead of 200. `lost` is what the answer wins,
    // so the draws go to the first plan in the figure printed below.
    const auto [answer, lost] = search(best, 100, _isShort ? steps : steps / 6, _isShort);
    std::printf("\nAgainst one that was chosen against it, it wins %.1f%%%s:\n%s.\n", 100 - lost,
        check(100 - lost, MOST_KNOWN_WON, false), describe(rules, answer).c_str());
    // What beats the standard plan needn't be the best against the rivals of a league, who adapt.
    const auto [inLeague, wonThere] = search({}, 200, steps, _isShort);
    // Begins at the same match as the measuring in search(), and a full report plays the same
    // 8000, so that both plans have equal luck. The name needs its namespace, since a variable
    // above is called `won`, too.
    const double usual = balance::won(rules, plan(rules), {}, -2'000'000, _isShort ? 200 : 8000);
    std::printf("\nThe best plan against clubs that adapt wins %.1f%% where the standard one wins %.1f%%:\n%s.\n",
        wonThere, usual, describe(rules, inLeague).c_str());
    printPlanners(inLeague);
}

// Lets every club of every habit play that many seasons, each in its own process, and returns
// their descriptions by habit and club.
static std::vector<std::vector<Value>> play(
    std::span<const Habit> habits, std::size_t seasons, const Value& bestPlans = {})
{
    std::vector<std::future<Value>> playing;
    for (const auto& habit : habits)
        for (int club = 0; club < habit.clubs; ++club)
            playing.push_back(aside([=, &habit] {
                Manager manager(habit, club, bestPlans);
                for (std::size_t season = 0; season < seasons; ++season)
                    manager.playSeason();
                return manager.describe();
            }));
    std::vector<std::vector<Value>> played(habits.size());
    // The loops go through habits and clubs just as those above, so that each result gets to its
    // own habit. Any change to one pair of loops must be made to the other.
    auto next = playing.begin();
    for (std::size_t i = 0; i < habits.size(); ++i)
        for (int club = 0; club < habits[i].clubs; ++club)
            played[i].push_back(next++->get());
    return played;
}

// Compares managers who differ in their plan alone. The first two seasons only bring them to the
// best league, so their places don't count.
void Report::printPlanners(const Value& bestPlans)
{
    std::vector<Habit> planners(std::begin(PLANNERS), std::end(PLANNERS));
    if (_isShort)
        for (auto& planner : planners)
            planner.clubs = 1;
    // In a full report, 12 clubs with 40 seasons each give 480 places for each planner, and in a
    // short one there is a single place.
    const auto played = play(planners, ON_THE_WAY + (_isShort ? 1 : PLANNED), bestPlans);
    std::puts("\n| in the best league | place | first |\n|---|---|---|");
    std::vector<double> firsts;
    for (std::size_t i = 0; i < played.size(); ++i) {
        double count = 0, sum = 0, first = 0;
        for (const Value& club : played[i])
            for (const Value& place : club["places"].items().subspan(ON_THE_WAY)) {
                ++count;
                sum += place.number();
                first += place.number() == 1;
            }
        firsts.push_back(first / count);
        std::printf("| %s | %.1f | %.0f%% |\n", PLANNERS[i].name.data(), sum / count, 100 * first / count);
    }
    // A single place for each planner says nothing about how often one comes first.
    if (_isShort)
        return;
    // The indices follow the order of PLANNERS. If the four come first in 10%, 12%, 18% and 15% of
    // the seasons, repeating gives 1.2 times, fitting 1.5 times and fitting only the defence 1.25
    // times, the last two measured by the 12%.
    const double repeated = firsts[1] / firsts[0], better = std::max(firsts[0], firsts[1]);
    const double fitted = firsts[2] / better, defending = firsts[3] / better;
    std::printf(
        "\nWho repeats the best plan is first %.1f times as often as who keeps the standard one%s, who fits his "
        "%.1f times as often as the better one of them%s, who only fits his defence %.1f times%s.\n",
        repeated, check(repeated, REPEATED), fitted, check(fitted, FITTED), defending, check(defending, FITTED));
}

// Returns the average of a figure over the clubs, on the last day of each. There must be at least
// one club, and each must have a day of growth.
static double atLast(const std::vector<Value>& clubs, const char* figure)
{
    double sum = 0;
    for (const Value& club : clubs)
        sum += club["growth"].items().back()[figure].number();
    return sum / double(clubs.size());
}

// Lets all habits play for half a year, or two of them for one season in a short report, and
// prints their places, strength, growth and first evening.
void Report::printSeasons()
{
    std::vector<Habit> habits(std::begin(HABITS), std::end(HABITS));
    if (_isShort) {
        habits = { HABITS[BUYER], HABITS[BUYER + 1] };
        for (auto& habit : habits)
            habit.clubs = 1;
    }
    const auto played = play(habits, _isShort ? 1 : HALF_A_YEAR);

    std::puts("\n| who | place | goal | first | last three | league in the end | scout points got | left "
              "|\n|---|---|---|---|---|---|---|---|");
    std::vector<double> got;
    for (std::size_t i = 0; i < played.size(); ++i) {
        printPlaces(habits[i], played[i]);
        got.push_back(atLast(played[i], "got"));
    }
    // In this order only neighbours need comparing: 100, 150 and 400 points give 1.5 and about 2.7
    // times, and the larger one misses the goal. These are averages of habits, not single clubs.
    std::ranges::sort(got);
    double times = 1;
    // At least 1 is taken as the divisor, for a habit may have got no points at all.
    for (std::size_t i = 1; i < got.size(); ++i)
        times = std::max(times, got[i] / std::max(got[i - 1], 1.0));
    std::printf(
        "\nNobody got more than %.1f times the scout points of the next one%s.\n", times, check(times, RICHEST));
    std::puts("\n| who | team, of its rivals', by season |\n|---|---|");
    for (std::size_t i = 0; i < played.size(); ++i)
        printStrength(habits[i], played[i]);
    for (std::size_t i = 0; i < played.size(); ++i)
        if (_isShort || i == FRUGAL || i == BUYER)
            printGrowth(habits[i], played[i].front());
    // This is the first club of the last habit, whichever that is in the list that was played.
    printEvening(played.back().front());
}

// Measures what each building is worth, by managers who do without it. Each is compared with the
// same habit with all buildings, and does worse if the building matters.
void Report::printBuildings()
{
    // A manager who never buys players needs no scouting office.
    std::vector<Habit> habits { HABITS[FRUGAL], HABITS[BUYER] };
    // Returns the index in `habits` of the one to compare with: 1, the buyer, for the type
    // "auctions", and 0 for any other.
    const auto baseOf = [](std::string_view type) { return std::size_t(type == "auctions"); };
    const Rules rules = readRules();
    for (const Value& kind : rules["buildingTypes"].items())
        if (const auto type = kind["type"].text(); type != "stadium" && type != "guild") {
            habits.push_back(habits[baseOf(type)]);
            habits.back().without = type;
        }
    // This comes after the copies are made, so that the compared habits all have the same number
    // of clubs.
    for (auto& habit : habits)
        habit.clubs = 5;
    const auto played = play(habits, 10);
    std::puts("\n| who | without | team, % | works, % |\n|---|---|---|---|");
    // The first two are those that the others are compared with, so they have no row of their own.
    for (std::size_t i = 2; i < played.size(); ++i) {
        const auto type = habits[i].without;
        const auto& base = played[baseOf(type)];
        // A team of 57 against 60 is 95%. The goal is held against the smaller of the two
        // percentages, so it is enough if a missing building costs 3% of either the team or the
        // works.
        const double team = 100 * atLast(played[i], "squad") / atLast(base, "squad"),
                     works = 100 * atLast(played[i], "works") / atLast(base, "works");
        std::printf("| %s | %s | %.0f | %.0f%s |\n", habits[i].name.data(), std::string(type).c_str(), team, works,
            check(std::min(team, works), WITHOUT));
    }
}

// Prints a row with the average over all seasons of all clubs of a habit. Its place and its share
// of last places have goals of their own, so one row can count two misses.
void Report::printPlaces(const Habit& habit, const Clubs& clubs)
{
    double count = 0, sum = 0, first = 0, last = 0, level = 0;
    for (const Value& club : clubs) {
        for (const Value& place : club["places"].items()) {
            ++count;
            sum += place.number();
            first += place.number() == 1;
            last += place.number() > 11;
        }
        // Here only the league after the last season counts, while the places above are from every
        // season.
        level += club["levels"].items().back().number() / double(clubs.size());
    }
    std::printf("| %s | %.1f%s | %g to %g | %.0f%% | %.0f%%%s | %.0f | %.0f | %.0f |\n", habit.name.data(), sum / count,
        check(sum / count, habit.places), habit.places.least, habit.places.most, 100 * first / count,
        100 * last / count, check(100 * last / count, habit.last), level, atLast(clubs, "got"),
        atLast(clubs, "points"));
}

// Prints how strong the team is beside its rivals', where 1.00 means equal.
void Report::printStrength(const Habit& habit, const Clubs& clubs)
{
    std::printf("| %s |", habit.name.data());
    // Day 6 is the middle of a season of 13 days, counted from 0, so each season gives one figure.
    // All clubs must have played as long as the first one.
    for (std::size_t day = 6; day < clubs.front()["growth"].size(); day += 13) {
        double sum = 0;
        // Each club is compared with its own rivals before the average is taken, so that a strong
        // club doesn't weigh more than a weak one.
        for (const Value& club : clubs)
            sum += club["growth"][day]["squad"].number() / club["growth"][day]["rivals"].number();
        std::printf(" %.2f", sum / double(clubs.size()));
    }
    std::puts(" |");
}

void Report::printGrowth(const Habit& habit, const Value& club)
{
    std::printf("\n| %s: after days | stadium | buildings | works | money an hour | next work | money | room "
                "| scout points a day | scout points |\n|---|---|---|---|---|---|---|---|---|---|\n",
        habit.name.data());
    // A day that the club hasn't reached has no record, and its row is left out. After a single
    // season, only the rows up to day 7 are printed.
    for (const std::size_t day : { 0, 1, 7, 30, 60, 91, 129, 181 })
        if (const Value& then = club["growth"][day]; then.isRecord()) {
            std::printf("| %zu |", day);
            for (const auto* figure :
                { "stadium", "buildings", "works", "hourly", "next", "money", "room", "scouted", "points" })
                std::printf(" %.0f |", then[figure].number());
            std::puts("");
        }
    const Value& last = club["growth"].items().back();
    // Stocks are told in days of income: 24000 of money at 100 an hour last 10 days, which is
    // within the goal of 14. The points are divided by at least 1, for a club may scout nothing in
    // a day.
    const double money = last["money"].number() / (24 * last["hourly"].number()),
                 points = last["points"].number() / std::max(last["scouted"].number(), 1.0);
    std::printf("\nIn the end it has money of %.1f days%s and scout points of %.1f days%s left.\n", money,
        check(money, SAVED), points, check(points, SAVED));
}

// Prints when the club can do something on its first evening, and checks the longest pause rather
// than the single times.
void Report::printEvening(const Value& club)
{
    std::printf("\nOn the first evening there is something to build or to play after %s minutes%s.\n",
        club["starts"].toText().c_str(), check(club["pause"].number(), FIRST_PAUSE));
    if (club["stuck"].flag()) {
        std::puts("(!) What it needs next has cost more than it can hold.");
        // There is no figure to check here, so the miss is counted directly.
        ++_missed;
    }
}

// balance [short|matches|search|seasons|buildings]: plays by the tables of the game, and reports what misses its goal.
int main(int count, char** arguments)
{
    const std::string_view part = count > 1 ? arguments[1] : "";
    Report report(part == "short");
    // The part "short" has the same tables as a full report, from fewer matches and clubs. The
    // table of buildings is in neither, and is only printed if it is asked for by name.
    const bool isAll = part.empty() || part == "short";
    if (isAll || part == "matches")
        report.printMatches();
    if (isAll || part == "search")
        report.printSearch();
    if (isAll || part == "seasons")
        report.printSeasons();
    if (part == "buildings")
        report.printBuildings();
    return report.missed() > 0;
}
