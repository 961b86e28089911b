#include "game/guild/VGuildRightDialog.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/guild/VGuildRightItem.h"
#include "game/team/Team.h"
#include "ui/Button.h"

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
        if (const int* const chosen = _select->selected())
            _saveFn(*chosen);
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
    _select->show(_guildTitles);
    _select->setSelectedIndex(int(_guildTeam->guildTitle));
}

void VGuildRightDialog::cleanup()
{
    VDialog::cleanup();
    _guildTeam = nullptr;
}

void VGuildRightDialog::layOut(Room inner) { spread(*_select, inner.takeTop(_select->h())); }

}
