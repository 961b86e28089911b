#pragma once

#include "core/Deferred.h"
#include "core/Err.h"
#include "services/ExternalBaseAPI.h"
#include "services/gamecenter/GameCenterPlayer.h"

namespace services {

// The store's game services: the manager's account there, leaderboards and achievements. By itself it supports none.
class GameCenterAPI : public ExternalBaseAPI {
public:
    explicit GameCenterAPI(std::string type = {}, std::string idName = "gameCenterId")
        : _type(std::move(type))
        , _idName(std::move(idName))
    {
    }

    // The name of the account in links between accounts.
    const std::string& type() const { return _type; }
    // The member's field for the manager's id.
    const std::string& idName() const { return _idName; }

    // After every attempt, and on logout.
    Signal<> signalLoginChanged { life() };

    // The question to a manager whom the store keeps waiting.
    struct LongSignIn {
        std::string text = "Sign-in is abnormally long.";
        std::string title = "Sign-in";
        std::string abort = "Abort";
    };
    LongSignIn longSignIn;

    virtual bool isAvailable() const { return false; }
    virtual bool isConnected() const { return false; }
    // Without force a manager who refused before is not asked.
    virtual Promise<GameCenterPlayer> login(bool /*force*/ = false) { return unsupported(); }
    virtual Promise<> logout() { return unsupported(); }
    // Each ends when it is closed.
    virtual Promise<> showLeaderboard(std::string /*id*/) { return unsupported(); }
    virtual Promise<> showAchievements() { return unsupported(); }
    virtual Promise<> unlockAchievement(const std::string& /*id*/) { return unsupported(); }
    virtual Promise<> submitScore(const std::string& /*id*/, int /*score*/) { return unsupported(); }

private:
    static Rejection unsupported() { return rejectedWith(Err::GAMECENTER_NOTSUPPORTED); }

    std::string _type;
    std::string _idName;
};

}
