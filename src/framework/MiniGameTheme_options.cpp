/*
 * Creates the options dialog with its groups and buttons, and the dialog that asks which of two
 * saved games to keep. The methods deliver the fixed parts, while entries and details are filled
 * in by the code that shows them; MiniGameUI::showLink() does so for the link dialog.
 */
#include "core/LangUtils.h"
#include "framework/MiniGame.h"
#include "framework/MiniGameTheme.h"
#include "framework/view/VMiniGameLinkDialog.h"
#include "framework/view/VMiniGameOptionsDialog.h"
#include "framework/view/VMiniGameOptionsGroup.h"
#include "ui/ButtonToggle.h"
#include "ui/IconLabel.h"

namespace framework {

// A double click must not open the same page twice in the browser.
constexpr Millis CLICK_LOCK = 500ms;

Ref<VMiniGameOptionsDialog> MiniGameTheme::createOptionsDialog()
{
    const auto dialog = createDialog<VMiniGameOptionsDialog>();
    dialog->isModal = true;
    if (dialog->title)
        dialog->title->setText(game.lang.t("lib.options.title"));
    dialog->addList(make<FiniteList>());
    const auto id = game.memberId();
    // Without a member id the footer shows "?", but the clipboard text stays empty, so the
    // placeholder is never copied as an id.
    const auto footer = createText(dialogSettings.textSettings);
    footer->setText(LangUtils::titled(game.lang, "ID", id.empty() ? "?" : id) + " / v" + textOf(game.build));
    dialog->clipboard = id;
    dialog->addFooter(footer);
    // The height is read after the text is set, and the padding has to grow before
    // dialogAutoSize() runs.
    dialog->settings.paddingB += int(footer->height());
    dialogAutoSize(*dialog);
    return dialog;
}

Ref<VMiniGameOptionsGroup> MiniGameTheme::createOptionsGroup(std::string title)
{
    const auto group = make<VMiniGameOptionsGroup>();
    if (!title.empty()) {
        const auto text = createText();
        text->setText(std::move(title));
        group->addTitle(text);
    }
    return group;
}

Ref<Button> MiniGameTheme::createOptionsButton(std::string text, const Ref<Texture>& icon)
{
    const auto button = createButton(std::move(text), icon);
    button->minClickDisabledTime = CLICK_LOCK;
    return button;
}

// The type serves as the key of the icon and as the end of the text's key: "facebook" gives
// "lib.login.services.facebook". A type without an icon gets a tag with text only.
Ref<ButtonToggle> MiniGameTheme::createOptionsLinkButtonToggle(const std::string& type)
{
    const auto icon = linkServiceIcons.find(type);
    const auto tag = createIconLabelImage(
        icon == linkServiceIcons.end() ? nullptr : icon->second, game.lang.t("lib.login.services." + type));
    tag->label()->setAutoSize(AutoSize::None);
    tag->setIconAlign(HorizontalAlign::Left);
    tag->setHorizontalAlign(HorizontalAlign::Center);
    const auto toggle = createButtonToggle();
    toggle->addTag(tag);
    toggle->setTagAsLabel();
    return toggle;
}

// Creates the dialog without service and progress texts. These and the functions of the two
// buttons follow in the dialog's setup().
Ref<VMiniGameLinkDialog> MiniGameTheme::createLinkDialog()
{
    const auto dialog = createDialog<VMiniGameLinkDialog>();
    dialog->isModal = true;
    dialog->addMessage(createText(dialogSettings.textSettings));
    dialog->addLoad(createButtonMain(game.lang.t("lib.general.load")));
    dialog->addOverwrite(createButtonMain(game.lang.t("lib.general.overwrite")));
    dialogAutoSize(*dialog);
    return dialog;
}

}
