#pragma once

#include "framework/MiniGameController.h"

namespace framework {

// Loads and keeps the game's files.
class MiniGameAssets : public MiniGameController {
public:
    using MiniGameController::MiniGameController;

    virtual void init() { }
    virtual void setVersions(const Value& versions);

    // What a game needs at once, before its first screen, and after the log-in.
    virtual Promise<> loadImmediate() { return resolvedWith(); }
    virtual Promise<> loadRequired() { return resolvedWith(); }
    virtual Promise<> loadConnected() { return resolvedWith(); }

    // The texts of a language by their keys.
    virtual Promise<Value> loadLanguage(std::string language);

    // Whoever waits for a load fails with "rebooting".
    virtual Promise<> purge();
};

}
