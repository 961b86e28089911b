/*
 * Simulates clubs on the game server over weeks or years of game time and prints how much
 * processor time their calls took. main picks a Company and a database, then World::play steps
 * through the days: it begins the clubs that are due, moves the clock on and lets those members
 * visit whose turn it is. Their requests go through World::call, which times them into the shared
 * _waits; report prints and empties that table six times a run. Visits also check the leagues they
 * see, which decides the exit code.
 */
#include "runtime/Text.h"
#include "server/club/Dice.h"
#include "server/host/Host.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <ctime>
#include <ranges>

using namespace server;

namespace {

struct Company {
    const char* name;
    int first; // clubs that begin on the first day
    double newcomers; // new clubs a day
    int days;
    int stays; // days that a newcomer plays on average; the first clubs stay for good
    int pause; // days between two visits
};
// Newcomers are fractions that play adds up, so 1 / 7.0 brings a club about once a week. No pause
// here shares a factor with 7, so a member's visits move on through the cases of the switch in
// visit instead of meeting the same one each time.
constexpr Company FRIENDS { "ten friends, three years", 10, 1 / 7.0, 3 * 365, 60, 3 };
constexpr Company MANY { "a thousand clubs, three seasons", 500, 500 / 39.0, 39, 1000, 6 };
constexpr Company SHORT { "a few friends, two seasons", 2, 1 / 7.0, 27, 10, 5 };

struct Member {
    std::string id;
    std::string teamId;
    int lastDay; // day on which he gives up
};

// How long calls took, in milliseconds.
struct Wait {
    double longest = 0;
    double sum = 0;
    int calls = 0;
};

// Clubs that are played by the server's own calls, day by day.
class World {
public:
    explicit World(const Company& company, std::filesystem::path file)
        : _company(company)
        , _host({ .files = Folder(FILES), .database = std::move(file) })
    {
    }

    void play();
    // Returns whether all leagues were as they should be.
    bool isSound() const { return !_odd; }

private:
    void report(int day);
    Value call(const std::string& memberId, std::string_view verb, std::string_view path, const Value& fields = {});
    void begin(int day);
    void visit(const Member& member, int day);

    const Company _company;
    Clock _clock { 1'700'000'000'000 };
    Loop _loop { _clock };
    Host _host;
    Dice _dice { 1 };
    std::vector<Member> _members;
    std::map<std::string, Wait, std::less<>> _waits; // how long the calls took since the last report, by their names
    int _odd = 0; // leagues that aren't full, or have a club that doesn't belong there
};

}

// Returns the processor time of this thread in milliseconds, so that other programs don't count.
static double worked()
{
    timespec time {};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return 1e3 * double(time.tv_sec) + 1e-6 * double(time.tv_nsec);
}

// Makes a call as the game does. A refused call changes nothing.
Value World::call(const std::string& memberId, std::string_view verb, std::string_view path, const Value& fields)
{
    // The fields aren't part of the name, so asking for one's own club and for another's are timed
    // together.
    const auto name = std::string(verb) + " " + std::string(path);
    Value reply;
    const double start = worked();
    try {
        reply = _host.callAs(memberId, name, fields);
    } catch (const Refusal&) {
    }
    // Refused calls are timed too. Any other exception passes through and ends the run.
    const double time = worked() - start;
    Wait& wait = _waits[name];
    wait.longest = std::max(wait.longest, time);
    wait.sum += time;
    ++wait.calls;
    return reply;
}

void World::begin(int day)
{
    const bool isFirst = int(_members.size()) < _company.first;
    const auto id = std::string(
        call("", "POST", "/connect", { { "deviceId", "device" + std::to_string(_members.size()) } })["memberId"]
            .text());
    // For an average of 60 days this gives 12 to 108.
    const int stays = int(_dice.between(0.2, 1.8) * _company.stays);
    // The first clubs get a last day beyond the run, so they never give up.
    _members.push_back({ id, call(id, "GET", "/teams")["teamId"].toText(), isFirst ? _company.days : day + stays });
}

