#pragma once

#include "edition/USPlayer.h"
#include "game/team/CTeam.h"

namespace edition {

class USCTeam : public CTeam {
public:
    using CTeam::CTeam;

    // Swaps two players in one type of formation, such as "A1", and also in similar ones if the manager agrees. If
    // there are any, waits for his answer before it swaps anybody.
    Promise<> swapPlayersUS(Ref<USPlayer> player1, Ref<USPlayer> player2, std::string type);

protected:
    Ref<Player> createPlayer() override;
    // Returns the other formations of the same kind (attack, defence or kicks) in which the player has the same place
    // as in `type`. For a player on the bench in `type`, returns none unless `allowBench` is true.
    static std::vector<std::string> getStrategiesWithSamePosition(
        const USPlayer& player, const std::string& type, bool allowBench);

private:
    Promise<> swapIn(Ref<USPlayer> player1, Ref<USPlayer> player2, std::string type);
};

}
