#pragma once

#include "core/Deferred.h"
#include "core/ObscenityFilter.h"
#include "framework/MiniGame.h"
#include "game/Forward.h"

namespace game {

class CReload;

// The root of the club manager. It creates its own versions of the framework's controllers at once, and the controllers
// of the features after the connection.
class CMain : public MiniGame {
public:
    explicit CMain(Ref<ExternalAPI> hub);
    ~CMain() override;

    bool loadCompleted = false; // whether the boot has ended
    Deferred<> loadDeferred; // resolves when the boot has ended

    // The manager's club; null until it is loaded. The club stays the same object when it is loaded anew.
    Ref<Team> team;

    Ref<CAssets> cassets;
    Ref<CErrors> cerrors;
    Ref<CFacebook> cfacebook;
    Ref<CPayments> cpayments;
    Ref<CPush> cpush;
    Ref<CSound> csounds;
    Ref<CServer> cserver;
    Ref<CTutorial> ctutorial;
    Ref<CUI> cui;

    Ref<CAchievement> cachievements;
    Ref<CAdvisor> cadvisor;
    Ref<CAuction> cauction;
    Ref<CBuilding> cbuilding;
    Ref<CChallenge> cchallenge;
    Ref<CChat> cchat;
    Ref<CField> cfield;
    Ref<CGears> cgears;
    Ref<CGuild> cguild;
    Ref<CHCup> chcup;
    Ref<CLeague> cleague;
    Ref<CMatch> cmatch;
    Ref<CMessage> cmessage;
    Ref<CPolling> cpolling; // asks the server regularly for what is new
    Ref<CRanking> cranking;
    Ref<CRecords> crecords;
    Ref<CReload> creload;
    Ref<CStatistics> cstatistics;
    Ref<CStrategy> cstrategy;
    Ref<CTeam> cteam;
    Ref<CTournament> ctournament;
    Ref<CWar> cwar;
    Ref<CWorldCup> cworldcup;
    ObscenityFilter obscenity;

    Ref<MiniGameTheme> createTheme(const std::string& language) override;

protected:
    void onDispose() override;

    Ref<MiniGameMember> createMember() override;
    Ref<MiniGameDisplay> createDisplay() override;
    Ref<MiniGameErrors> createErrors() override;
    Ref<MiniGameAssets> createAssets() final;
    virtual Ref<CAssets> createCAssets();
    Ref<MiniGamePayments> createPayments() override;
    Ref<MiniGameFacebook> createFacebook() override;
    Ref<MiniGamePush> createPush() override;
    Ref<MiniGameSound> createSounds() override;
    Ref<MiniGameServer> createServer() final;
    virtual Ref<CServer> createCServer();
    Ref<MiniGameTutorial> createTutorial() override;
    Ref<MiniGameUI> createUI() override;

    virtual Ref<CField> createField();
    virtual Ref<CMessage> createMessage();
    virtual Ref<CStatistics> createStatistics();
    virtual Ref<CStrategy> createStrategy();
    virtual Ref<CTeam> createTeam();

    // Creates the features' controllers, and lists them in the order in which they are disposed.
    void createControllers();
    void setConfig(Value cfg) override;
    Promise<> loadConnected() override; // creates the features' controllers; loads nothing yet
    void ready() override;

private:
    Lang::Filters langFilters() const; // format parameters of texts, as in {price:Money}
    // Loads the club. Lets the manager name a new one; otherwise shows the match whose link opened the game, and may
    // ask for a rating. Then starts the tutorial.
    Promise<> welcome();
    Promise<> showLinkedMatch();

    // Lets the root dispose a feature's controller at its own end: cguild = addController(make<CGuild>(*this));
    template <class T> Ref<T> addController(Ref<T> controller)
    {
        _controllers.push_back(controller);
        return controller;
    }

    std::vector<Ref<CController>> _controllers;
};

}
