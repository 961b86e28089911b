#pragma once

#include <string>

namespace services {

// The manager's account in the store's game services.
struct GameCenterPlayer {
    std::string idName; // name of the member's field that holds the id
    std::string gameCenterId;
    std::string username;

    std::string toString() const { return idName + "=" + gameCenterId + " username=" + username; }
};

}
