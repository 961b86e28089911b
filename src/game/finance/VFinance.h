#pragma once

#include "game/view/VPage.h"
#include "ui/Slider.h"
#include "ui/Timer.h"

namespace game {

// The page where the manager chooses the morale of his squad, from which the salaries follow.
class VFinance : public VPage {
public:
    static inline bool DETAILS_BLACK = false; // colour of detail(): black instead of white

    struct Data {
        IfGiven<Ref<Team>> team {};
        IfGiven<double> sponsor {}; // what the sponsor pays a day
        IfGiven<Fn<void(const Ref<Player>& player)>> selectPlayerFn {};
        IfGiven<Fn<std::optional<Promise<>>(double moral)>> saveFn {}; // `moral` is from 0 to 100
    };

    void init() override;
    void setup(const Data& data);
    // Shows changes of the club, and keeps a choice that isn't saved yet.
    void update() override;
    // Returns the morale that the manager has chosen but not saved.
    std::optional<double> chosenMoral() const;

    // Parts that the tutorial explains.
    const Ref<Text>& detail() const { return _detail; } // the sponsor's money and the salaries
    const Ref<VHeaderCurrency>& total() const { return _total; } // the sponsor's money less the salaries
    const Ref<Slider>& slider() const { return _slider; }
    const Ref<Button>& submit() const { return _save; }

protected:
    void layOut(Room inner) override;

private:
    Ref<VHeaderCurrency> addGauge(const std::string& type);
    void show();
    void onMoved();
    double choice() const; // the morale at which the slider stands, a whole number
    void showMoral(double moral);
    void showTotals();
    // Disables slider and button until the club may change its salaries again.
    void showLock();

    Ref<Team> _team;
    double _sponsor = 0;
    Fn<std::optional<Promise<>>(double moral)> _saveFn;
    bool _moralChanged = false; // since the last save
    Handle _onTeam;
    Handle _onUnlocked;
    Handle _onRows; // updates the players shortly after the slider has moved

    Ref<ListOf<Player>> _players;
    Ref<VHeaderCurrency> _moral;
    Ref<Text> _detail;
    Ref<VHeaderCurrency> _total;
    Ref<Slider> _slider;
    Ref<Button> _save;
    Ref<Timer> _timer;
};

}
