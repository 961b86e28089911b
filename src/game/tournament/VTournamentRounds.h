#pragma once

#include "game/tournament/VTournamentHeader.h"
#include "game/tournament/VTournamentTree.h"

namespace game {

// Shows the rounds of a tournament side by side, with headings above the matches.
class VTournamentRounds : public Container {
public:
    void setup(const std::vector<TournamentRound>& rounds, const VTournamentTree::Data& matches);
    void cleanup() override;
    void resize(double width, double height) override;

protected:
    void construct() override;

private:
    VTournamentHeader* _header = nullptr;
    VTournamentTree* _tree = nullptr;
};

}
