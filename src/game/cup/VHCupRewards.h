#pragma once

#include "game/Forward.h"
#include "ui/ListOf.h"

namespace game {

// A list of the rewards for each final rank of a cup, best rank first.
class VHCupRewards : public InfiniteList {
public:
    VHCupRewards();

    // Called after a tap on a player who is part of a reward.
    Fn<void(const Ref<Player>& player)> selectPlayerFn;

    // Shows the rewards: a record whose keys are the ranks, "0" for the winner.
    void show(const Value& rewards);
};

}
