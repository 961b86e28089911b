#pragma once

#include "game/view/VItem.h"

namespace game {

// A line of the bill in VSalariesPayed: a text and an amount of money.
class VSalariesPayedItem : public VItem {
public:
    void show(const std::string& text, const std::string& amount);
    void setShaded(bool shaded) { background()->setVisible(shaded); }
    void setW(double w) override;

protected:
    void construct() override;

private:
    Ref<Text> _title;
    Ref<IconLabel> _amount;
};

}
