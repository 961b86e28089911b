#pragma once

#include "game/Forward.h"
#include "ui/Container.h"
#include "ui/IfGiven.h"
#include "ui/Slider.h"

namespace game {

// A slider for the bonus that the players get for a match, as a share of the highest one. Shows the cost and the
// effect.
class VMatchBonus : public Container {
public:
    struct Data {
        IfGiven<Ref<Team>> team {};
        // Saves the bonus, from 0 to 1. Without this function the club pays no bonuses, and the slider is hidden.
        IfGiven<Fn<void(double bonus)>> matchBonusFn {};
    };

    void setup(const Data& data);
    void setW(double w) override;
    // Saves a change now that would otherwise be saved a moment after the last move of the slider.
    void save();

protected:
    void construct() override;

private:
    Ref<VHeaderCurrency> addGauge(const std::string& type);
    void show();
    void showFigures();
    void send(); // calls matchBonusFn if the bonus has changed

    Ref<Team> _team;
    Fn<void(double bonus)> _matchBonusFn;
    Handle _onTeam;
    Handle _onMoved; // live while a change waits to be saved

    Ref<Text> _title;
    Ref<VHeaderCurrency> _effect;
    Ref<VHeaderCurrency> _cost;
    Ref<Slider> _slider;
};

}
