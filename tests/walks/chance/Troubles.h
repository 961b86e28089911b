#pragma once

#include "Device.h"
#include "Dice.h"

#include <filesystem>
#include <string>
#include <vector>

// Causes what can go wrong during a game, by these commands. In place of a path, "any" means all paths. The number at
// the end of a command with a path says how many requests are affected:
//   trouble refuse /path CODE 2  the server refuses the call with that code
//   trouble late /path 3s 2      the answer comes that much later
//   trouble cut /path 2          the answer ends in the middle
//   trouble nonsense /path 2     the answer has the wrong format
//   trouble never /path 1        no answer comes
//   trouble status /path 500 2   the answer has that HTTP status
//   trouble down | up            the server can't be reached, or can be reached again
//   trouble expire               all sessions end
//   trouble elsewhere 3          another device plays the club, which ends the session here, and makes a decision; the
//                                number chooses which
//   trouble full                 the game can't overwrite its files any more
//   trouble damage 2             the game quits, half of its files are damaged, and it starts again; the number chooses
//                                which files, and how
//   trouble clock -3600s         somebody sets the device's clock back by an hour
class Troubles {
public:
    explicit Troubles(Device& device)
        : _device(device)
    {
    }

    // Returns a random command.
    std::string choose(Dice& dice) const;
    // Returns a random command whose trouble the next call to the server meets, whatever call that is.
    static std::string chooseNext(Dice& dice);
    // Performs a command, given its words after "trouble".
    void cause(const Walk::Words& words);
    // Lets the server answer and the game write its files again.
    void end();

private:
    using Files = std::vector<std::filesystem::path>;

    std::string choosePath(Dice& dice) const;
    Files files() const;
    void blockWrites();
    void damage(int how);
    void playElsewhere(std::size_t what);

    Device& _device;
};
