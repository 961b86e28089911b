#pragma once

#include "core/LocalData.h"
#include "framework/MiniGameAuthentificator.h"

namespace framework {

// For computers that several managers share: asks who plays, and remembers him until he logs out.
class MiniGameAuthentificatorDesktop : public MiniGameAuthentificator {
public:
    // The account service gives a login code for an email address and a password.
    explicit MiniGameAuthentificatorDesktop(MiniGame& root, std::string accountUrl = {});

    Promise<> login() override;
    Promise<> postLogin() override;
    Value getConnectParameters(bool isFirstConnection) override;
    void reset() override { forget(); }

private:
    // False when that came to nothing, and the manager has to choose anew.
    Promise<bool> chooseLogin();
    Promise<> loginWithFacebook();
    Promise<bool> readProfile();
    Promise<> loginWithEmail();
    Promise<> loginWithCode();
    Promise<> loginAnew() { return resolvedWith(); }

    std::string text(std::string_view key, std::string_view usual) const;
    void become(const std::string& memberId, const std::string& code);
    void forget();

    std::string _accountUrl;
    Ref<LocalData> _shared;
};

}
