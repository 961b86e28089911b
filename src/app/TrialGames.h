#pragma once

#include "app/TrialAccount.h"
#include "app/TrialBoard.h"
#include "services/gamecenter/GameCenterExtension.h"

namespace app {

// A substitute for a store's game services. Achievements and scores are stored on this computer. The leaderboards also
// list the manager's friends in the trial network.
class TrialGames : public GameCenterExtension {
public:
    // `achievements` has the ids of all achievements as keys: a kind, "_" and a step. Its values aren't used.
    TrialGames(Ref<TrialAccount> account, Value achievements);

    bool isSupported() const override { return true; }
    bool isSupported(Service service) const override { return service == Service::GooglePlay; }
    bool hasPlayServices() const override { return true; }
    Promise<> setUp(Service) override { return resolvedWith(); }

    bool isSignedIn() const override { return _isSignedIn; }
    Promise<> signIn() override;
    bool signsInOverGame() const override { return true; }
    Promise<Player> loadPlayer() override { return resolvedWith(Player { _account->id(), _account->name() }); }
    bool disconnect() override; // always succeeds, and returns true

    Promise<> showLeaderboard(std::string id) override;
    Promise<> showAchievements() override;

    bool hasAchievements() const override { return true; }
    void unlockAchievement(const std::string& id) override;
    // Replaces the last score, even by a lower one.
    Promise<> submitScore(const std::string& leaderboard, int score) override;

private:
    Promise<> show(const char* titleKey, const std::vector<TrialBoard::Row>& rows);
    // The stored data of the manager.
    Value& stored() { return _stored->data().at(_account->id()); }

    const Ref<TrialAccount> _account;
    const Value _achievements;
    const Ref<LocalData> _stored;
    bool _isSignedIn = false;
};

}
