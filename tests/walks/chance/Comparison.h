#pragma once

#include "Device.h"

#include <string>

// Reports differences between the club that the game knows and the club that the server stores.
class Comparison {
public:
    Comparison(Device& device, Report& report)
        : _device(device)
        , _report(report)
    {
    }

    void compare();
    // Compares after the game has loaded the club anew, so that only lasting differences are reported.
    void compareReloaded();

private:
    // Returns how game and server differ. Empty if they agree, or if they can't be compared now. Also reports when
    // another member plays than at the last comparison, unless the manager has started over.
    std::string difference();
    void report(const std::string& kind, const std::string& found);

    Device& _device;
    Report& _report;
    std::string _memberId; // who played at the last comparison
};
