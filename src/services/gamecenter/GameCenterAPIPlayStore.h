#pragma once

#include "services/gamecenter/GameCenterAPIMobile.h"

namespace services {

// Those of Google, which know leaderboards and achievements by ids of their own.
class GameCenterAPIPlayStore : public GameCenterAPIMobile {
public:
    // From the game's id to theirs.
    GameCenterAPIPlayStore(Ref<GameCenterExtension> extension, Value leaderboardIds, Value achievementIds)
        : GameCenterAPIMobile(std::move(extension), "playstore", "playstoreId")
        , _leaderboardIds(std::move(leaderboardIds))
        , _achievementIds(std::move(achievementIds))
    {
    }

protected:
    Promise<> create() override
    {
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
