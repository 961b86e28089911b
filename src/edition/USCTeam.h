#pragma once

#include "edition/USPlayer.h"
#include "game/team/CTeam.h"

namespace edition {

class USCTeam : public CTeam {
public:
    using CTeam::CTeam;

    // In the formation of that type, such as "A1", and in those like it when the manager wants that.
    Promise<> swapPlayersUS(Ref<USPlayer> player1, Ref<USPlayer> player2, std::string type);

protected:
    Ref<Player> createPlayer() override;
    // The other formations of the same side where he has the same place.
    static std::vector<std::string> getStrategiesWithSamePosition(
        const USPlayer& player, const std::string& type, bool allowBench);

private:
    Promise<> swapIn(Ref<USPlayer> player1, Ref<USPlayer> player2, std::string type);
};

}
