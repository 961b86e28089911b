#include "Bench.h"
#include "Scratch.h"
#include "runtime/Json.h"
#include "runtime/Transfers.h"
#include "server/Host.h"
#include "server/Store.h"

#include <map>
#include <optional>
#include <stdexcept>

using namespace server;

namespace {

struct Year {
    double longest = 0; // call, in milliseconds
    double megabytes = 0; // of the folder
};

// Ten clubs, each with a visit a day and ten matches besides its league.
Year play(int days)
{
    constexpr int CLUBS = 10, FRIENDLIES = 5;
    const Scratch folder;
    Clock clock(1'700'000'000'000);
    Loop loop(clock);
    Host host({ .files = Folder(FILES), .database = folder.file("clubs.db").path() });
    Transfers transfers;
    Year year;
    std::map<std::string, double> longest;
    const auto call = [&](const std::string& verb, const std::string& path, const std::string& fields) {
        std::string text;
        transfers.start(
            { host.address() + "/rest" + path, "POST", "", "method=" + verb + "&" + fields },
            [&](const TransferReply& came) { text.assign(came.body.begin(), came.body.end()); },
            [](const TransferFailure& failure) { throw std::runtime_error(failure.message); });
        const double time = Bench::time([&] { loop.settle(); });
        year.longest = std::max(year.longest, time);
        auto& worst = longest[path];
        worst = std::max(worst, time);
        const Value reply = readJson(text);
        if (reply.has("error"))
            throw std::runtime_error(path + ": " + text);
        return reply["data"];
    };
    std::vector<std::string> sessions;
    for (int club = 0; club < CLUBS; ++club)
        sessions.push_back(
            "sid=" + std::string(call("POST", "/connect", "deviceId=" + std::to_string(club))["sid"].text()) + "&");
    for (int day = 0; day < days; ++day)
        for (int club = 0; club < CLUBS; ++club) {
            const auto& session = sessions[std::size_t(club)];
            const double challenges = call("GET", "/teams", session)["matchLeft"].number();
            const Value opponents = call("GET", "/challenges", session)["list"];
            for (int match = 0; match < challenges; ++match)
                call("POST", "/challenges/start", session + "teamId=" + opponents[match]["teamId"].toText());
            for (int match = 0; match < FRIENDLIES; ++match)
                call("POST", "/matches", session);
            clock.moveTo(clock.elapsed() + 30min);
            const Value matches = call("GET", "/matches", session)["matches"];
            for (const Value& match : matches.items())
                if (match["startTime"].number() > -Millis(1h).count()
                    && match["startTime"].number() < -Millis(20min).count())
                    call("GET", "/matches/replay", session + "matchId=" + match["matchId"].toText());
            clock.moveTo(clock.elapsed() + 24h / CLUBS - 30min);
        }
    for (const auto& each : std::filesystem::directory_iterator(folder.path()))
        year.megabytes += double(each.file_size()) / 1e6;
    if (getenv("WORST")) {
        for (auto& [path, time] : longest)
            printf("  %s %.1f\n", path.c_str(), time);
        system(("cp " + folder.path().string() + "/clubs.db* /tmp/wm/; ls -la " + folder.path().string()).c_str());
    }
    return year;
}

}

int main(int argc, char** argv)
{
    const Bench bench(argc, argv);
    std::optional<Year> year;
    const auto played = [&] { return year ? *year : year.emplace(play(getenv("DAYS") ? atoi(getenv("DAYS")) : 365)); };
    bench.measure("year-longest-call", [&] { return played().longest; });
    bench.measure("year-megabytes", [&] { return played().megabytes; });
}
