#pragma once

#include "game/CCache.h"
#include "game/achievement/Achievement.h"

namespace game {

// Loads the manager's achievements and claims their rewards. Each step is also reported to the platform's game
// service once its reward is claimed.
class CAchievement : public CCache<std::vector<Ref<Achievement>>> {
public:
    using Achievements = std::vector<Ref<Achievement>>;

    explicit CAchievement(CMain& root)
        : CCache(root)
    {
        _cacheMaxAge = 0; // always asks the server
    }

    // Both do the same: they ask the server, and return all achievements. Those whose reward can be claimed come first.
    Promise<Achievements> getAchievements();
    Promise<Achievements> loadAchievements();
    // Claims the reward of the achievement's present step. Returns the same object, updated.
    Promise<Ref<Achievement>> completeAchievement(Ref<Achievement> achievement);
    // Shows that `count` rewards can be claimed, with a sound if there are more than before.
    void handleNewAchievements(int count);
    // Loads the achievements. If the platform's game service is connected, reports to it all steps before the present
    // ones, and the number of fans.
    Promise<> syncGamecenter();

private:
    Promise<> sync(Achievements achievements);
    static int countWaiting(const Achievements& achievements);
};

}
