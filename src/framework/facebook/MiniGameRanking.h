#pragma once

#include "core/LocalData.h"
#include "framework/MiniGameController.h"
#include "framework/facebook/FacebookRanking.h"

#include <cmath>

namespace framework {

// Ranks the manager and his friends by a score that the server stores for each of them.
class MiniGameRanking : public MiniGameController {
public:
    static constexpr Millis UPDATE_DELAY = 10min;

    using MiniGameController::MiniGameController;

    // Returns the ranking by a score. myScore may be newer than the server's value. NaN leaves the server's value, and
    // the result then has neither `me` nor `friendBeaten`. Scores are loaded again once they are older than maxAge.
    Promise<FacebookRanking> getRanking(std::string field, double myScore = NAN, Millis maxAge = UPDATE_DELAY);
    // Loads the scores. Resolves if any differs from those of the last call, which may be of an earlier run, or if
    // there was none; otherwise rejects.
    Promise<> checkChanges(std::string field);

protected:
    void construct() override;

private:
    using Items = std::vector<Ref<FacebookRankingItem>>;
    // The scores and positions of the last ranking.
    struct Scores : Object {
        Items items;
        double loaded = NAN; // time of the last load
        std::optional<Promise<>> loading;
    };

    Scores& scoresOf(const std::string& field);
    Promise<> load(std::string field);
    bool isMe(const FacebookFriend& person) const;
    Ref<FacebookRankingItem> findMine(const Items& items) const;
    FacebookRanking rank(Items& items, double myScore) const;

    std::map<std::string, Ref<Scores>> _scores;
    Ref<LocalData> _shared; // the scores at the last checkChanges()
};

}
