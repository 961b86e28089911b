#pragma once

#include "core/Deferred.h"
#include "core/Err.h"
#include "services/Forward.h"

namespace services {

// The game services as the system offers them. What the manager refuses and what fails rejects with the reason. By
// itself there are none.
class GameCenterExtension : public Object {
public:
    enum class Service { GooglePlay, Apple };
    struct Player {
        std::string id;
        std::string displayName;
    };

    virtual bool isSupported() const { return false; }
    virtual bool isSupported(Service) const { return false; }
    // What Google's needs besides.
    virtual bool hasPlayServices() const { return false; }
    // Once in the life of the program.
    virtual Promise<> setUp(Service) { return unsupported(); }

    virtual bool isSignedIn() const { return false; }
    virtual Promise<> signIn() { return unsupported(); }
    // In a window over the game, in which the manager may take his time or give up.
    virtual bool signsInOverGame() const { return false; }
    virtual Promise<Player> loadPlayer() { return unsupported(); }
    // False when the manager is still signed in.
    virtual bool disconnect() { return true; }
    virtual Promise<> signOut() { return unsupported(); }

    // Each ends when it is closed.
    virtual Promise<> showLeaderboard(std::string /*id*/) { return unsupported(); }
    virtual Promise<> showAchievements() { return unsupported(); }

    virtual bool hasAchievements() const { return false; }
    virtual void unlockAchievement(const std::string& /*id*/) { }
    virtual Promise<> submitScore(const std::string& /*leaderboard*/, int /*score*/) { return unsupported(); }

private:
    static Rejection unsupported() { return rejectedWith(Err::GAMECENTER_NOTSUPPORTED); }
};

}
