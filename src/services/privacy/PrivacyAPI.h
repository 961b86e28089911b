#pragma once

#include "core/LocalData.h"
#include "core/windows/Alert.h"
#include "services/ExternalBaseAPI.h"

namespace services {

// Asks the manager to accept the terms of use ("tou") and the privacy policy ("pp"), or "both" at once, and remembers
// which versions he accepted. Without a `privacy` block in the configuration nothing is asked.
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

    // Of the maker, for the pages that the configuration doesn't name.
    std::string site;

    void init(const Value& cfg);
    bool requiresConsent() const;
    // True once the manager has accepted, false when nothing had to be asked. It never ends for a manager whose data
    // was deleted, as long as there is no network to restore it.
    Promise<bool> promptConsent(Game game);

    // When the manager's data was deleted; 0 when it was not.
    double isDeleted() const;
    // Since the manager accepted.
    bool isUpdated(const std::string& type) const;
    bool isAccepted(const std::string& type) const;
    void consent(const std::string& type, double version);
    void deleteData();
    // With a way back as long as there is time.
    void showDeleted(const Game& game, Millis time = 0ms, Fn<void()> restore = {});

protected:
    void construct() override;

private:
    Promise<bool> prompt(std::string type);
    Promise<bool> openDialog(std::string type);
    void showSupport(const Game& game, const Ref<Alert>& alert, const std::string& text);
    void openPage(const std::string& type);

    Ref<LocalData> _shared;
    Value _config;
    Game _game;
    const Deferred<bool> _never;
};

}
