#pragma once

#include "core/Deferred.h"
#include "core/Err.h"
#include "services/ExternalBaseAPI.h"
#include "services/gamecenter/GameCenterPlayer.h"

namespace services {

// The store's game services: the manager's account, leaderboards and achievements. This base class supports none.
class GameCenterAPI : public ExternalBaseAPI {
public:
    explicit GameCenterAPI(std::string type = {}, std::string idName = "gameCenterId")
        : _type(std::move(type))
        , _idName(std::move(idName))
    {
    }

    // Name of this kind of account, for linking accounts.
    const std::string& type() const { return _type; }
    // Name of the member's field that holds the manager's id.
    const std::string& idName() const { return _idName; }

    // Dispatched when a sign-in has succeeded or failed, and on logout.
    Signal<> signalLoginChanged { life() };

    // Texts of the dialog in which the manager can abort a slow sign-in.
    struct LongSignIn {
        std::string text = "Sign-in is abnormally long.";
        std::string title = "Sign-in";
        std::string abort = "Abort";
    };
    LongSignIn longSignIn;

    virtual bool isAvailable() const { return false; }
    virtual bool isConnected() const { return false; }
    // Unless forced, fails at once after a failed sign-in or a logout, even one in an earlier run, and doesn't ask the
    // manager again.
    virtual Promise<GameCenterPlayer> login(bool /*force*/ = false) { return unsupported(); }
    virtual Promise<> logout() { return unsupported(); }
    // Both promises are fulfilled when the window is closed.
    virtual Promise<> showLeaderboard(std::string /*id*/) { return unsupported(); }
    virtual Promise<> showAchievements() { return unsupported(); }

    // The ids are the game's own names, not the store's.
    virtual Promise<> unlockAchievement(const std::string& /*id*/) { return unsupported(); }
    virtual Promise<> submitScore(const std::string& /*id*/, int /*score*/) { return unsupported(); }

private:
    static Rejection unsupported() { return rejectedWith(Err::GAMECENTER_NOTSUPPORTED); }

    std::string _type;
    std::string _idName;
};

}
