#include "game/country/VLangDialog.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/country/VLangItem.h"
#include "runtime/Box.h"

namespace game {

void VLangDialog::init()
{
    VDialog::init();
    title->setText(G::lang().t("lib.options.language"));
    _lang = G::theme().createInfiniteList<VLangItem>();
    _lang->signalClick.listen(life(), [this] {
        if (const auto item = _lang->selectedItem()) {
            selectedLang = unboxed(item).text();
            closeByUser();
        }
    });
    addChild(_lang);
}

void VLangDialog::setup(const Data& data)
{
    data.selectedLang.applyTo(selectedLang);
    std::vector<std::string> languages;
    data.languages.applyTo(languages);

    InfiniteContainer::Items items;
    for (const auto& code : languages)
        items.push_back(boxed(code));
    _lang->setItems(std::move(items));
    _lang->setSelectedIndex(int(std::ranges::find(languages, selectedLang) - languages.begin()));
}

void VLangDialog::resize(double width, double height)
{
    VDialog::resize(width, height);
    _lang->setX(innerL());
    _lang->setY(innerT());
    _lang->resize(innerW(), innerH());
}

}
