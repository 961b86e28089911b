#pragma once

#include "framework/MiniGameController.h"

namespace framework {

// How the game tells the server who the player is.
class MiniGameAuthentificator : public MiniGameController {
public:
    using MiniGameController::MiniGameController;

    // At the start of the boot.
    virtual void init() { }
    // Ends when the member has what the server must know.
    virtual Promise<> login() { return resolvedWith(); }
    // When the server has answered.
    virtual Promise<> postLogin() { return resolvedWith(); }
    // Before the game starts.
    virtual Promise<> onReady() { return resolvedWith(); }
    // The fields of the connect request.
    virtual Value getConnectParameters(bool isFirstConnection);
    virtual void reset() { }
};

}
