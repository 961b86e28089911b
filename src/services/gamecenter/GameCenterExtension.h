#pragma once

#include "core/Deferred.h"
#include "core/Err.h"
#include "services/Forward.h"

namespace services {

// The system's game services. Calls reject with the reason when they fail or the manager refuses. This base class
// supports none.
class GameCenterExtension : public Object {
public:
    enum class Service { GooglePlay, Apple };
    struct Player {
        std::string id;
        std::string displayName;
    };

    virtual bool isSupported() const { return false; }
    virtual bool isSupported(Service) const { return false; }
    // True when the device has the additional software that Google's services need.
    virtual bool hasPlayServices() const { return false; }
    // Called once for as long as the program runs.
    virtual Promise<> setUp(Service) { return unsupported(); }

    virtual bool isSignedIn() const { return false; }
    virtual Promise<> signIn() { return unsupported(); }
    // True when the sign-in shows a window above the game, in which the manager can cancel.
    virtual bool signsInOverGame() const { return false; }
    virtual Promise<Player> loadPlayer() { return unsupported(); }
    // Returns false when the manager is still signed in and signOut() is needed.
    virtual bool disconnect() { return true; }
    virtual Promise<> signOut() { return unsupported(); }

    // Both promises are fulfilled when the window is closed.
    virtual Promise<> showLeaderboard(std::string /*id*/) { return unsupported(); }
    virtual Promise<> showAchievements() { return unsupported(); }

    virtual bool hasAchievements() const { return false; }
    virtual void unlockAchievement(const std::string& /*id*/) { }
    virtual Promise<> submitScore(const std::string& /*leaderboard*/, int /*score*/) { return unsupported(); }

private:
    static Rejection unsupported() { return rejectedWith(Err::GAMECENTER_NOTSUPPORTED); }
};

}
