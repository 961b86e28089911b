#pragma once

#include "game/CCache.h"
#include "game/achievement/Achievement.h"

namespace game {

// The goals of the manager and their rewards. The platform's game service hears of each step that he has reached.
class CAchievement : public CCache<std::vector<Ref<Achievement>>> {
public:
    using Achievements = std::vector<Ref<Achievement>>;

    explicit CAchievement(CMain& root)
        : CCache(root)
    {
        _cacheMaxAge = 0;
    }

    // Those with a reward to claim come first.
    Promise<Achievements> getAchievements();
    Promise<Achievements> loadAchievements();
    Promise<Ref<Achievement>> completeAchievement(Ref<Achievement> achievement);
    // So many rewards wait.
    void handleNewAchievements(int count);
    Promise<> syncGamecenter();

private:
    Promise<> sync(Achievements achievements);
    static int countWaiting(const Achievements& achievements);
};

}
