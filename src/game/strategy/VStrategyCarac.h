#pragma once

#include "game/strategy/StrategyCarac.h"
#include "game/view/VItem.h"
#include "ui/SelectOf.h"
#include "ui/Slider.h"

namespace game {

// A setting of a game plan, as a slider with its value or as a choice. Null is a line between two groups of them. Each
// change goes into the plan at once, and counts as a tap on the row.
class VStrategyCarac : public RowOf<StrategyCarac, VItem> {
public:
    void setW(double w) override;
    void setH(double h) override;

protected:
    void construct() override;
    void show(const Ref<StrategyCarac>& carac) override;

private:
    void showSlider();
    void showChoice();
    void showSubstitution();
    static void fill(SelectOf<std::string>& choice, const std::vector<std::string>& texts, int selected, bool editable);
    // What the choice can be, in its order.
    std::vector<double> values() const;
    std::string textOf(double value) const;
    void sliderChangeHandler(double progress);
    void selectChangeHandler();
    // Sets the steps of the slider, too.
    std::string getValueLabel();
    void dispatchClick();

    Ref<StrategyCarac> _carac;
    Text* _name = nullptr;
    Ref<Slider> _slider;
    Ref<Text> _value;
    Ref<SelectOf<std::string>> _choice;
    Ref<SelectOf<std::string>> _choice2; // who comes on
};

}
