#pragma once

#include "game/Forward.h"
#include "ui/ListOf.h"

namespace game {

// What each rank of a cup wins, the best first.
class VHCupRewards : public InfiniteList {
public:
    VHCupRewards();

    // A tap on a player who is among it.
    Fn<void(const Ref<Player>& player)> selectPlayerFn;

    // By rank from 0.
    void show(const Value& rewards);
};

}
