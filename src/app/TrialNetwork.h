#pragma once

#include "app/TrialAccount.h"
#include "services/facebook/FacebookExtension.h"

namespace app {

// A substitute for the social network, answered by the manager's own server. Its dialogs say so.
class TrialNetwork : public FacebookExtension {
public:
    explicit TrialNetwork(Ref<TrialAccount> account);

    bool isSupported() const override { return true; }

    bool isLoggedIn() const override;
    Token token() const override;
    Promise<> login(std::vector<std::string> permissions) override;
    void logout() override;

    Promise<> showRequest(std::vector<std::string> recipients, std::string message, std::string data) override;
    bool canShare() const override { return true; }
    // Only asks the manager: nothing is posted, and the id of the post is made up.
    Promise<std::string> share(std::string url, std::string ref, std::vector<std::string> people) override;

private:
    const Ref<TrialAccount> _account;
    const Ref<LocalData> _granted; // permissions that the manager has granted the game
};

}
