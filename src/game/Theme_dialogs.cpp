/*
 * Adapts the dialogs of the framework's theme to the game. Some creators let MiniGameTheme build
 * the dialog and then add an icon or change its buttons, others create the game's own dialog
 * classes and fill them with translated texts. Where content is added or resized here beyond an
 * icon, dialogAutoSize() comes last, because the size depends on it. Factories handed to lists
 * hold a reference to the theme, since they run later.
 */
#include "framework/MiniGame.h"
#include "framework/MiniGameAssets.h"
#include "framework/view/VMiniGameDialogConfirm.h"
#include "framework/view/VMiniGameLinkDialog.h"
#include "game/Theme.h"
#include "game/facebook/VShareDialog.h"
#include "game/market/VPaymentDialog.h"
#include "game/market/VPaymentItemRenderer.h"
#include "game/tutorial/VTutorial.h"
#include "game/view/VPage.h"
#include "ui/ButtonSettings.h"

namespace game {

void Theme::assembleDialog(VMiniGameDialog& dialog, const MiniGameDialogSettings& settings)
{
    // Works on a copy, because the settings belong to the caller and may serve other dialogs. A
    // VPage loses frame texture and close button, and the base class then assembles both kinds in
    // the same way.
    auto used = settings;
    if (dynamic_cast<VPage*>(&dialog)) {
        used.texture = {};
        used.noCloseButton = true;
    }
    MiniGameTheme::assembleDialog(dialog, used);
}

// Returns the dialog it was given with its exact type, so that the creators below can wrap the
// base call in one expression.
template <class T> static Ref<T> withIcon(Ref<T> dialog, const Ref<Texture>& icon)
{
    dialog->addIcon(make<Image>(icon));
    return dialog;
}

Ref<VMiniGameDialogMessage> Theme::createDialogError()
{
    return withIcon(MiniGameTheme::createDialogError(), texture("dialog_error"));
}
Ref<VMiniGameDialogAlert> Theme::createDialogAlert()
{
    return withIcon(MiniGameTheme::createDialogAlert(), texture("dialog_alert"));
}
Ref<VMiniGameDialogConfirm> Theme::createDialogConfirm(Ref<IconLabel> price)
{
    return withIcon(MiniGameTheme::createDialogConfirm(std::move(price)), texture("dialog_question"));
}

Ref<VMiniGameDialogMessage> Theme::createPaymentCompleteDialog()
{
    return withIcon(MiniGameTheme::createPaymentCompleteDialog(), texture("payment_premium_1", "misc"));
}

Ref<Texture> Theme::getPopupTexture(const std::string& name) const
{
    // An empty name means no picture, and the atlas isn't asked.
    return name.empty() ? nullptr : game.assets->getAtlasTexture("misc", name);
}

Ref<VMiniGamePaymentDialog> Theme::createPaymentDialog()
{
    const auto dialog = createDialog<VPaymentDialog>();
    dialog->title->setText(game.lang.t("lib.payments.title"));
    // The list calls this factory whenever it needs a tile, perhaps long after this method has
    // returned. The captured Ref keeps the theme alive until then.
    dialog->addList(make<ListOf<PaymentItem, InfiniteCarousel>>(
        [kept = Ref(this)] { return kept->createPaymentItem(); }, paymentItemHeight, paymentItemSpacing));
    dialog->classNames.push_back("paymentLarge");
    dialogAutoSize(*dialog);
    return dialog;
}

Ref<VMiniGamePaymentItemRenderer> Theme::createPaymentItem()
{
    constexpr Color YELLOW = 0xffff00;
    const auto item = make<VPaymentItemRenderer>(game.lang.t("general.premium"), game.lang.t("lib.payments.bonus"),
        [kept = Ref(this)](const PaymentItem& shown, int index) { return kept->getPaymentItemTexture(shown, index); });
    // Starts with the first of the item textures, or with none if the theme has no such textures.
    // The function passed above picks the texture by item and index.
    item->applySettings(buttonSettingsBlackMedium, {}, paymentItemTextures.empty() ? nullptr : paymentItemTextures[0]);
    item->centerIcon();
    item->addItem(createTextWhite());
    const auto bonus = createTextWhite();
    bonus->setColor(YELLOW);
    item->addBonus(bonus);
    // The button is as wide as the tile, whose width is paymentItemHeight.
    const auto price = createButtonMain("?");
    // Three gaps are taken off: a paymentItemHeight of 200 and a gap of 10 give a width of 170.
    price->setW(paymentItemHeight - 3 * gap);
    item->addPriceButton(price);
    item->setH(paymentItemHeight);
    return item;
}

Ref<VMiniGameLinkDialog> Theme::createLinkDialog()
{
    constexpr double LINE = 24;
    const auto dialog = MiniGameTheme::createLinkDialog();
    // The labels get room for two lines, 48 in all. The button grows by just one line, since its
    // normal height already holds the first: 50 becomes 74. The dialog is sized after that, or it
    // would reckon with the lower buttons.
    for (const auto& button : { dialog->load, dialog->overwrite }) {
        button->label()->setHeight(2 * LINE);
        button->setH(buttonSettings->h + LINE);
    }
    dialogAutoSize(*dialog);
    return dialog;
}

Ref<Texture> Theme::getFacebookRequestTexture(const std::string& type) const
{
    // All types with this ending share one icon, for example "send_heals". The base class decides
    // about the others.
    return type.ends_with("_heals") ? texture("icon_heals") : MiniGameTheme::getFacebookRequestTexture(type);
}

Ref<VMiniGameFacebookShareDialog> Theme::createFacebookShareDialog()
{
    const auto dialog = createDialog<VShareDialog>();
    addShareMessage(*dialog);
    dialog->addChat(createButtonMain(game.lang.t("guild.chat")));
    dialog->addShare(createButtonMain(game.lang.t("lib.fb.share")));
    dialog->addTweet(createButtonMain(game.lang.t("lib.fb.tweet")));
    dialogAutoSize(*dialog);
    return dialog;
}

Ref<VMiniGameTutorial> Theme::createTutorialInstance() { return make<VTutorial>(); }

// The button is less striking than what the tutorial points at.
Ref<Button> Theme::createTutorialNextButton()
{
    constexpr double WIDTH = 130;
    const auto button = createButton(game.lang.t("lib.general.skip"));
    // Fixed, so that the width doesn't follow the length of the translated word.
    button->setW(WIDTH);
    return button;
}

Ref<DisplayObject> Theme::createTutorialArrow() { return make<Image>(texture("tutorial_arrow", "misc2")); }

}
