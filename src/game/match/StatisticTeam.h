#pragma once

#include "game/match/StatisticPlayer.h"

#include <vector>

namespace game {

// Statistics of one side of a match.
class StatisticTeam : public Object {
public:
    int teamId = 0;
    std::vector<Ref<StatisticPlayer>> players; // in the order in which they came on
    double ballPossessionTime = 0; // in milliseconds
    unsigned changes = 0; // substitutions
    unsigned injuries = 0;

    unsigned fouls() const { return sum(&StatisticPlayer::fouls); }
    unsigned shots() const { return sum(&StatisticPlayer::shots); }
    unsigned shotsOnTarget() const { return sum(&StatisticPlayer::shotsOnTarget); }
    unsigned goals() const { return sum(&StatisticPlayer::goals); }
    unsigned passes() const { return sum(&StatisticPlayer::passSuccess) + sum(&StatisticPlayer::passFailed); }
    double passSuccessRate() const; // from 0 to 1, NaN without a pass

    Ref<StatisticPlayer> addPlayer(Ref<Player> player);

protected:
    virtual Ref<StatisticPlayer> createPlayer() const { return make<StatisticPlayer>(); }

    // Returns the sum of a figure over all players, who must be of class P.
    template <class P> unsigned sum(unsigned P::* figure) const
    {
        unsigned total = 0;
        for (const auto& each : players)
            total += static_cast<const P&>(*each).*figure;
        return total;
    }
};

}
