#pragma once

#include "game/country/VFlag.h"
#include "game/view/VItem.h"

namespace game {

// A country by its code in a box.
class VCountryItem : public VItem {
public:
    void setData(Ref<Object> item) override;
    void setW(double w) override;

protected:
    void construct() override;

private:
    VFlag* _flag = nullptr;
    Ref<Text> _name;
};

}
