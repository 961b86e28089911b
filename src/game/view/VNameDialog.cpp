/*
 * Asks for a name with an input and a button. Typing goes through onChange(), which enables the
 * button only while the trimmed text isn't empty, and a tap hands the trimmed name to _submitFn.
 * The derived dialog has to set that function before the button can be tapped.
 */
#include "game/view/VNameDialog.h"

#include "core/Lang.h"
#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "runtime/Text.h"
#include "ui/Button.h"

namespace game {

void VNameDialog::init()
{
    VDialog::init();
    settings.isCloseableOutside = false;
    auto& theme = G::theme();
    const auto& lang = G::lang();
    title->setText(lang.t(_promptKey));
    _name = put(theme.createTextInput());
    _name->setName("name");
    _name->setMaxChars(int(C::INPUT_MAXCHARS()[_maxLengthKey].number(0)));
    _name->setPlaceHolder(lang.t(_promptKey));
    _name->signalChange.listen(life(), [this] { onChange(); });
    _name->signalBlur.listen(life(), [this] { showName(std::string(trim(_name->text()))); });
    _ok = theme.createButtonMain(lang.t("lib.general.ok"));
    _ok->setW(Theme::buttonLargeW);
    _ok->click = [this] { submit(); };
    addButton(_ok);
}

void VNameDialog::showName(const std::string& name)
{
    _name->setText(name);
    // Updates the button here as well, without relying on setText() to signal a change.
    onChange();
}

void VNameDialog::onChange() { _ok->setEnabled(!trim(_name->text()).empty()); }

void VNameDialog::submit()
{
    if (const std::string name(trim(_name->text())); !name.empty())
        _submitFn(name);
}

void VNameDialog::layOut(Room inner) { spread(*_name, inner.takeTop(_name->h())); }

}
