#pragma once

#include "framework/MiniGameAuthentificator.h"
#include "services/gamecenter/GameCenterPlayer.h"

namespace framework {

// Also signs the manager in to the store's game services and links that account.
class MiniGameAuthentificatorGameCenter : public MiniGameAuthentificator {
public:
    using MiniGameAuthentificator::MiniGameAuthentificator;

    void init() override;
    Promise<> login() override;
    Promise<> onReady() override;
    Value getConnectParameters(bool isFirstConnection) override;

private:
    Promise<> signIn();

    std::optional<GameCenterPlayer> _player; // absent until the sign-in has succeeded
    std::optional<Promise<>> _signedIn; // also completes if the sign-in fails
};

}
