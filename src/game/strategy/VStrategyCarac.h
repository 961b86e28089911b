#pragma once

#include "game/strategy/StrategyCarac.h"
#include "game/view/VItem.h"
#include "ui/SelectOf.h"
#include "ui/Slider.h"

namespace game {

// A row with a setting of a game plan, as a slider or a choice. A null item is a line between groups. Each change is
// written into the plan at once, selects the row and dispatches the list's signalClick.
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
    // A choice that can't be edited only contains the selected text.
    static void fill(SelectOf<std::string>& choice, const std::vector<std::string>& texts, int selected, bool editable);
    // Returns the values that can be chosen, in order.
    std::vector<double> values() const;
    std::string textOf(double value) const;
    void sliderChangeHandler(double progress);
    void selectChangeHandler();
    // Returns the text of the value, and sets the step of the slider.
    std::string getValueLabel();
    void dispatchClick();

    Ref<StrategyCarac> _carac;
    Text* _name = nullptr;
    Ref<Slider> _slider;
    Ref<Text> _value;
    Ref<SelectOf<std::string>> _choice; // the value, or the player who goes off in a substitution
    Ref<SelectOf<std::string>> _choice2; // the player who comes on in a substitution
};

}
