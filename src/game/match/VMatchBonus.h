#pragma once

#include "game/Forward.h"
#include "ui/Container.h"
#include "ui/Given.h"
#include "ui/Slider.h"

namespace game {

// What the club pays its players for a match, as a share of the highest bonus, and what that brings.
class VMatchBonus : public Container {
public:
    struct Data {
        Given<Ref<Team>> team {};
        // From 0 to 1. Without it the club pays no bonuses, and this is hidden.
        Given<Fn<void(double bonus)>> matchBonusFn {};
    };

    void setup(const Data& data);
    void setW(double w) override;
    // What was set a moment ago, at once.
    void save();

protected:
    void construct() override;

private:
    Ref<VHeaderCurrency> addGauge(const std::string& type);
    void show();
    void showFigures();
    void send();

    Ref<Team> _team;
    Fn<void(double bonus)> _matchBonusFn;
    Handle _onTeam;
    Handle _onMoved;

    Ref<Text> _title;
    Ref<VHeaderCurrency> _effect;
    Ref<VHeaderCurrency> _cost;
    Ref<Slider> _slider;
};

}
