#pragma once

#include "core/LocalData.h"
#include "core/windows/Alert.h"
#include "services/ExternalBaseAPI.h"

namespace services {

// Asks the manager to accept the terms of use ("tou") and the privacy policy ("pp"), or "both" at once, and remembers
// which versions he accepted. Without a `privacy` block in the configuration nothing is asked.
class PrivacyAPI : public ExternalBaseAPI {
public:
    // The parts of the game that the dialogs use.
    struct Game {
        Stage* stage = nullptr; // the stage above the game
        Lang* lang = nullptr;
        Fn<void()> goSupport;
        std::string name;
        std::string developer = "Tarvonic";
    };

    // Takes the versions of "tou" and "pp" that the manager has accepted elsewhere, or 0.
    explicit PrivacyAPI(double initialTouVersion = 0, double initialPPVersion = 0);

    // The maker's web site, without a slash at the end. Its pages are used where the configuration names none. Must be
    // set before init().
    std::string site;

    void init(const Value& privacySettings);
    // True when "both" isn't accepted (see isAccepted()) and the configuration's `mode` isn't empty, or when the
    // manager's data was deleted and there is no connection to restore it. The versions of "tou" and "pp" don't count
    // here.
    bool requiresConsent() const;
    // Returns true after the manager has accepted, false when there was nothing to accept or asking failed. When both
    // texts are asked about separately, the result is that of the privacy policy. Never completes when the manager's
    // data was deleted and there is no connection to restore it.
    Promise<bool> promptConsent(Game game);
    // Calls init() and promptConsent(), for a game without the framework's boot.
    Promise<bool> checkLegacy(const Value& privacySettings, Game game);

    // Returns when the manager's data was deleted, in milliseconds since 1970, or 0 if it wasn't since his last
    // consent.
    double isDeleted() const;
    // True when there is a newer version than the manager has accepted. Without any consent, that is version 0.
    bool isUpdated(const std::string& type) const;
    // True when isUpdated() is false and the manager's data wasn't deleted since he last accepted.
    bool isAccepted(const std::string& type) const;
    // Remembers that the manager has accepted this version, and returns true.
    bool consent(const std::string& type, double version);
    // Does the same for a consent that was given elsewhere. Returns false if the manager's data was deleted since.
    bool initialConsent(const std::string& type, double version);
    // Remembers that the manager's data was deleted. Deletes nothing itself.
    void deleteData();
    // Tells the manager that his data is deleted. If there is `time` left to restore it, offers that, too.
    void showDeleted(const Game& game, Millis time = 0ms, Fn<void()> restore = {});
    // What is stored: when the data was `deleted`, and for each text the accepted `version`, the `date` of that and
    // when it was `deleted`. Dates are in milliseconds since 1970.
    const Value& settings() const { return _shared->data(); }

private:
    // Opens the dialog unless the text is accepted already. Returns whether the dialog was needed.
    Promise<bool> prompt(std::string type);
    Promise<bool> openDialog(std::string type);
    // Shows this message, with a button that leads to the support.
    void showSupport(const Game& game, const Ref<Alert>& alert, const std::string& text);

    void openPage(const std::string& type);

    const Ref<LocalData> _shared;
    Value _config;
    Game _game;
    const Deferred<bool> _never;
};

}
