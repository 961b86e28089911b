#pragma once

#include <string>

namespace services {

// The manager as the game services know him.
struct GameCenterPlayer {
    std::string idName; // the member's field for the id
    std::string gameCenterId;
    std::string username;

    std::string toString() const { return idName + "=" + gameCenterId + " username=" + username; }
};

}
