#pragma once

#include "game/view/VPage.h"
#include "ui/Slider.h"
#include "ui/Timer.h"

namespace game {

// The manager chooses the morale of his squad; what each one earns follows from it.
class VFinance : public VPage {
public:
    struct Data {
        Given<Ref<Team>> team {};
        Given<double> sponsor {}; // a day
        Given<Fn<void(const Ref<Player>& player)>> selectPlayerFn {};
        Given<Fn<std::optional<Promise<>>(double moral)>> saveFn {}; // up to 100
    };

    void init() override;
    void setup(const Data& data);
    void update() override;
    // What the manager has not saved yet.
    std::optional<double> chosenMoral() const;

    // For the tutorial.
    const Ref<Text>& detail() const { return _detail; }
    const Ref<VHeaderCurrency>& total() const { return _total; }
    const Ref<Slider>& slider() const { return _slider; }
    const Ref<Button>& submit() const { return _save; }

protected:
    void layOut(Room inner) override;

private:
    Ref<VHeaderCurrency> addGauge(const std::string& type);
    void show();
    void onMoved();
    void showMoral(double moral);
    void showTotals();
    // Salaries stay for a while once they were changed.
    void showLock();

    Ref<Team> _team;
    double _sponsor = 0;
    Fn<std::optional<Promise<>>(double moral)> _saveFn;
    bool _moralChanged = false;
    Handle _onTeam;
    Handle _onUnlocked;
    Handle _onRows;

    Ref<ListOf<Player>> _players;
    Ref<VHeaderCurrency> _moral;
    Ref<Text> _detail;
    Ref<VHeaderCurrency> _total;
    Ref<Slider> _slider;
    Ref<Button> _save;
    Ref<Timer> _timer;
};

}
