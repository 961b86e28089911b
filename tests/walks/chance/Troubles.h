#pragma once

#include "Device.h"
#include "Dice.h"

// What goes wrong in between, by lines:
//   trouble refuse /path CODE 2 | late /path 3s 2 | cut /path 2 | nonsense /path 2 | never /path 1 | status /path 500 2
//                          the next answers to that call, or to "any"
//   trouble down | up | expire        of the server, and of its sessions
//   trouble elsewhere 3               another device plays the club, which ends the session here, and decides something
//   trouble full | damage 2           of the device's disk: nothing can be written; files are broken in some way
//   trouble clock -3600s              somebody sets the device's clock
class Troubles {
public:
    explicit Troubles(Device& device)
        : _device(device)
    {
    }

    std::string choose(Dice& dice) const;
    // One that meets the very next call.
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
