#pragma once

#include "game/view/VItem.h"

namespace game {

class VFlag;

// A language by its code in a box.
class VLangItem : public VItem {
public:
    // The country whose flag stands for a language.
    static std::string countryOf(const std::string& language);

    void setData(Ref<Object> item) override;
    void setW(double w) override;

protected:
    void construct() override;

private:
    Ref<IconLabel> _label;
    Ref<VFlag> _flag;
};

}
