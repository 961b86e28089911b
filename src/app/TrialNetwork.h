#pragma once

#include "app/TrialAccount.h"
#include "services/facebook/FacebookExtension.h"

namespace app {

// Stands in for the social network: the manager's own server answers for it, and its dialogs say so.
class TrialNetwork : public FacebookExtension {
public:
    explicit TrialNetwork(Ref<TrialAccount> account);

    bool isSupported() const override { return true; }

    bool isLoggedIn() const override;
    Token token() const override;
    Promise<> login(std::vector<std::string> permissions) override;
    void logout() override;

    Promise<> showRequest(std::vector<std::string> recipients, std::string message, std::string objectId) override;
    bool canShare() const override { return true; }
    Promise<std::string> share(std::string url, std::string ref, std::vector<std::string> people) override;

private:
    const Ref<TrialAccount> _account;
    const Ref<LocalData> _granted; // what the game may do there
};

}
