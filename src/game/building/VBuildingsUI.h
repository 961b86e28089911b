#pragma once

#include "game/building/MapData.h"
#include "ui/Button.h"
#include "ui/Container.h"
#include "ui/Timer.h"

namespace game {

class VAdvice;
class VBuildingActions;

// The controls above the map: the club's resources, buttons for other screens, and the actions for the selected
// building. On another club's map, only its name and the button that leads home show.
class VBuildingsUI : public Container {
public:
    void setup(const MapData& data);
    void cleanup() override;
    void resize(double width, double height) override;
    // Animates the special offer.
    void enterFrame(double seconds);

    bool full() const { return _full; } // false during the first steps of the tutorial, when few controls show
    bool tuto() const { return _tuto; } // whether the map is simplified for a step of the tutorial
    VBuildingActions& actions() const { return *_actions; }
    VAdvice& advice() const { return *_advice; }
    VBuildingsCurrency& money() const { return *_money; }
    VBuildingsCurrency& premium() const { return *_premium; }
    VChat& chat() const { return *_chat; }
    Button& matchButton() const { return *_matchButton; }

protected:
    void construct() override;

private:
    void addGauges();
    void addButtons();
    void addGift();

    void showParts();
    void showBesideChat(); // hides what the open chat would cover
    void updateCurrencies();
    void updateMoney();
    void updateRanking();
    void updateGift();
    void updateNotifications();

    Text* _teamName = nullptr;
    VBuildingsCurrency* _fans = nullptr;
    VBuildingsCurrency* _money = nullptr;
    VBuildingsCurrency* _premium = nullptr;
    VBuildingsCurrency* _builders = nullptr;
    VBuildingsCurrency* _ranking = nullptr;

    Ref<Button> _homeButton;
    Ref<Button> _matchButton;
    Ref<Button> _messageButton;
    Ref<Button> _achievementsButton;
    Ref<Button> _optionsButton;
    Ref<Button> _friendsButton;
    Ref<Button> _newsButton;
    Ref<Button> _giftButton;
    VNotification* _matchNotification = nullptr;
    VNotification* _messageNotification = nullptr;
    VNotification* _achievementsNotification = nullptr;
    VNotification* _chatNotification = nullptr;
    VChat* _chat = nullptr;

    Ref<Timer> _giftTimer;
    Image* _giftLight = nullptr;
    double _giftTime = 0; // seconds since the special offer began to show
    Handle _giftEnd;
    Scope _onTeam;
    VBuildingActions* _actions = nullptr;
    VAdvice* _advice = nullptr;

    Ref<Team> _team;
    bool _home = false;
    bool _full = false;
    bool _tuto = false;
    std::string _newsId; // picture of the news button; empty for the usual one
};

}
