#pragma once

#include "game/view/VItem.h"

namespace game {

class VFlag;

// A row for a language, given by its code.
class VLangItem : public RowOf<Boxed<std::string>, VItem> {
public:
    // Returns the code, for VFlag, of the country whose flag represents the language.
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
