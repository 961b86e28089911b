#pragma once

#include "Club.h"
#include "Report.h"
#include "server/host/Host.h"

#include <set>

// A device with the game, and the server that stores the club. Each start is a new program, which finds the files of
// the one before.
class Device {
public:
    // How managers of several programs can meet on one server.
    struct Meeting {
        int port = 0; // where this program's server lets others in; 0 to let nobody in
        std::string address {}; // the server of another program, where this one is a guest; empty for an own server
    };

    Device(Report& report, Meeting meeting);
    ~Device();

    Walk& walk() const { return *_walk; }
    bool isGuest() const { return !_meeting.address.empty(); }
    // Returns the device's own server. A guest has none and must not ask.
    server::Host& host() const { return *_host; }
    // Returns the game, or null while it can't be played.
    game::CMain* game() const;
    // Returns the folder for what the game stores.
    runtime::Folder storage() const { return _folder.folder(_isOther ? "other" : "storage"); }

    // Starts the game without waiting for it.
    void start();
    // Waits until the game can be played. Returns false if it still can't after 90 seconds.
    bool waitReady();
    // Quits the game, and starts it again that much later.
    void restart(runtime::Millis later);
    // Ends the game on the spot, as the system might, and starts it again that much later.
    void restartKilled(runtime::Millis later);
    // Quits the game, and starts it that much later on the manager's other device. That one began as a copy of the
    // first.
    void changeDevice(runtime::Millis later);
    // Quits the game, calls the function, and starts the game again.
    template <class F> void whileClosed(F&& function)
    {
        end();
        function();
        begin(runtime::Millis(1000));
        start();
    }
    bool isStarted() const { return bool(_system); }
    // Returns whether the manager has unlinked or replaced his account since the last call, so that another club may
    // show.
    bool hasStartedOver() { return std::exchange(_hasStartedOver, false); }
    // Returns whether the game has quit by itself.
    bool hasQuit() const { return _system && _system->hasQuit; }

    // Lets time pass while the game runs.
    void pass(runtime::Millis span);
    // Lets time pass while the device sleeps, so that the game only runs after it.
    void sleep(runtime::Millis span);
    // Sets the device's clock forward, or back if the span is negative.
    void shiftClock(runtime::Millis span);
    // Performs a command such as "size 960 640", now and at each later start.
    void resize(const std::string& command);

private:
    struct System : runtime::System {
        using runtime::System::System;
        void exit() override { hasQuit = true; }
        bool hasQuit = false;
    };

    // Makes a new program and its server, that much later than the last ones ended. The game itself doesn't start yet.
    void begin(runtime::Millis later);
    void openHost();
    // Ends the program and its server.
    void end();
    void watchCalls();

    Report& _report;
    const Meeting _meeting;
    const Scratch _folder;
    // When the next program starts, in milliseconds since 1970. Files that were built must not be from the future.
    double _date = 1'800'000'000'000;
    bool _isOther = false; // the manager plays on his other device
    bool _hasStartedOver = false;
    std::string _size = "size 960 640";
    std::function<void(server::Office&)> _world; // what new clubs start with, see Host::world
    runtime::Ref<System> _system;
    std::unique_ptr<Walk> _walk;
    std::unique_ptr<server::Host> _host;
    std::set<std::string> _answered; // names, numbers and members of the calls that have changed something
};
