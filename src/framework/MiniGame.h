#pragma once

#include "core/Deferred.h"
#include "framework/Forward.h"
#include "framework/MiniGameOptions.h"
#include "framework/MiniGameTesting.h"

namespace framework {

// The root of a running game: options, texts, configuration and one controller for each task. Each boot makes a new
// one. A game sets its options in the constructor and replaces controllers by overriding their create functions.
class MiniGame : public Object {
public:
    MiniGame(double buildNumber, Ref<ExternalAPI> hub, std::string gameName = "Game");
    ~MiniGame() override;

    // Resolves when the game is ready. After a failure the manager is asked what to do, and the game reboots.
    Promise<> init();

    const std::string name;
    const std::string developer = "Tarvonic";
    const double build;
    std::string buildHash;
    MiniGameOptions options;
    Ref<MiniGameTesting> testing;
    Lang lang { "none" };
    // Values set before the boot take precedence over the configuration's files.
    Value config = Value::record();

    Ref<MiniGamePolling> polling;
    Ref<MiniGameMember> member;
    Ref<MiniGameBoot> booter;
    Ref<MiniGameDisplay> display;
    Ref<MiniGameAssets> assets;
    Ref<MiniGameSound> sounds;
    Ref<MiniGameUI> ui;
    Ref<MiniGameRanking> ranking;
    Ref<MiniGamePayments> payments;
    Ref<MiniGameFacebook> facebook;
    Ref<MiniGamePush> push;
    Ref<MiniGameTutorial> tutorial; // null unless the game creates one
    Ref<MiniGameErrors> errors;
    Ref<MiniGameServer> server;

    ExternalAPI& external() const;
    MiniGameTheme& theme() const;
    void setTheme(Ref<MiniGameTheme> theme); // does not change views that exist already
    virtual Ref<MiniGameTheme> createTheme(const std::string& language);

    Promise<> save(); // stores the manager's record here and on the server
    std::string serverId() const;
    // Empty before the member is known.
    std::string memberId() const;
    bool isTestingAllowed() const;

    // Opens the support page, and sends the log to the server.
    void goSupport();
    void goForum();
    void goUrl(const std::string& url);

protected:
    void construct() override;
    void onDispose() override;

    virtual Ref<MiniGamePolling> createPolling();
    virtual Ref<MiniGameMember> createMember();
    virtual Ref<MiniGameBoot> createBooter();
    virtual Ref<MiniGameDisplay> createDisplay();
    virtual Ref<MiniGameAssets> createAssets();
    virtual Ref<MiniGameSound> createSounds();
    virtual Ref<MiniGameUI> createUI();
    virtual Ref<MiniGameRanking> createRanking();
    virtual Ref<MiniGamePayments> createPayments();
    virtual Ref<MiniGameFacebook> createFacebook();
    virtual Ref<MiniGamePush> createPush();
    virtual Ref<MiniGameTutorial> createTutorial();
    virtual Ref<MiniGameErrors> createErrors();
    virtual Ref<MiniGameServer> createServer();

    // Steps of the boot that a game can add to, in their order.
    virtual void setConfig(Value cfg) { config = std::move(cfg); } // called again for each later change
    virtual Promise<> loadConnected() { return resolvedWith(); } // after the login
    virtual Promise<> loadSetup() { return resolvedWith(); } // after loadConnected() and the required assets
    virtual void ready(); // starts the game; each game overrides this

private:
    friend class MiniGameBoot;

    void openPage(std::string url, bool withServer);

    Ref<ExternalAPI> _external;
    Ref<MiniGameTheme> _theme;
};

}
