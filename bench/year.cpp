/*
 * Plays a year of a small league against a host with its database on disk, and reports the slowest
 * calls and the space taken. All calls go through World::call(), which keeps the longest time in
 * _year. The clock is moved by hand, so a day passes without waiting. The three measures share one
 * played year.
 */
#include "Bench.h"
#include "Scratch.h"
#include "runtime/Json.h"
#include "runtime/Transfers.h"
#include "server/host/Host.h"
#include "server/store/Store.h"

#include <algorithm>
#include <atomic>
#include <cmath>
#include <optional>
#include <stdexcept>

using namespace server;

namespace {

struct Year {
    double longest = 0; // the longest call, in milliseconds
    double longestInCopy = 0; // the longest call while the database was copied, in milliseconds
    double megabytes = 0; // size of the folder, with copy and journal
};

// Ten friends play. Each visits his club once a day, with ten matches besides those of his league.
class World {
public:
    // Call it once per World, since sessions and megabytes add up. The size is read before
    // callDuringCopy(), so the copy made there doesn't count towards it.
    Year play(int days)
    {
        for (int club = 0; club < CLUBS; ++club)
            _sessions.push_back(
                "sid=" + std::string(call("POST", "/connect", "deviceId=" + std::to_string(club))["sid"].text()) + "&");
        for (int day = 0; day < days; ++day) {
            for (const auto& session : _sessions)
                arrange(session);
            // The matches arranged above are watched half an hour later, and the rest of the 24
            // hours passes after that.
            pass(30min);
            for (const auto& session : _sessions)
                watch(session);
            pass(24h - 30min);
        }
        for (const auto& each : std::filesystem::directory_iterator(_folder.path()))
            _year.megabytes += double(each.file_size()) / 1e6;
        callDuringCopy();
        return _year;
    }

private:
    static constexpr int CLUBS = 10, FRIENDLIES = 5;

    void arrange(const std::string& session)
    {
        const double left = call("GET", "/teams", session)["matchLeft"].number();
        const Value opponents = call("GET", "/challenges", session)["list"];
        // Each challenge goes to another opponent in the list, so the list must hold at least
        // `left` entries.
        for (int match = 0; match < left; ++match)
            call("POST", "/challenges/start", session + "teamId=" + opponents[match]["teamId"].toText());
        for (int match = 0; match < FRIENDLIES; ++match)
            call("POST", "/matches", session);
    }

    void watch(const std::string& session)
    {
        const Value matches = call("GET", "/matches", session)["matches"];
        // A start time counts from now, in milliseconds, and is negative for the past. A match
        // begun 30 minutes and 10 seconds ago has -1,810,000, which leaves 10,000 after the sum
        // and is within the minute allowed. The allowance is needed because pass() also runs the
        // loop for 10 seconds.
        for (const Value& match : matches.items())
            if (std::abs(match["startTime"].number() + Millis(30min).count()) < Millis(1min).count()) {
                call("GET", "/matches/replay", session + "matchId=" + match["matchId"].toText());
                return;
            }
    }

    void callDuringCopy()
    {
        // Sets the record of the year aside, so that call() finds the longest among the calls made
        // during the copy. With 40 ms before and 12 ms in the copy, longestInCopy becomes 12 and
        // `longest` is 40 again.
        const double longest = std::exchange(_year.longest, 0);
        // Atomic, so that the callback may come from another thread.
        std::atomic<bool> isCopied = false;
        _host.store().copyInBackground([&] { isCopied = true; });
        while (!isCopied)
            call("GET", "/teams", _sessions.front());
        _year.longestInCopy = std::exchange(_year.longest, longest);
    }

    void pass(Millis span)
    {
        // The clock jumps over the whole span at once, and what has fallen due is left to the loop
        // below.
        _clock.moveTo(_clock.elapsed() + span);
        // The hourly copy is made, and unreachable records are removed after it.
        _loop.advance(10s);
    }

    Value call(const std::string& verb, const std::string& path, const std::string& fields)
    {
        std::string text;
        // Covers the transfer and the host's work, but not the reading of the JSON.
        const double time = Bench::time([&] {
            _transfers.start(
                { _host.address() + "/rest" + path, "POST", "", "method=" + verb + "&" + fields },
                [&](const TransferReply& came) { text.assign(came.body.begin(), came.body.end()); },
                [](const TransferFailure& failure) { throw std::runtime_error(failure.message); });
            _loop.runUntilIdle();
        });
        _year.longest = std::max(_year.longest, time);
        const Value reply = readJson(text);
        // An error in the reply ends the benchmark, so that failed calls can't pass for fast ones.
        if (reply.has("error"))
            throw std::runtime_error(path + ": " + text);
        return reply["data"];
    }

    // Declared first, since the database of _host lies in it and the host has to be gone before
    // the folder.
    const Scratch _folder;
    Clock _clock { 1'700'000'000'000 };
    Loop _loop { _clock };
    Host _host { { .files = Folder(FILES), .database = _folder.file("clubs.db").path() } };
    Transfers _transfers;
    std::vector<std::string> _sessions;
    Year _year;
};

}

int main(int argc, char** argv)
{
    const Bench bench(argc, argv);
    std::optional<Year> year;
    // Plays the year when the first wanted measure asks for it, and returns the stored result to
    // the others. If no measure is wanted, no year is played.
    const auto played = [&] { return year ? *year : year.emplace(World().play(365)); };
    bench.measure("year-longest-call", [&] { return played().longest; });
    bench.measure("year-longest-call-in-copy", [&] { return played().longestInCopy; });
    bench.measure("year-megabytes", [&] { return played().megabytes; });
}
