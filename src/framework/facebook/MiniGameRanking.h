#pragma once

#include "core/LocalData.h"
#include "framework/MiniGameController.h"
#include "framework/facebook/FacebookRanking.h"

#include <cmath>

namespace framework {

// Ranks the manager and his friends by any score that the server keeps of them.
class MiniGameRanking : public MiniGameController {
public:
    static constexpr Millis UPDATE_DELAY = 10min;

    using MiniGameController::MiniGameController;

    // The manager's score may be newer than what the server has.
    Promise<FacebookRanking> getRanking(std::string field, double myScore = NAN, Millis maxAge = UPDATE_DELAY);
    // Whether any score has changed since the last look.
    Promise<> checkChanges(std::string field);

protected:
    void construct() override;

private:
    using Items = std::vector<Ref<FacebookRankingItem>>;
    // Kept from one ranking to the next, and the positions with it.
    struct Scores : Object {
        Items items;
        double loaded = NAN;
        std::optional<Promise<>> loading;
    };

    Scores& scoresOf(const std::string& field);
    Promise<> load(std::string field);
    bool isMe(const FacebookFriend& person) const;
    Ref<FacebookRankingItem> findMine(const Items& items) const;
    FacebookRanking rank(Items& items, double myScore) const;

    std::map<std::string, Ref<Scores>> _scores;
    Ref<LocalData> _shared;
};

}
