/*
 * Lets the manager pick a title for one member or exclude him. setup() fills the selection and
 * preselects the present title, and the OK button hands the chosen one to the save function.
 */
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
    _kick = addButton(theme.createButton(lang.t("guild.action.kick")), Theme::buttonSmallW);
    const auto ok = addButton(theme.createButtonMain(lang.t("lib.general.ok")), Theme::buttonSmallW);
    ok->click = [this] {
        // The pointer is null when nothing is selected, and then nothing is saved.
        if (const int* const chosen = _select->selected())
            _saveFn(*chosen);
    };
}

void VGuildRightDialog::setup(const Data& data)
{
    data.saveFn.applyTo(_saveFn);
    data.kickFn.applyTo(_kick->click);
    const auto member = data.guildTeam.value();
    title->setText(member->team()->name());
    _select->show(data.guildTitles.value());
    // Uses the title's number as an index, which fits only if title n stands at position n: in 0,
    // 1, 2, a member with title 2 gets the third choice.
    _select->setSelectedIndex(int(member->guildTitle));
}

void VGuildRightDialog::layOut(Room inner) { spread(*_select, inner.takeTop(_select->h())); }

}
