#pragma once

#include "Device.h"

// Reports where the game shows the club in another way than the server has it, even when the game has loaded everything
// anew.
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
    // Returns how game and server differ; empty if they agree.
    std::string difference();
    void report(const std::string& kind, const std::string& found);

    Device& _device;
    Report& _report;
    std::string _memberId; // the only member who may play here
};
