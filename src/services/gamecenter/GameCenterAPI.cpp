/*
 * Answers the base class's calls with a promise that is already rejected as "not supported", so a
 * game without a store service gets a failure it can handle instead of waiting.
 */
#include "services/gamecenter/GameCenterAPI.h"

#include "core/Err.h"

namespace services {

static Rejection unsupported() { return rejectedWith(Err::GAMECENTER_NOTSUPPORTED); }

Promise<GameCenterPlayer> GameCenterAPI::login(bool) { return unsupported(); }
Promise<> GameCenterAPI::logout() { return unsupported(); }
Promise<> GameCenterAPI::showLeaderboard(std::string) { return unsupported(); }
Promise<> GameCenterAPI::showAchievements() { return unsupported(); }
Promise<> GameCenterAPI::unlockAchievement(const std::string&) { return unsupported(); }
Promise<> GameCenterAPI::submitScore(const std::string&, int) { return unsupported(); }

}
