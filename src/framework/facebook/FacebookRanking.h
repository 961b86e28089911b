#pragma once

#include "framework/Forward.h"
#include "services/facebook/FacebookFriend.h"

namespace framework {

// A friend's position in a ranking, or the manager's.
struct FacebookRankingItem : Object {
    // The position of somebody who hasn't been ranked yet.
    static constexpr std::uint32_t NEW = 99;

    Ref<FacebookFriend> friend_; // never null; for the manager's position, the manager himself
    std::uint32_t position = NEW; // starting with 1
    double score = 0;
    std::uint32_t stars = 0; // for the game's own use
};

// A ranking of the manager and his friends.
struct FacebookRanking {
    std::vector<Ref<FacebookRankingItem>> ranking; // sorted by score, highest first
    Ref<FacebookRankingItem> me; // null unless the manager's score was given
    // The friend right below the manager if he has moved up or is ranked for the first time, or else null.
    Ref<FacebookRankingItem> friendBeaten;
};

}
