#pragma once

#include "core/LocalData.h"
#include "services/gamecenter/GameCenterAPI.h"
#include "services/gamecenter/GameCenterExtension.h"

namespace services {

// Game services on a phone. Remembers a failed sign-in, and a logout, as the manager's refusal. Achievements are
// unlocked one after the other, and scores submitted likewise.
class GameCenterAPIMobile : public GameCenterAPI {
public:
    GameCenterAPIMobile(Ref<GameCenterExtension> extension, std::string type, std::string idName = "gameCenterId")
        : GameCenterAPI(std::move(type), std::move(idName))
        , _extension(std::move(extension))
    {
    }

    // True on a supported device, even if the setup has failed.
    bool isAvailable() const override;
    bool isConnected() const override { return _extension->isSignedIn(); }
    Promise<GameCenterPlayer> login(bool force = false) override;
    Promise<> logout() override;
    Promise<> showLeaderboard(std::string id) override;
    Promise<> showAchievements() override;
    Promise<> unlockAchievement(const std::string& id) override;
    Promise<> submitScore(const std::string& id, int score) override;

protected:
    void construct() override;

    // Sets up the game services. Called once while the program runs; the setup continues when the object is disposed.
    virtual Promise<> create();
    // Return the store's id for a leaderboard or an achievement of the game; empty when the store has none.
    virtual std::string getLeaderboardId(const std::string& id) const { return id; }
    virtual std::string getAchievementId(const std::string& id) const { return id; }

    GameCenterExtension& extension() const { return *_extension; }

private:
    bool isAccepted() const { return !_shared->data()["loginRejected"]; }
    void setAccepted(bool accepted);
    Promise<GameCenterPlayer> signIn();
    Promise<GameCenterPlayer> loadPlayer();
    Promise<> signOut();
    Promise<> doUnlockAchievement(const std::string& id);
    Promise<> doSubmitScore(const std::string& id, int score);

    const Ref<GameCenterExtension> _extension;
    Ref<LocalData> _shared;
    std::optional<GameCenterPlayer> _player;
    // Each completes with the last call in its queue.
    Promise<> _unlocks = resolvedWith();
    Promise<> _scores = resolvedWith();
};

}
