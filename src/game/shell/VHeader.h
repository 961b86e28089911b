#pragma once

#include "game/Forward.h"
#include "ui/Action.h"
#include "ui/Container.h"
#include "ui/IfGiven.h"

namespace game {

// The bar above the pages, with buttons to go back and home, and counters of money and premium currency. Above the map,
// only the next match shows.
class VHeader : public Container {
public:
    struct Data {
        IfGiven<Ref<Team>> team {}; // the manager's club
        IfGiven<bool> full {}; // shows the whole bar, for pages
        // The buttons to go back and home. Null hides the button.
        IfGiven<Action> backFn {};
        IfGiven<Action> closeFn {};
        IfGiven<Action> moneyFn {};
        IfGiven<Action> premiumFn {};
    };
    void setup(const Data& data);
    void setW(double w) override;

    bool full() const { return _full; }
    VHeaderCurrency& money() const { return *_money; }
    VHeaderCurrency& premium() const { return *_premium; }
    VNextMatch& nextMatch() const { return *_nextMatch; }
    const Ref<Button>& closeButton() const { return _closeButton; }

protected:
    void construct() override;

private:
    void showMoney();

    Image* _background = nullptr;
    VHeaderCurrency* _money = nullptr;
    VHeaderCurrency* _premium = nullptr;
    VNextMatch* _nextMatch = nullptr;
    Ref<Button> _backButton;
    Ref<Button> _closeButton;

    Ref<Team> _team;
    bool _full = false;
    Handle _onMoney;
};

}
