#pragma once

#include "game/view/VItem.h"

namespace game {

class VFlag;

// A language by its code.
class VLangItem : public RowOf<Boxed<std::string>, VItem> {
public:
    // The country whose flag stands for a language.
    static std::string countryOf(const std::string& language);

    void setW(double w) override;

protected:
    void construct() override;
    void show(const Ref<Boxed<std::string>>& code) override;

private:
    Ref<IconLabel> _label;
    Ref<VFlag> _flag;
};

}
