#pragma once

#include "Club.h"
#include "Report.h"
#include "server/Host.h"

#include <set>

// A device with the game, and the server that stores the club. Their files last from one start to the next, and each
// start is a new program.
class Device {
public:
    // Managers of several programs meet at one server: that of the first program, which needs a port.
    struct Meeting {
        int port = 0;
        std::string address {}; // the server of another program; this one then has none
    };

    Device(Report& report, Meeting meeting);
    ~Device();

    Walk& walk() const { return *_walk; }
    bool isGuest() const { return !_meeting.address.empty(); }
    // Returns the device's own server, which a guest doesn't have.
    server::Host& host() const { return *_host; }
    // Returns the game, or null while it can't be played.
    game::CMain* game() const;
    // Where the game keeps its files.
    runtime::Folder storage() const { return _folder.folder(_isOther ? "other" : "storage"); }

    void start();
    // Waits until the game can be played. Returns false if that takes longer than anybody waits.
    bool waitReady();
    // Closes the game and starts it again later.
    void restart(runtime::Millis later);
    // Ends the game on the spot, as the system might, and starts it again later.
    void restartKilled(runtime::Millis later);
    // Goes on with another device, which was set up as a copy of this one, and the next time comes back.
    void change(runtime::Millis later);
    // Ends the game, calls the function, and starts the game again.
    template <class F> void whileClosed(F&& function)
    {
        end();
        function();
        begin(runtime::Millis(1000));
        start();
    }
    bool isStarted() const { return bool(_system); }
    // Returns whether the manager has given up his club or gone back to a former one since the last call.
    bool hasStartedOver() { return std::exchange(_hasStartedOver, false); }
    // Returns whether the game has closed itself.
    bool hasLeft() const { return _system && _system->left; }

    void pass(runtime::Millis span);
    // Lets the device sleep, so that the time has passed at once.
    void sleep(runtime::Millis span);
    // Changes the device's clock, as somebody might.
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
    std::set<std::string> _answered; // numbered calls that have changed something
};
