/*
 * Shows a language in a list row, with the flag as the icon of a label that holds its name.
 */
#include "game/country/VLangItem.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/country/VFlag.h"
#include "ui/IconLabel.h"

namespace game {

std::string VLangItem::countryOf(const std::string& language)
{
    // Other codes pass unchanged, and VFlag may still map them: "fa" ends up as the picture
    // "flag_ir".
    return language == "en" ? "uk" : language == "ar" ? "sa" : language;
}

void VLangItem::construct()
{
    VItem::construct();
    _flag = make<VFlag>();
    // This is a copy, so the left alignment doesn't reach other labels of the theme.
    auto settings = G::theme().iconLabelSettingsWhite;
    settings.textSettings.horizontalAlign = settings.iconAlign = HorizontalAlign::Left;
    _label = put(G::theme().createIconLabel(_flag, " ", settings));
    _label->setPosition(G::theme().gap, half(h() - _label->h()));
}

void VLangItem::show(const Ref<Boxed<std::string>>& code)
{
    VItem::setData(code);
    _flag->setCountry(countryOf(code->value));
    _label->setText(G::lang().st(code->value, "lib.languages." + code->value));
    _label->label()->setColor(list()->isSelected(code) ? Theme::chosenColor : WHITE);
}

void VLangItem::setW(double w)
{
    VItem::setW(w);
    _label->setW(w - 2 * G::theme().gap);
}

}
