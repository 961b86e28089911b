#pragma once

#include "app/TrialAccount.h"
#include "app/TrialBoard.h"
#include "services/gamecenter/GameCenterExtension.h"

namespace app {

// Stands in for a store's game services. What the manager achieves is kept on this computer; his friends in the trial
// network stand on the leaderboards, too.
class TrialGames : public GameCenterExtension {
public:
    // The achievements are those that the game can unlock, each a kind, "_" and a step.
    TrialGames(Ref<TrialAccount> account, Value achievements);

    bool isSupported() const override { return true; }
    bool isSupported(Service service) const override { return service == Service::GooglePlay; }
    bool hasPlayServices() const override { return true; }
    Promise<> setUp(Service) override { return resolvedWith(); }

    bool isSignedIn() const override { return _isSignedIn; }
    Promise<> signIn() override;
    bool signsInOverGame() const override { return true; }
    Promise<Player> loadPlayer() override { return resolvedWith(Player { _account->id(), _account->name() }); }
    bool disconnect() override;

    Promise<> showLeaderboard(std::string id) override;
    Promise<> showAchievements() override;

    bool hasAchievements() const override { return true; }
    void unlockAchievement(const std::string& id) override;
    Promise<> submitScore(const std::string& leaderboard, int score) override;

private:
    Promise<> show(const char* title, const std::vector<TrialBoard::Row>& rows);
    // Of this manager.
    Value& kept() { return _kept->data().at(_account->id()); }

    const Ref<TrialAccount> _account;
    const Value _achievements;
    const Ref<LocalData> _kept;
    bool _isSignedIn = false;
};

}
