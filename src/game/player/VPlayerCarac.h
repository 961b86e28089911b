#pragma once

#include "game/view/VItem.h"

namespace game {

// One figure of a player. His own club can raise a skill when he has points for it.
class VPlayerCarac : public VItem {
public:
    void setData(Ref<Object> item) override;
    void setW(double w) override;

protected:
    void construct() override;

private:
    void layOut();

    Text* _name = nullptr;
    IconLabel* _value = nullptr;
    Ref<Button> _raise;
};

}
