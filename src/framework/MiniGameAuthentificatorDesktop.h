#pragma once

#include "core/LocalData.h"
#include "framework/MiniGameAuthentificator.h"

namespace framework {

// For computers with several players: asks who plays, and stores the login until the manager logs out.
class MiniGameAuthentificatorDesktop : public MiniGameAuthentificator {
public:
    // The service at accountUrl, which ends with "/", exchanges an email address and a password for a login code.
    // Without it, the login by email fails.
    explicit MiniGameAuthentificatorDesktop(MiniGame& root, std::string accountUrl = {});

    Promise<> login() override;
    Promise<> postLogin() override; // stores the login that the server has accepted
    Value getConnectParameters(bool isFirstConnection) override;
    void reset() override { deleteStoredLogin(); }

private:
    // Shows the ways to log in. Returns false when the chosen one has failed.
    Promise<bool> chooseLogin();
    Promise<> loginWithFacebook();
    // Takes name and language from the social network. Returns false when that fails.
    Promise<bool> loadProfile();
    Promise<> loginWithEmail();
    Promise<> loginWithCode();
    Promise<> loginAnew() { return resolvedWith(); } // without a login, the server creates an account

    // Returns the translated text, or `usual` if there is none.
    std::string text(std::string_view key, std::string_view usual) const;
    void setLogin(const std::string& memberId, const std::string& code);
    void deleteStoredLogin();

    std::string _accountUrl;
    Ref<LocalData> _shared;
};

}
