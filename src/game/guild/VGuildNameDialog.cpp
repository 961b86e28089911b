/*
 * Extends the name dialog with a button that shows either its label, for renaming, or a price, for
 * a new guild.
 */
#include "game/guild/VGuildNameDialog.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "ui/Button.h"

namespace game {

void VGuildNameDialog::init()
{
    VNameDialog::init();
    auto& theme = G::theme();
    title->setText(G::lang().t("guild.action.rename"));
    _ok->addTag(theme.createIconLabelBlack(theme.texture("icon_money")));
    _ok->setW(Theme::buttonMediumW);
    _ok->centerTag();
}

void VGuildNameDialog::setup(const Data& data)
{
    // An absent guild reads as null, so each call for a rename must pass the guild again.
    const bool isNew = !data.guild.value();
    data.submitFn.applyTo(_submitFn);
    _ok->label()->setVisible(!isNew);
    _ok->tag()->setVisible(isNew);
    _ok->setTextTag(G::lang().number(data.price.value()));
    showName(data.name.value());
}

}
