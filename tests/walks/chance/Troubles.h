#pragma once

#include "Device.h"
#include "Dice.h"

// Causes what can go wrong during a game, by these commands:
//   trouble refuse /path CODE 2 | late /path 3s 2 | cut /path 2 | nonsense /path 2 | never /path 1 | status /path 500 2
//                          spoils the next answers to that call, or to "any"
//   trouble down | up | expire        the server goes down or up, or its sessions expire
//   trouble elsewhere 3               another device plays the club, which ends the session here, and decides something
//   trouble full | damage 2           nothing can be written to the device's disk; its files are damaged in some way
//   trouble clock -3600s              somebody sets the device's clock
class Troubles {
public:
    explicit Troubles(Device& device)
        : _device(device)
    {
    }

    std::string choose(Dice& dice) const;
    // Returns a trouble that the very next call meets.
    static std::string chooseNext(Dice& dice);
    void cause(const Walk::Words& words);
    void end();

private:
    using Files = std::vector<std::filesystem::path>;

    std::string choosePath(Dice& dice) const;
    Files files() const;
    void fill();
    void damage(int how);
    void playElsewhere(std::size_t what);

    Device& _device;
};
