#pragma once

#include "framework/MiniGameController.h"

namespace framework {

// Identifies the manager by what this device has stored. Also links accounts of other services, with which he can load
// his game on another device.
class MiniGameAuthentificator : public MiniGameController {
public:
    using MiniGameController::MiniGameController;

    // Called at the start of the boot.
    virtual void init() { }
    // Completes when the member's record contains what the connect request needs.
    virtual Promise<> login();
    // Called when the server has accepted the log-in.
    virtual Promise<> postLogin() { return resolvedWith(); }
    // Called when the game is loaded. Must not reject, since the boot would fail.
    virtual Promise<> onReady() { return resolvedWith(); }
    // `isFirstConnection` is false when the game connects again after its session has expired.
    virtual Value getConnectParameters(bool isFirstConnection);
    // Forgets the log-in that this device has stored.
    virtual void reset() { }

    // Link and unlink accounts of other services. With `force`, a manager who has refused to log in before is asked
    // again. Each rejects with "cancelled" when the manager declines. If the account already has a game, the manager
    // may choose that one, and the program reboots into it. When unlinking, he may choose to sign out on this device
    // only.
    Promise<> linkGamecenter(bool force = false);
    Promise<> unlinkGamecenter();
    Promise<> linkFacebook(bool force = false);
    Promise<> unlinkFacebook();
    Promise<> appleSignIn(bool force = false);
    Promise<> appleSignOut();
    // Removes the link between this device and the account on the server.
    Promise<> unlinkDevice();

protected:
    Promise<> linkGamecenter(Promise<GameCenterPlayer> signingIn);
    // `login` is the id of the manager's account at the service, and `verif` the token that proves it.
    Promise<> link(std::string service, std::string login, std::string verif = {});
    // Asks the manager first. The link stays if he chooses to sign out on this device only.
    Promise<> unlink(std::string service);

private:
    // Returns what has led the manager to the game, such as an advertisement.
    Value source() const;
};

}
