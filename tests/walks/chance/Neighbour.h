#pragma once

#include "Device.h"
#include "Dice.h"

#include <string>

// A second manager on the server, who deals with the played club: in its guild, on the market, by matches and letters.
class Neighbour {
public:
    explicit Neighbour(Device& device)
        : _device(device)
    {
    }

    // Returns a random command, such as "neighbour match 3".
    static std::string choose(Dice& dice);
    // Does what the name says. The number chooses one of several players, auctions or titles. Does nothing if the
    // server refuses.
    void act(const std::string& name, std::size_t which);

private:
    Device& _device;
};
