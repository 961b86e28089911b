#include "game/guild/VGuildNameDialog.h"

#include "core/Lang.h"
#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "runtime/Text.h"

namespace game {

void VGuildNameDialog::init()
{
    VDialog::init();
    auto& theme = G::theme();
    const auto& lang = G::lang();
    title->setText(lang.t("guild.action.rename"));
    _name = theme.createTextInput();
    _name->setName("guild-name");
    _name->setMaxChars(int(C::INPUT_MAXCHARS()["guildName"].number(0)));
    _name->setPlaceHolder(lang.t("guild.carac.name"));
    _name->signalChange.listen(life(), [this] { onChange(); });
    _name->signalBlur.listen(life(), [this] {
        _name->setText(std::string(trim(_name->text())));
        onChange();
    });
    _name->signalKeyUp.listen(life(), [this](const KeyEvent& event) {
        if (event.code == Key::ENTER)
            submit();
    });
    addChild(_name);

    _ok = theme.createButtonMain(lang.t("lib.general.ok"));
    _ok->addTag(theme.createIconLabelBlack(theme.texture("icon_money")));
    _ok->setW(Theme::buttonMediumW);
    _ok->centerTag();
    _ok->click = [this] { submit(); };
    addButton(_ok);
}

void VGuildNameDialog::setup(const Data& data)
{
    data.guild.applyTo(_guild);
    data.price.applyTo(_price);
    data.submitFn.applyTo(_submitFn);
    _name->setText(_guild ? _guild->name : "");
    _ok->label()->setVisible(bool(_guild));
    _ok->tag()->setVisible(!_guild);
    _ok->setTextTag(G::lang().number(_price));
    onChange();
}

void VGuildNameDialog::onChange() { _ok->setEnabled(!trim(_name->text()).empty()); }

// Founding a guild costs a lot: a blank name must not get through.
void VGuildNameDialog::submit()
{
    if (const std::string name(trim(_name->text())); !name.empty())
        _submitFn(name);
}

void VGuildNameDialog::resize(double width, double height)
{
    VDialog::resize(width, height);
    _name->setX(innerL());
    _name->setY(innerT());
    _name->setW(innerW());
}

}
