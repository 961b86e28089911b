#pragma once

#include "Device.h"

// Does the game show the club as the server has it? When it has loaded all anew, too.
class Comparison {
public:
    Comparison(Device& device, Report& report)
        : _device(device)
        , _report(report)
    {
    }

    void compare();
    void compareReloaded();

private:
    // Empty when there is none.
    std::string difference();
    void report(const std::string& kind, const std::string& found);

    Device& _device;
    Report& _report;
    std::string _memberId; // nobody else may come to play here
};