void World::visit(const Member& member, int day)
{
    const auto ask = [&](std::string_view verb, std::string_view path, const Value& fields = {}) {
        return call(member.id, verb, path, fields);
    };
    ask("GET", "/teams");
    const Value league = ask("GET", "/league");
    const double level = league["level"].number();
    // Adds one for a league without exactly 14 teams, and below one more for each team that is
    // over a level away from the league's.
    _odd += league["teams"].size() != 14;
    for (const Value& row : league["teams"].items())
        _odd += std::abs(row["team"]["level"].number() - level) > 1;
    for (const auto* path : { "/matches", "/messages", "/polling", "/buildings", "/auctions" })
        ask("GET", path);
    const Value challenges = ask("GET", "/challenges")["list"];
    ask("POST", "/challenges/start", { { "teamId", challenges[_dice.number(8)]["teamId"] } });
    // This may be the visitor himself or a member who has given up, since nobody is removed from
    // _members.
    const Member& other = _members[std::size_t(_dice.number(_members.size()))];
    switch (day % 7) {
    case 0:
        // If leaving is refused, call swallows that and the entry still follows.
        ask("POST", "/tournaments/leave");
        ask("POST", "/tournaments");
        break;
    case 1:
        ask("GET", "/teams/ranking");
        break;
    case 2:
        ask("POST", "/matches", { { "teamId", other.teamId } });
        break;
    case 3:
        for (const auto* path : { "/teams", "/league", "/matches", "/records", "/buildings" })
            ask("GET", path, { { "teamId", other.teamId } });
        break;
    case 4:
        for (const auto* path : { "/teams", "/league", "/matches", "/records" })
            ask("GET", path, { { "teamId", league["teams"][3]["team"]["teamId"] } });
        break;
    default:
        ask("GET", "/hcup");
    }
}

void World::play()
{
    constexpr int REPORTS = 6;
    std::printf("%s\n\n| day | clubs | longest calls, ms | mean, ms |\n|---|---|---|---|\n", _company.name);
    double coming = _company.first;
    for (int day = 0; day < _company.days; ++day, coming += _company.newcomers) {
        while (int(_members.size()) < int(coming))
            begin(day);
        for (std::size_t at = 0; at < _members.size(); ++at) {
            // Spreads the members evenly over the day: of ten, the one at 5 has his turn on day 2
            // at 48 + 12 = 60 hours. The clock moves even for those who don't visit.
            _clock.moveTo(24h * day + 24h * double(at) / double(_members.size()));
            // Adding the index staggers the visits: with a pause of 3, member 0 comes on days 0,
            // 3, 6 and member 1 on days 2, 5, 8.
            if (_members[at].lastDay >= day && (int(at) + day) % _company.pause == 0)
                visit(_members[at], day);
        }
        // Whole division steps up REPORTS times, the last time on the final day. For 39 days, the
        // reports follow days 7, 13, 20, 26, 33 and 39.
        if ((day + 1) * REPORTS / _company.days > day * REPORTS / _company.days)
            report(day + 1);
    }
}

void World::report(int day)
{
    constexpr std::size_t TOLD = 4;
    std::vector<std::pair<double, std::string>> longest;
    Wait all;
    // Taking the table out leaves an empty one, so each report covers only the days since the
    // last.
    for (const auto& [name, wait] : std::exchange(_waits, {})) {
        longest.emplace_back(wait.longest, name);
        all.sum += wait.sum;
        all.calls += wait.calls;
    }
    std::ranges::sort(longest, std::ranges::greater());
    std::printf("| %d | %zu | ", day, _members.size());
    for (const auto& [time, name] : longest | std::views::take(TOLD))
        std::printf("%s %.0f ", name.c_str(), time);
    std::printf("| %.1f |\n", all.sum / all.calls);
    std::fflush(stdout);
}

int main(int count, char** arguments)
{
    const std::string_view asked = count > 1 ? arguments[1] : "";
    // Any other word, or none, means FRIENDS.
    const auto& company = asked == "many" ? MANY : asked == "short" ? SHORT : FRIENDS;
    World world(company, count > 2 ? arguments[2] : ":memory:");
    world.play();
    return world.isSound() ? 0 : 1;
}
