#pragma once

#include "framework/MiniGameController.h"

#include <array>

namespace framework {

// Loads the game, from the first frame until it is ready, and reboots it.
class MiniGameBoot : public MiniGameController {
public:
    using MiniGameController::MiniGameController;

    static inline bool LOG_CONFIG = true;

    // Resolves when the game is ready. After a failure the manager is asked what to do, and the game reboots.
    Promise<> load();

    // Merges values from the server, which take precedence over the configuration.
    void addConfig(const Value& json);

    // Loads the texts of a language, by default the member's. If that fails, the fallback language is loaded, unless
    // canFallback is false; if that fails too, the texts stay unchanged.
    Promise<> loadLanguage(std::string language = {}, bool canFallback = true);
    bool isValidLang(std::string_view language) const;
    // If the game lacks the member's language, returns options.langFallback, which may be empty.
    std::string getMemberLanguage() const;

    // Ends the game, but not the program.
    Promise<> shutdown();
    // Starts the game again. The promise never completes.
    Promise<> reboot();
    // Reboots because the server demands it. Rejects with the cause when the last run has also ended that way before
    // the game was ready.
    Promise<> rebootOnDemand(Failure cause);

protected:
    void construct() override;

private:
    enum Step { Config, Assets, Login, Logged };

    void warnOfTesting(); // if a release build has dangerous testing values
    Promise<> loadAll();
    Promise<> loadInit();
    Promise<> initDisplay();
    Promise<> initConfig();
    void mergeConfig(Value files);
    void initServer();
    void configureServices();
    // Without a required connection, asks the manager until there is one, and reboots.
    Promise<> withNetwork();

    Promise<> validateBuild();
    Promise<> requireUpdate(std::string versions); // completes only in a web page; `versions` ends the message
    Promise<> recommendUpdate();
    void goUpdate();
    Promise<> login();
    Promise<> askConsent();
    Promise<> connect();
    Promise<> loadLogged(); // what depends on the member
    void initAfterLogin();
    Promise<> loadAssets();
    Promise<> onLoadComplete();
    void onAuthReady(); // the last step of the boot, which starts the game
    Promise<> onLoadError(Failure error);
    Promise<> showSupport(std::string code); // after an error with this code

    void progress(Step step, double progress);
    std::string getLangFallback() const;
    // Returns the text of a key, or `usual` if no language with that text is loaded.
    std::string text(std::string_view key, std::string_view usual) const;

    std::array<double, 4> _progress {};
    double _started = 0; // when the boot began, in milliseconds since 1970
    double _left = 0; // when the program was last deactivated, in milliseconds since 1970
    bool _rebooting = false;
    std::string _language; // the one that loadLanguage() was last called for
    Deferred<> _never;
};

}
