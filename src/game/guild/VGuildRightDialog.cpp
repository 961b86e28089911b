#include "game/guild/VGuildRightDialog.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/guild/VGuildRightItem.h"
#include "game/team/Team.h"
#include "runtime/Box.h"
#include "ui/Button.h"
#include "ui/HorizontalSelect.h"

namespace game {

void VGuildRightDialog::init()
{
    VDialog::init();
    auto& theme = G::theme();
    const auto& lang = G::lang();
    _select = put(theme.createHorizontalSelect<VGuildRightItem>());
    _kick = theme.createButton(lang.t("guild.action.kick"));
    _kick->setW(Theme::buttonSmallW);
    addButton(_kick);
    const auto ok = theme.createButtonMain(lang.t("lib.general.ok"));
    ok->setW(Theme::buttonSmallW);
    ok->click = [this] {
        if (const int at = _select->selectedIndex(); at >= 0)
            _saveFn(_guildTitles[std::size_t(at)]);
    };
    addButton(ok);
}

void VGuildRightDialog::setup(const Data& data)
{
    data.guildTeam.applyTo(_guildTeam);
    data.guildTitles.applyTo(_guildTitles);
    data.saveFn.applyTo(_saveFn);
    data.kickFn.applyTo(_kick->click);
    title->setText(_guildTeam->team()->name());
    HorizontalSelect::Items items;
    for (const int each : _guildTitles)
        items.push_back(boxed(each));
    _select->setItems(std::move(items));
    _select->setSelectedIndex(int(_guildTeam->guildTitle));
}

void VGuildRightDialog::cleanup()
{
    VDialog::cleanup();
    _guildTeam = nullptr;
}

void VGuildRightDialog::layOut(Room inner) { spread(*_select, inner.takeTop(_select->h())); }

}
