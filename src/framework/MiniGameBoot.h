#pragma once

#include "framework/MiniGameController.h"

#include <array>

namespace framework {

// Brings the game from its first frame to the moment when it is ready, and starts it anew.
class MiniGameBoot : public MiniGameController {
public:
    using MiniGameController::MiniGameController;

    static inline bool LOG_CONFIG = true;

    // Resolves when the game is ready. After a failure the manager is asked what to do, and the game starts anew.
    Promise<> load();

    // What the server says in mid-run wins over the configuration.
    void addConfig(const Value& json);

    // The texts of that language, else of the member's. A language that is missing leaves the texts as they are.
    Promise<> loadLanguage(std::string language = {}, bool canFallback = true);
    bool isValidLang(std::string_view language) const;
    // Empty when the game has no such language.
    std::string getMemberLanguage() const;

    // Ends the whole game.
    Promise<> shutdown();
    // Starts anew; never settles.
    Promise<> reboot();
    // The same because the server wants it. When that comes to nothing twice in a row, it is a failure.
    Promise<> rebootOnDemand(Failure cause);

protected:
    void construct() override;

private:
    enum Step { Config, Assets, Login, Logged };

    void warnOfTesting();
    Promise<> loadAll();
    Promise<> loadInit();
    Promise<> initDisplay();
    Promise<> initConfig();
    void mergeConfig(Value files);
    Promise<> initServer();
    void configureServices();
    Promise<> withNetwork();
    Promise<> validateBuild();
    Promise<> requireUpdate(std::string versions);
    Promise<> recommendUpdate();
    void goUpdate();
    Promise<> login();
    Promise<> askConsent();
    Promise<> connect();
    Promise<> loadLogged();
    void initAfterLogin();
    Promise<> loadAssets();
    Promise<> onLoadComplete();
    void onAuthReady();
    Promise<> onLoadError(Failure error);

    void progress(Step step, double progress);
    std::string getLangFallback() const;
    std::string text(std::string_view key, std::string_view usual) const;

    std::array<double, 4> _progress {};
    double _started = 0;
    double _left = 0;
    bool _rebooting = false;
    Deferred<> _never;
};

}
