#pragma once

#include "Club.h"
#include "Report.h"
#include "server/Host.h"

#include <set>

// A device with the game on it, and the server that keeps the club. What both have written lasts from one start to the
// next, each of which has a program of its own.
class Device {
public:
    // Managers of several programs meet at one server: that of the first one, if it has a port.
    struct Meeting {
        int port = 0;
        std::string address {}; // of another program's; this one has no server then
    };

    Device(Report& report, Meeting meeting);
    ~Device();

    Walk& walk() const { return *_walk; }
    bool isGuest() const { return !_meeting.address.empty(); }
    // A guest has none.
    server::Host& host() const { return *_host; }
    // Null while it isn't ready to be played.
    game::CMain* game() const;
    // Where the game keeps its files.
    runtime::Folder storage() const { return _folder.folder(_isOther ? "other" : "storage"); }

    void start();
    // False when that takes longer than anybody waits.
    bool waitReady();
    // The manager closes the game and starts it again later.
    void restart(runtime::Millis later);
    // The same, but the system ended it on the spot.
    void restartKilled(runtime::Millis later);
    // The manager goes on with another device, which was set up from a copy of this one, and another time comes back.
    void change(runtime::Millis later);
    // Ends the game for as long as that takes.
    template <class F> void whileClosed(F&& function)
    {
        end();
        function();
        begin(runtime::Millis(1000));
        start();
    }
    bool isStarted() const { return bool(_system); }
    // The manager has given his club up, or gone back to a former one, since the last time that somebody asked.
    bool hasStartedOver() { return std::exchange(_hasStartedOver, false); }
    // The game has closed itself.
    bool hasLeft() const { return _system && _system->left; }

    void pass(runtime::Millis span);
    // It sleeps, and the time has passed at once.
    void sleep(runtime::Millis span);
    // Somebody sets its clock.
    void setClock(runtime::Millis change);
    void resize(const std::string& size);

private:
    struct System : runtime::System {
        using runtime::System::System;
        void exit() override { left = true; }
        bool left = false;
    };

    void begin(runtime::Millis later);
    void openHost();
    void end();
    void watchCalls();

    Report& _report;
    const Meeting _meeting;
    const Scratch _folder;
    double _date = 1'800'000'000'000; // later than all files of the program
    bool _isOther = false;
    bool _hasStartedOver = false;
    std::string _size = "size 960 640";
    std::function<void(server::Office&)> _world;
    runtime::Ref<System> _system;
    std::unique_ptr<Walk> _walk;
    std::unique_ptr<server::Host> _host;
    std::set<std::string> _answered; // calls that change something, with their numbers
};
