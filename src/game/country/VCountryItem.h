#pragma once

#include "game/country/VFlag.h"
#include "game/view/VItem.h"

namespace game {

// A row for a country, given by its code. It can't show column titles.
class VCountryItem : public RowOf<Boxed<std::string>, VItem> {
public:
    void setW(double w) override;

protected:
    void construct() override;
    void show(const Ref<Boxed<std::string>>& code) override;

private:
    VFlag* _flag = nullptr;
    Ref<Text> _name;
};

}
