/*
 * Shows a country's picture from the atlas, or a neutral flag with a code on it if the atlas has
 * no such picture.
 */
#include "game/country/VFlag.h"

#include "game/CAssets.h"
#include "game/G.h"
#include "game/Theme.h"
#include "runtime/Text.h"
#include "ui/Image.h"
#include "ui/Text.h"

namespace game {

void VFlag::construct()
{
    Container::construct();
    _picture = &add<Image>(G::theme().texture("flag_any"));
    _code = put(G::theme().createTextBlackSmall());
    _code->setSize(_picture->width(), _picture->height());
    resize(_picture->width(), _picture->height());
    if (!NO_FLAGS)
        return;
    // VCountryItem takes the width of 0 as the sign to reserve no room.
    setScaleX(0);
    setW(0);
}

void VFlag::setCountry(const std::string& code)
{
    // Countries whose pictures have another name than their code.
    static const std::map<std::string, std::string> FLAGS { { "af", "za" }, { "gb", "uk" }, { "fa", "ir" } };
    // The table has lower-case keys, so "GB" becomes "gb", then "uk", and the picture is
    // "flag_uk". A code without an entry is used as it is.
    const auto lower = toLower(code);
    const auto found = FLAGS.find(lower);
    const auto& name = found == FLAGS.end() ? lower : found->second;
    const auto flag = G::assets().getAtlasTexture("main", "flag_" + name);
    _picture->setTexture(flag ? flag : G::theme().texture("flag_any"));
    _code->setText(name);
    _code->setVisible(!flag);
}

}
