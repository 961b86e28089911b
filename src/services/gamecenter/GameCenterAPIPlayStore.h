/*
 * Adapts the mobile game services to Google's with two tables of ids and a check before the setup.
 * An id that has no entry gives an empty text, which GameCenterAPIMobile turns into an "unknown"
 * failure.
 */
#pragma once

#include "services/gamecenter/GameCenterAPIMobile.h"

namespace services {

// Google's game services, which use their own ids for leaderboards and achievements.
class GameCenterAPIPlayStore : public GameCenterAPIMobile {
public:
    // Both tables map the game's ids to Google's.
    GameCenterAPIPlayStore(Ref<GameCenterExtension> extension, Value leaderboardIds, Value achievementIds)
        : GameCenterAPIMobile(std::move(extension), "playstore", "playstoreId")
        , _leaderboardIds(std::move(leaderboardIds))
        , _achievementIds(std::move(achievementIds))
    {
    }

protected:
    Promise<> create() override
    {
        // Without the additional software the setup counts as failed, not as missing, so
        // isAvailable() is still true and login() rejects.
        return extension().hasPlayServices() ? GameCenterAPIMobile::create()
                                             : rejectedWith(Err::GAMECENTER_NOTSUPPORTED);
    }
    std::string getLeaderboardId(const std::string& id) const override
    {
        return std::string(_leaderboardIds[id].text());
    }
    std::string getAchievementId(const std::string& id) const override
    {
        return std::string(_achievementIds[id].text());
    }

private:
    const Value _leaderboardIds;
    const Value _achievementIds;
};

}
