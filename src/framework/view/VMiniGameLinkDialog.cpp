/*
 * Turns a message dialog into a choice between two saved games. The theme adds the buttons, then
 * setup() stores the data and writes the texts. The clicks look up their functions in the stored
 * data, so they follow the latest setup().
 */
#include "framework/view/VMiniGameLinkDialog.h"

#include "framework/MiniGame.h"
#include "ui/Button.h"

namespace framework {

void VMiniGameLinkDialog::construct()
{
    VMiniGameDialogMessage::construct();
    classNames.push_back("small");
}

void VMiniGameLinkDialog::addLoad(Ref<Button> button)
{
    load = std::move(button);
    load->click = [this] { _data.loadFn(); };
    addButton(load);
}

void VMiniGameLinkDialog::addOverwrite(Ref<Button> button)
{
    overwrite = std::move(button);
    overwrite->click = [this] { _data.overwriteFn(); };
    addButton(overwrite);
}

void VMiniGameLinkDialog::addCancel(Ref<Button> button)
{
    cancel = std::move(button);
    cancel->click = [this] { onClose(); };
    addButton(cancel);
}

void VMiniGameLinkDialog::setup(Data data)
{
    _data = std::move(data);
    const auto& lang = game->lang;
    // The service's name is itself a text, so it is looked up first and then inserted into the
    // question.
    message->setText(lang.t("lib.login.linkConfirm", { { "service", lang.t("lib.login.services." + _data.service) } }));
    load->setTextLabel(_data.remote);
    overwrite->setTextLabel(_data.local);
    resize(w(), h()); // wraps the new text
}

// All buttons share the width of the row.
void VMiniGameLinkDialog::layOut(Room inner)
{
    // The base class goes first, because the widths set below must be the last ones. The buttons
    // are then laid out once more with them.
    VMiniGameDialogMessage::layOut(inner);
    const auto& answers = buttons->children();
    // Counts all buttons in the row, so the optional cancel button makes the others narrower.
    for (const auto& answer : answers)
        answer->setLayoutWidth(Spacing::getEqualSize(inner.width, settings.layoutGap, unsigned(answers.size())));
    layOutButtons();
}

}
