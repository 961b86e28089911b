#include "balance/Manager.h"
#include "balance/Matches.h"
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

constexpr Habit HABITS[] {
    { .name = "only builds", .places = { 8, 13 }, .visits = 1 },
    { .name = "one visit a day", .places = { 5, 11 }, .visits = 1, .training = 2 },
    { .name = "trains", .places = { 4, 9 }, .training = 0, .challenges = 1 },
    { .name = "trains, draws plays", .places = { 3, 8 }, .training = 0, .challenges = 1, .draws = true },
    { .name = "many matches, little rest",
        .places = { 4, 10 },
        .visits = 7,
        .training = 0,
        .rests = false,
        .challenges = 5 },
    { .name = "buys players", .places = { 4, 9 }, .visits = 2, .buys = true },
    { .name = "trains, buys players", .places = { 2, 7 }, .training = 0, .challenges = 1, .buys = true },
    { .name = "the same, and pays", .places = { 2, 6 }, .training = 0, .challenges = 1, .buys = true, .gems = 50 },
};

struct Figure {
    std::string_view name;
    Goal goal;
    const char* real; // in professional matches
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

// In minutes, for who stays for the first evening.
constexpr Goal FIRST_PAUSE { 0, 30 };

// In a process of its own, while others work: all that a server uses belongs to one thread.
template <class F> static std::future<Value> aside(F work)
{
    int ends[2];
    if (pipe(ends))
        throw std::runtime_error("no pipe");
    std::fflush(stdout);
    const int process = fork();
    if (!process) {
        const std::string result = runtime::writeJson(work());
        _exit(write(ends[1], result.data(), result.size()) != ssize_t(result.size()));
    }
    close(ends[1]);
    return std::async(std::launch::deferred, [process, from = ends[0]] {
        std::string result;
        char part[4096];
        for (ssize_t size = 0; (size = read(from, part, sizeof part)) > 0;)
            result.append(part, std::size_t(size));
        close(from);
        waitpid(process, nullptr, 0);
        return runtime::readJson(result);
    });
}

static Rules readRules() { return Rules(runtime::readAmf(runtime::Folder(FILES).file("config/data.amf").read())); }

// Prints tables as README.md has them, and counts what misses its goal.
class Report {
public:
    explicit Report(bool isShort)
        : _isShort(isShort)
    {
    }

    int missed() const { return _missed; }
    void tellMatches();
    void tellSeasons();

private:
    using Clubs = std::vector<Value>;

    const char* check(double figure, const Goal& goal)
    {
        const bool isMet = goal.isMet(figure, _isShort);
        _missed += !isMet;
        return isMet ? "" : " (!)";
    }
    void tellPlaces(const Habit& habit, const Clubs& clubs);
    void tellStrength(const Habit& habit, const Clubs& clubs);
    void tellGrowth(const Value& club);

    const bool _isShort;
    int _missed = 0;
};

void Report::tellMatches()
{
    const int matches = _isShort ? 100 : 4000;
    auto all = aside([=] { return figures(readRules(), matches); });
    std::vector<std::future<Value>> duels;
    const auto tried = tactics().last(_isShort ? 3 : tactics().size());
    for (const auto& tactic : tried)
        duels.push_back(aside([=] { return Value(duel(readRules(), tactic, matches)); }));

    std::puts("| per side | now | goal | professionals |\n|---|---|---|---|");
    const Value found = all.get();
    for (const auto& [name, goal, real] : FIGURES) {
        const double figure = found[name].number();
        std::printf(
            "| %s | %.3g%s | %g to %g | %s |\n", name.data(), figure, check(figure, goal), goal.least, goal.most, real);
    }
    std::puts("\n| against an equal squad | wins | goal |\n|---|---|---|");
    auto won = duels.begin();
    for (const auto& tactic : tried) {
        const double figure = won++->get().number();
        std::printf("| %s | %.0f%%%s | %g to %g%% |\n", tactic.name.data(), figure, check(figure, tactic.won),
            tactic.won.least, tactic.won.most);
    }
}

void Report::tellSeasons()
{
    // More than one club of each habit: luck has its seasons, too.
    const int seasons = _isShort ? 1 : 10, clubs = _isShort ? 1 : 3;
    const auto habits = std::span(HABITS).last(_isShort ? 2 : std::size(HABITS));
    std::vector<std::future<Value>> playing;
    for (const auto& habit : habits)
        for (int club = 0; club < clubs; ++club)
            playing.push_back(aside([=, &habit] {
                Manager manager(habit, club);
                for (int season = 0; season < seasons; ++season)
                    manager.playSeason();
                return manager.describe();
            }));
    std::vector<Clubs> played(habits.size());
    for (std::size_t i = 0; i < playing.size(); ++i)
        played[i / std::size_t(clubs)].push_back(playing[i].get());

    std::puts("\n| who | place | goal | first | last three | league in the end |\n|---|---|---|---|---|---|");
    for (std::size_t i = 0; i < played.size(); ++i)
        tellPlaces(habits[i], played[i]);
    std::puts("\n| who | squad, of its rivals', by season |\n|---|---|");
    for (std::size_t i = 0; i < played.size(); ++i)
        tellStrength(habits[i], played[i]);
    tellGrowth(played.back().front());
}

void Report::tellPlaces(const Habit& habit, const Clubs& clubs)
{
    double count = 0, sum = 0, first = 0, last = 0, level = 0;
    for (const Value& club : clubs) {
        for (const Value& place : club["places"].items()) {
            ++count;
            sum += place.number();
            first += place.number() == 1;
            last += place.number() > 11;
        }
        level += club["levels"].items().back().number() / double(clubs.size());
    }
    std::printf("| %s | %.1f%s | %g to %g | %.0f%% | %.0f%% | %.0f |\n", habit.name.data(), sum / count,
        check(sum / count, habit.places), habit.places.least, habit.places.most, 100 * first / count,
        100 * last / count, level);
}

void Report::tellStrength(const Habit& habit, const Clubs& clubs)
{
    std::printf("| %s |", habit.name.data());
    for (std::size_t day = 6; day < clubs.front()["growth"].size(); day += 13) {
        double sum = 0;
        for (const Value& club : clubs)
            sum += club["growth"][day]["squad"].number() / club["growth"][day]["rivals"].number();
        std::printf(" %.2f", sum / double(clubs.size()));
    }
    std::puts(" |");
}

void Report::tellGrowth(const Value& club)
{
    std::puts(
        "\n| after days | stadium | buildings | works | money an hour | next work | money | room | scout points |\n"
        "|---|---|---|---|---|---|---|---|---|");
    for (const std::size_t day : { 0, 1, 7, 30, 60, 91, 129 })
        if (const Value& then = club["growth"][day]; then.isRecord()) {
            std::printf("| %zu |", day);
            for (const auto* figure : { "stadium", "buildings", "works", "hourly", "next", "money", "room", "points" })
                std::printf(" %.0f |", then[figure].number());
            std::puts("");
        }
    std::printf("\nOn the first evening there is something to build or to play after %s minutes%s.\n",
        club["starts"].toText().c_str(), check(club["pause"].number(), FIRST_PAUSE));
    if (club["stuck"].flag()) {
        std::puts("(!) What it needs next has cost more than it can hold.");
        ++_missed;
    }
}

// balance [short|matches|seasons]: plays by the tables of the game, and tells what misses its goal.
int main(int count, char** arguments)
{
    const std::string_view part = count > 1 ? arguments[1] : "";
    Report report(part == "short");
    if (part != "seasons")
        report.tellMatches();
    if (part != "matches")
        report.tellSeasons();
    return report.missed() > 0;
}
