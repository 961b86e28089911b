#pragma once

#include "framework/MiniGameController.h"

namespace framework {

// Says who the manager is: by what this device keeps of him. It also links his accounts of other services, by which he
// finds his game again on another device.
class MiniGameAuthentificator : public MiniGameController {
public:
    using MiniGameController::MiniGameController;

    // At the start of the boot.
    virtual void init() { }
    // Ends when the member's record says who connects.
    virtual Promise<> login();
    // When the server has answered.
    virtual Promise<> postLogin() { return resolvedWith(); }
    // When the game stands. Never fails.
    virtual Promise<> onReady() { return resolvedWith(); }
    virtual Value getConnectParameters(bool isFirstConnection);
    virtual void reset() { }

    // Each fails with "cancelled" when the manager changes his mind. An account that has a game already may end in a
    // reboot into that game.
    Promise<> linkGamecenter(bool force = false);
    Promise<> unlinkGamecenter();
    Promise<> linkFacebook(bool force = false);
    Promise<> unlinkFacebook();
    Promise<> appleSignIn(bool force = false);
    Promise<> appleSignOut();
    // The server forgets this device.
    Promise<> unlinkDevice();

protected:
    Promise<> linkGamecenter(Promise<GameCenterPlayer> signingIn);
    Promise<> link(std::string service, std::string login, std::string verif = {});
    Promise<> unlink(std::string service);

private:
    Value source() const;
};

}
