/*
 * Builds the theme's dialogs, notification, currency counter and payment views out of its settings
 * and the game's translated texts. Dialogs start from createDialog(), and those with a message go
 * through createDialogWithMessage(), which adds the text before the caller adds buttons or an
 * input. Where a method calls dialogAutoSize(), it does so after the last part is in. The results
 * are returned without being shown; MiniGameUI fills in the texts and puts them on the screen.
 */
#include "framework/MiniGameTheme.h"

#include "framework/MiniGame.h"
#include "framework/view/VMiniGameCurrency.h"
#include "framework/view/VMiniGameDialogConfirm.h"
#include "framework/view/VMiniGameDialogPopup.h"
#include "framework/view/VMiniGameDialogPrompt.h"
#include "framework/view/VMiniGameNotification.h"
#include "framework/view/VMiniGamePaymentDialog.h"
#include "framework/view/VMiniGamePaymentItemRenderer.h"
#include "runtime/display/Quad.h"

#include <algorithm>

namespace framework {

constexpr double BUTTON_WIDTH = 200;
constexpr int NOTIFICATION_SIZE = 20;

// Raises the width to at least BUTTON_WIDTH: a button 150 wide becomes 200, while one 260 wide
// keeps its size.
static Ref<Button> widened(Ref<Button> button)
{
    button->setW(std::max(button->w(), BUTTON_WIDTH));
    return button;
}

static void alignLeft(Text& text)
{
    // Changes a copy of the format and sets it back, so font, size and colour stay as they were.
    TextFormat format = text.format();
    format.horizontalAlign = HorizontalAlign::Left;
    text.setFormat(std::move(format));
}

Ref<DisplayObject> MiniGameTheme::createDialogOverlay()
{
    const auto overlay = make<Quad>(100, 100, dialogSettings.overlayColor);
    overlay->setAlpha(dialogSettings.overlayOpacity);
    return overlay;
}

// Game and settings are set first, then the optional parts are added, and build() comes last, when
// all of them are in place.
void MiniGameTheme::assembleDialog(VMiniGameDialog& dialog, const MiniGameDialogSettings& settings)
{
    dialog.game = &game;
    dialog.settings = settings;
    // Whether a dialog is disposed when it hides is decided at each showing:
    // MiniGameUI::showDialog() overwrites this value.
    dialog.settings.disposeOnHide = false;
    if (settings.texture)
        dialog.addBackground(settings.texture);
    if (settings.titleSettings)
        dialog.addTitle(createText(*settings.titleSettings));
    // The noCloseButton flag wins over closeSettings. Without settings of its own, the close
    // button is the theme's default one.
    if (!settings.noCloseButton)
        dialog.addClose(settings.closeSettings ? make<Button>(*settings.closeSettings) : createDialogButtonClose());
    dialog.build();
}

Ref<Button> MiniGameTheme::createButtonOk() { return widened(createButtonMain(game.lang.st("Ok", "lib.general.ok"))); }

// The flag only sets whether the title is visible at first. The title itself stays in the dialog,
// so that a caller can still give it a text and show it.
template <class T> Ref<T> MiniGameTheme::createDialogWithMessage(bool titled)
{
    const auto dialog = createDialog<T>();
    if (dialog->title)
        dialog->title->setVisible(titled);
    dialog->addMessage(createText(dialogSettings.textSettings));
    return dialog;
}

Ref<VMiniGameDialogMessage> MiniGameTheme::createDialogMessage()
{
    return createDialogWithMessage<VMiniGameDialogMessage>(true);
}
Ref<VMiniGameDialogMessage> MiniGameTheme::createDialogError() { return createDialogMessage(); }
Ref<VMiniGameDialogPopup> MiniGameTheme::createDialogPopup()
{
    return createDialogWithMessage<VMiniGameDialogPopup>(true);
}

Ref<Texture> MiniGameTheme::getPopupTexture(const std::string&) const { return nullptr; }

Ref<VMiniGameDialogAlert> MiniGameTheme::createDialogAlert()
{
    const auto dialog = createDialogWithMessage<VMiniGameDialogAlert>(false);
    dialog->addAccept(createButtonOk());
    dialogAutoSize(*dialog);
    return dialog;
}

// The price is optional: with null, the dialog has only the two buttons.
Ref<VMiniGameDialogConfirm> MiniGameTheme::createDialogConfirm(Ref<IconLabel> price)
{
    const auto dialog = createDialogWithMessage<VMiniGameDialogConfirm>(false);
    dialog->addReject(widened(createButton(game.lang.st("Cancel", "lib.general.cancel"))));
    dialog->addAccept(createButtonOk());
    if (price) {
        dialog->addPrice(std::move(price));
        // Reads the button back from the dialog, so addAccept() has to come first.
        alignLeft(*dialog->accept->label());
    }
    dialogAutoSize(*dialog);
    return dialog;
}

Ref<VMiniGameDialogPrompt> MiniGameTheme::createDialogPrompt()
{
    const auto dialog = createDialogWithMessage<VMiniGameDialogPrompt>(false);
    dialog->addInput(createTextInput());
    dialog->addSubmit(createButtonOk());
    dialogAutoSize(*dialog);
    return dialog;
}

Ref<VMiniGameNotification> MiniGameTheme::createNotification(const std::string& text, Ref<DisplayObject> icon)
{
    const auto notification = make<VMiniGameNotification>();
    notification->spacing.setPadding(10);
    notification->spacing.setGap(10);
    const auto background = make<Quad>(100, 100, 0);
    background->setAlpha(0.8);
    notification->addBackground(background);
    // Uses the tutorial's text style, which is readable on black.
    auto letters = tutorialTextSettings;
    // The settings were copied above, so the tutorial's own text keeps its size.
    letters.size = NOTIFICATION_SIZE;
    const auto label = createText(letters);
    label->setAutoSizeV(true);
    label->setText(text);
    notification->addText(label);
    if (icon) {
        notification->addIcon(std::move(icon));
        alignLeft(*label);
    }
    return notification;
}

Ref<VMiniGameCurrency> MiniGameTheme::createCurrencyPremium()
{
    const auto counter = make<VMiniGamePremium>();
    counter->addBackground(make<ButtonBackgroundQuad>(0xffffff));
    counter->addLabel(createText());
    counter->resize(120, 40);
    return counter;
}

Ref<VMiniGamePaymentDialog> MiniGameTheme::createPaymentDialog()
{
    const auto dialog = createDialog<VMiniGamePaymentDialog>();
    if (paymentDialogShowPremium)
        dialog->addPremium(createDialogPremium());
    dialog->title->setText(game.lang.t("lib.payments.title"));
    // The list calls this function whenever it needs a row. The Ref keeps the theme alive for as
    // long as the list holds the function.
    dialog->addList(make<ListOf<PaymentItem>>(
        [kept = Ref(this)] { return kept->createPaymentItem(); }, paymentItemHeight, paymentItemSpacing));
    dialogAutoSize(*dialog);
    return dialog;
}

Ref<VMiniGamePaymentItemRenderer> MiniGameTheme::createPaymentItem()
{
    const auto row = make<VMiniGamePaymentItemRenderer>(game.lang.t("general.premium"),
        game.lang.t("lib.payments.free"),
        [kept = Ref(this)](const PaymentItem& item, int index) { return kept->getPaymentItemTexture(item, index); });
    row->addItem(createText(paymentItemTextSettings));
    row->addBonus(createText(paymentBonusTextSettings));
    row->addPrice(createText(paymentPriceTextSettings));
    // The row starts with the first texture, or with none if the theme has no textures for items.
    row->applySettings(paymentItemButtonSettings, {}, paymentItemTextures.empty() ? nullptr : paymentItemTextures[0]);
    return row;
}

// Items beyond the last texture share it: with 3 textures, the indexes 0, 1 and 2 get their own
// and index 5 gets the third.
Ref<Texture> MiniGameTheme::getPaymentItemTexture(const PaymentItem&, int index) const
{
    // A negative index must be caught before the cast below, which would turn -1 into a huge
    // number and so pick the last texture.
    if (index < 0 || paymentItemTextures.empty())
        return nullptr;
    return paymentItemTextures[std::min(std::size_t(index), paymentItemTextures.size() - 1)];
}

Ref<VMiniGameDialogMessage> MiniGameTheme::createPaymentCompleteDialog()
{
    const auto dialog = createDialogMessage();
    dialog->classNames.push_back("small");
    if (dialog->title)
        dialog->title->setText(game.lang.t("lib.payments.complete.title"));
    dialog->message->setText(game.lang.t("lib.payments.complete.text"));
    const auto button = createButtonOk();
    // Sets exactly this width, where createButtonOk() only sees to a minimum.
    button->setW(BUTTON_WIDTH);
    // Holds a plain pointer, as the dialog holds the button: a Ref here would be a cycle that
    // keeps both alive.
    button->click = [shown = dialog.get()] { shown->closeByUser(); };
    dialog->addButton(button);
    return dialog;
}

}
