#pragma once

#include "services/ExternalBaseAPI.h"

namespace services {

// Asks the player to accept the terms of use and the privacy policy. Without a `privacy` block in the configuration
// nothing is asked.
class PrivacyAPI : public ExternalBaseAPI {
public:
    // What the dialogs need of the game.
    struct Game {
        Stage* stage = nullptr; // above the game
        Lang* lang = nullptr;
        Fn<void()> goSupport;
        std::string name;
        std::string developer;
    };

    virtual void init(const Value& /*cfg*/) { }
    virtual bool requiresConsent() const { return false; }
    // True once the player has accepted, false when nothing had to be asked.
    virtual Promise<bool> promptConsent(const Game& game);
};

}
