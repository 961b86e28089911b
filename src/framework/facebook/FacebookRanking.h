#pragma once

#include "framework/Forward.h"
#include "services/facebook/FacebookFriend.h"

namespace framework {

// A friend's place, or the manager's.
struct FacebookRankingItem : Object {
    static constexpr std::uint32_t NEW = 99;

    Ref<FacebookFriend> friend_;
    std::uint32_t position = NEW; // from 1
    double score = 0;
    std::uint32_t stars = 0; // free for the game
};

// The manager among his friends.
struct FacebookRanking {
    std::vector<Ref<FacebookRankingItem>> ranking; // the highest score first
    Ref<FacebookRankingItem> me; // only with a score of the manager's
    Ref<FacebookRankingItem> friendBeaten; // whom he has just passed, or null
};

}
