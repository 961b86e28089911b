#pragma once

#include "game/view/VItem.h"

namespace game {

// A line of the bill. Unlike other rows, it is not part of a list.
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
