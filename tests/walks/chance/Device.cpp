/*
 * Runs the game and, unless it is a guest, its server through any number of starts. begin() makes
 * program and server, start() starts the game in them, and end() takes them down, saving the date
 * and the server's world for the next begin(). Restarts are these steps in that order, with work
 * on the stored files in between. Time is moved by hand: the clock advances in pass(), sleep() and
 * shiftClock().
 */
#include "Device.h"

#include "core/Log.h"
#include "runtime/DataError.h"

#include <algorithm>
#include <map>
#include <thread>

using namespace runtime;
namespace fs = std::filesystem;

Device::Device(Report& report, Meeting meeting)
    : _report(report)
    , _meeting(std::move(meeting))
{
    fs::create_directories(_folder.path());
    begin({});
}

// Needs a walk to close, so each end() elsewhere must be followed by begin().
Device::~Device() { end(); }

game::CMain* Device::game() const
{
    auto* const game = Club::game();
    return game && game->loadCompleted && game->team ? game : nullptr;
}

void Device::begin(Millis later)
{
    // Counts from the moment that end() has saved, not from the first start.
    _date += later.count();
    _walk = std::make_unique<Walk>(
        [this](Window& window) {
            // _host is still null while the walk is made, so this function may only run after
            // openHost().
            _system = make<System>(&window);
            const auto settings = app::Entry::installed();
            settings->socialFriends = true;
            const app::Entry::Host own { isGuest() ? _meeting.address : _host->address(),
                !_meeting.port && !isGuest() };
            return Club::start(_system, own, settings);
        },
        storage(), _date);
    if (!isGuest())
        openHost();
    auto& listener = core::Log::settings().logListener;
    listener = [this, former = listener](const std::string& line) {
        _report.log(line);
        former(line);
    };
    // A new program doesn't know the size, so the last command is repeated.
    _walk->perform(_size);
}

void Device::openHost()
{
    _host = std::make_unique<server::Host>(server::Host::Settings { .files = Folder::ofProgram(),
        .database = _folder.path() / "clubs.db",
        .port = _meeting.port,
        .sellsForNothing = true,
        .hasOnePlayer = !_meeting.port });
    _host->config.set("ratingLevel", 99); // Nobody is asked for a rating.
    const Value often { { "days", 9999 }, { "minTime", 60000 } };
    _host->config.set("ads", Value { { "frequency", std::vector<Value> { often } } });
    _host->world = _world;
    // Wraps the calls that the host has by now. Calls added later would go unreported.
    watchCalls();
}

// The game ends before the server, since it still sends what it has held back.
void Device::end()
{
    _walk->close();
    // Read after closing, which may take time, and before the walk with its clock is gone.
    _date = _walk->program().clock.now();
    if (_host)
        _world = _host->world;
    _host = nullptr;
    _system = nullptr;
    _walk = nullptr;
}

void Device::start()
{
    // Numbers count as repeated only within one run of the game.
    _answered.clear();
    _walk->start();
}

bool Device::waitReady()
{
    // The game is looked at before each second passes and once after the 90th.
    for (int seconds = 0; !game(); ++seconds) {
        if (seconds == 90)
            return false;
        if (isGuest())
            std::this_thread::sleep_for(100ms); // the other program starts its server anew
        pass(1s);
    }
    return true;
}

void Device::restart(Millis later)
{
    end();
    begin(later);
    start();
}

// What the game writes while it ends is dropped.
void Device::restartKilled(Millis later)
{
    // The copy lies beside the folder, as += adds to the name. Inside it, the copy would include
    // itself.
    const fs::path folder = _folder.path(), kept = fs::path(folder) += "-kept";
    if (_host)
        _host->goDown();
    // Copying fails on files that exist, so leftovers must go first.
    fs::remove_all(kept);
    fs::copy(folder, kept, fs::copy_options::recursive);
    end();
    fs::remove_all(folder);
    // Puts back the state from before end(), for the game's files and the server's database alike.
    fs::rename(kept, folder);
    begin(later);
    start();
}

void Device::changeDevice(Millis later)
{
    end();
    // Must be read before the flag flips, since storage() depends on it.
    const auto former = storage();
    _isOther = !_isOther;
    if (!storage().exists() && former.exists())
        fs::copy(former.path(), storage().path(), fs::copy_options::recursive);
    begin(later);
    start();
}

// Long spans get fewer frames.
void Device::pass(Millis span)
{
    auto& program = _walk->program();
    // 100 ms pass in frames of a sixtieth of a second, 1 s in 25 frames, 10 s in 100.
    const Millis frame = span < 150ms ? Millis(1000.0 / 60) : span < 2s ? 40ms : 100ms;
    const Millis end = program.clock.elapsed() + span;
    while (program.clock.elapsed() < end) {
        program.loop.runUntilIdle();
        // The last frame is cut short to end exactly on time: 250 ms are six frames of 40 ms and
        // one of 10.
        program.clock.moveTo(std::min(program.clock.elapsed() + frame, end));
        program.loop.turn();
    }
    program.loop.runUntilIdle();
}

void Device::sleep(Millis span)
{
    auto& program = _walk->program();
    program.loop.runUntilIdle();
    // One jump, without frames in between. The second that follows comes on top of the span.
    program.clock.moveTo(program.clock.elapsed() + span);
    pass(1s);
}

void Device::shiftClock(Millis span)
{
    auto& clock = _walk->program().clock;
    const Millis elapsed = clock.elapsed();
    // Moves the date but not the elapsed time, by which pass() measures. Started at 1000 with 300
    // elapsed, a span of -200 gives a start of 800 and a date of 1100.
    clock = Clock(clock.now() - elapsed.count() + span.count());
    clock.moveTo(elapsed);
    pass(100ms);
}

void Device::resize(const std::string& command)
{
    _size = command;
    _walk->perform(command);
    pass(100ms);
}

// Reports every call. A call that changes something may be carried out only once for each of its numbers.
void Device::watchCalls()
{
    // Loops over a copy, because add() changes the host's calls meanwhile.
    for (const auto& [name, known] : std::map(_host->calls())) {
        server::Call watched = known;
        watched.answer = [this, name, answer = known.answer](server::Session& session, const Value& fields) {
            try {
                Value reply = answer(session, fields);
                _report.call(name, fields, "ok");
                _hasStartedOver |= name == "POST /unlinkService" || name == "POST /linkService/reboot";
                const auto number = fields["qid"].toText();
                // Only answered calls are remembered, so a refused one may come again with its
                // number. The member is part of the key, as two members can use the same number.
                if (!name.starts_with("GET") && fields["qid"]
                    && !_answered.insert(name + " " + number + session.memberId).second)
                    _report.fail("done-twice", name + " with the number " + number);
                return reply;
            } catch (const server::Refusal& refusal) {
                _report.call(name, fields, refusal.code());
                throw;
            } catch (const DataError& error) {
                _report.call(name, fields, error.what());
                throw;
            } catch (const std::exception& error) {
                // Refusals and data errors are ordinary replies; other exceptions count as
                // failures of the server. All are thrown on, so that watching changes nothing for
                // the game.
                _report.fail("server", name + ": " + error.what());
                throw;
            }
        };
        _host->add({ &watched, 1 });
    }
}
