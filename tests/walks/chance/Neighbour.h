#pragma once

#include "Device.h"
#include "Dice.h"

// Another manager at the same server, whose club meets this one's: in a guild, on the market, in matches and letters.
class Neighbour {
public:
    explicit Neighbour(Device& device)
        : _device(device)
    {
    }

    static std::string choose(Dice& dice);
    // Does something that concerns the played club. Nothing happens if the server's rules say no.
    void act(const std::string& name, std::size_t whom);

private:
    Device& _device;
};
