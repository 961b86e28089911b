#include "game/country/VLangDialog.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/country/VLangItem.h"

namespace game {

void VLangDialog::init()
{
    VDialog::init();
    title->setText(G::lang().t("lib.options.language"));
    _lang = put(G::theme().createListOf<VLangItem>());
    _lang->select = [this](const Ref<Boxed<std::string>>& code) {
        selectedLang = code->value;
        closeByUser();
    };
}

void VLangDialog::setup(const Data& data)
{
    data.selectedLang.applyTo(selectedLang);
    std::vector<std::string> languages;
    data.languages.applyTo(languages);
    _lang->show(languages);
    _lang->setSelectedIndex(int(std::ranges::find(languages, selectedLang) - languages.begin()));
}

}
