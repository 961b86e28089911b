/*
 * Offers languages in a list below a picture. A click stores the code and closes the dialog, and
 * the caller then reads selectedLang. The layout serves the list first and gives the picture what
 * is left.
 */
#include "game/country/VLangDialog.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/country/VLangItem.h"
#include "game/view/placeInside.h"
#include "ui/Image.h"

namespace game {

constexpr double SMALLEST_GLOBE = 60;

void VLangDialog::init()
{
    VDialog::init();
    title->setText(G::lang().t("lib.options.language"));
    _globe = &add<Image>(G::theme().texture("menu_worldcup", "misc"));
    _lang = put(G::theme().createListOf<VLangItem>());
    _lang->select = [this](const Ref<Boxed<std::string>>& code) {
        // This must precede closing, because the caller reads the value afterwards.
        selectedLang = code->value;
        closeByUser();
    };
}

// The globe fills the space above the list.
void VLangDialog::layOut(Room inner)
{
    const double rows = _lang->count() * (_lang->itemHeight() + _lang->itemSpacing());
    // The call also shrinks inner to the rest. If the rows need 240 of a height of 400 and the gap
    // is 10, the globe gets 150.
    fill(*_lang, inner.takeBottom(std::min(rows, inner.height), G::theme().gap));
    _globe->setVisible(inner.height >= SMALLEST_GLOBE);
    placeInside(*_globe, inner);
}

void VLangDialog::setup(const Data& data)
{
    data.selectedLang.applyTo(selectedLang);
    const auto languages = data.languages.value();
    _lang->show(languages);
    _lang->setSelectedIndex(int(std::ranges::find(languages, selectedLang) - languages.begin()));
}

}
